namespace Skarn.Sim;

/// <summary>Turns the players' operations into moves, skills and expressions.</summary>
public sealed class OperationManage : ISimLogic
{
    /// <summary>The one object into which operations of that type are read.</summary>
    public ISimOperation GetOperation(SimOperationType type) => throw new NotImplementedException();

    public bool ExecuteOperation(ObjectID player, ISimOperation _operation) => throw new NotImplementedException();
}
