namespace Skarn.Sim;

public sealed partial class BattleManage
{
    public BattleInfo battleInfo { get; private set; } = new();

    /// <summary>The object with the state of the whole battle.</summary>
    public ObjectID SimScene { get; private set; }
}
