namespace Skarn.Sim;

/// <summary>Keeps each player's values in step with what they are made of: speed, attack, hp and sp, score, and what it collides with.</summary>
public sealed partial class PlayerManage : ISimLogic
{
    /// <summary>Changes the battle score, which never falls below 0 and stands still once the battle has ended.</summary>
    public void AddScore(ObjectID player, int score) => throw new NotImplementedException();

    /// <summary>For the battle modes in which the carried prop score counts.</summary>
    public void HandlePropScoreChangeAddScore(ObjectID player, int newValue, int oldValue) => throw new NotImplementedException();

    /// <summary>Shows an expression.</summary>
    public void Express(ObjectID player, int index) => throw new NotImplementedException();
}
