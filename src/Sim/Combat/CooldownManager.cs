namespace Skarn.Sim;

/// <summary>Running cooldowns. An id is a group of skills, or a skill's own id.</summary>
public sealed class CooldownManager : ISimLogic
{
    public void BeginCooldown(ObjectID player, int cooldownId, int cooldownTime)
    {
        if (!TryFind(player, cooldownId, "BeginCooldown", out var row)) return;
        if (row < 0) Engine.AddRecordRow(player, Rec.cooldownRec, cooldownId, Engine.tick, cooldownTime);
        else Engine.SetRecordRow(player, Rec.cooldownRec, row, cooldownId, Engine.tick, cooldownTime);
    }

    /// <summary>Moves the start so that <paramref name="leftTime"/> of a cooldown of <paramref name="allTime"/> remains.</summary>
    public void ResestCooldownStartTime(ObjectID player, int cooldownId, int leftTime, int allTime)
    {
        if (!TryFind(player, cooldownId, "BeginCooldown", out var row)) return;
        var start = Engine.tick + leftTime - allTime;
        if (row < 0) Engine.AddRecordRow(player, Rec.cooldownRec, cooldownId, start, allTime);
        else Engine.SetRecordGrid(player, Rec.cooldownRec, row, (int)CooldownRecCol.startTick, start);
    }

    /// <summary>The tick at which a cooldown ends still belongs to it.</summary>
    public bool IsCooldown(ObjectID player, int cooldownId)
    {
        if (!TryFind(player, cooldownId, "IsCooldown", out var row) || row < 0) return false;
        var cooldown = Engine.QueryRecordRowValues(player, Rec.cooldownRec, row)!;
        return cooldown.GetInt32((int)CooldownRecCol.length) >= Engine.tick - cooldown.GetInt32((int)CooldownRecCol.startTick);
    }

    /// <summary>The cooldown's row, or -1. False, with a line in the log, for who has no cooldowns.</summary>
    static bool TryFind(ObjectID player, int cooldownId, string operation, out int row)
    {
        var cooldowns = Engine.GetRecord(player, Rec.cooldownRec);
        if (cooldowns.isNull) Engine.logger.Error($"{operation} failed, not found record cooldownRec");
        row = cooldowns.isNull ? -1 : cooldowns.FindRow((int)CooldownRecCol.id, cooldownId);
        return !cooldowns.isNull;
    }
}
