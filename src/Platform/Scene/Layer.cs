namespace Skarn.Platform;

/// <summary>What kind of thing a node is for cameras and areas. One camera shows a set of them.</summary>
public enum Layer
{
    Default,
    UI,
    TopUI,
    CommonUI,
    Map,
    FloorMap,
    Player,
    Npc,
    Item,
    Effect,
    Scene,
    Show,
}
