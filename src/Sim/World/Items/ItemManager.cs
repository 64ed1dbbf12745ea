namespace Skarn.Sim;

/// <summary>
/// Puts items and NPCs into the scene and lets them live there. This file holds what all of them share;
/// each other part is one subject: spawning, their return after a pick or a kill, and how players pick them up.
/// </summary>
public sealed partial class ItemManager : ISimLogic
{
    /// <summary>Read by the effects' conditions.</summary>
    public enum itemCategory
    {
        none = 0,
        hp = 1,
        attack = 2,
        defend = 3,
    }

    /// <summary>Timer: the item's time is over.</summary>
    public void HBItemLifeTime(ObjectID item, int sepTime, VarList paras) => throw new NotImplementedException();

    /// <summary>Timer: the item appears anew at the x and z given.</summary>
    public void HBBornMovePos(ObjectID item, int sepTime, VarList paras) => throw new NotImplementedException();
}
