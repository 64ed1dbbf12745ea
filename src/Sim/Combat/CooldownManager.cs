namespace Skarn.Sim;

/// <summary>Running cooldowns. An id is a group of skills, or a skill's own id.</summary>
public sealed class CooldownManager : ISimLogic
{
    public void BeginCooldown(ObjectID player, int cooldownId, int cooldownTime) => throw new NotImplementedException();

    /// <summary>Moves the start so that <paramref name="leftTime"/> of a cooldown of <paramref name="allTime"/> remains.</summary>
    public void ResestCooldownStartTime(ObjectID player, int cooldownId, int leftTime, int allTime) => throw new NotImplementedException();

    public bool IsCooldown(ObjectID player, int cooldownId) => throw new NotImplementedException();
}
