namespace Skarn.Sim;

/// <summary>Experience and levels within the battle.</summary>
public sealed class PlayerUpgradeManager : ISimLogic
{
    /// <summary>Adds experience, and as much to the prop score that the player carries.</summary>
    public void AddExp(ObjectID player, int Exp) => throw new NotImplementedException();

    /// <summary>Takes experience and levels, but no prop score.</summary>
    public void DecExp(ObjectID player, int Exp) => throw new NotImplementedException();
}
