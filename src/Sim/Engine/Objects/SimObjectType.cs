namespace Skarn.Sim;

/// <summary>Kind of an object, as bits so that queries can ask for several.</summary>
[Flags]
public enum SimObjectType
{
    scene = 1,
    player = 2,
    npc = 4,
    item = 8,
    helper = 16,
    bullet = 32,
}
