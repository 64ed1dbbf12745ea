namespace Skarn.Sim;

/// <summary>The rules of one battle mode: when the battle ends, what comes of it, and who leads.</summary>
public abstract class IBattleLogic : ISimLogic
{
    public abstract bool CheckBattleEnd();

    /// <summary>A <see cref="BattleResult"/> as JSON.</summary>
    public abstract string GenBattleResult();

    /// <summary>Who deserves to be the big boss, or the Null id.</summary>
    public abstract ObjectID GetBigBoss();
}
