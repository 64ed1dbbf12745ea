namespace Skarn.Sim;

/// <summary>
/// Runs the battle: the set-up, each frame's input, the end. This file holds the course of a frame; how the battle begins stands in <c>BattleManage.Begin.cs</c>,
/// what becomes of players in <c>BattleManage.Players.cs</c>.
/// </summary>
public sealed partial class BattleManage : ISimLogic
{
    /// <summary>Once set, no operation and no queued effect runs any more.</summary>
    public bool GameEnded { get; set; }

    /// <summary>Effects that wait for the end of the frame.</summary>
    public readonly EffectQueue effectQueue = new();

    public BattleType mBattleType { get; private set; }

    /// <summary>Gives the battle's result to the client and ends the battle.</summary>
    public void BattleEnd() => throw new NotImplementedException();

    /// <summary>The mode's candidate, or the Null id.</summary>
    public ObjectID GetBigBoss() => throw new NotImplementedException();
}
