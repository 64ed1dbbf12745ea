namespace Skarn.Sim;

/// <summary>Developers' commands.</summary>
public sealed class GMCommandManager : ISimLogic
{
    public void OnGMCommand(ObjectID player, SimOperationGMCommand operation)
    {
        // Not built yet: the commands of the developers' window.
    }
}
