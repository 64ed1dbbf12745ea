namespace Skarn.Sim;

/// <summary>Brings killed players back.</summary>
public sealed class ReliveManage : ISimLogic
{
    /// <summary>Starts the wait of a player who was killed.</summary>
    public void HandlePlayerBeKill(ObjectID player) => throw new NotImplementedException();
}
