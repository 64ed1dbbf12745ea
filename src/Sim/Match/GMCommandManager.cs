namespace Skarn.Sim;

/// <summary>Developers' commands.</summary>
public sealed class GMCommandManager : ISimLogic
{
    // Not built yet: the commands of the developers' window.
}
