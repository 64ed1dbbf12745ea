using System.Numerics;
using Skarn.Net;

namespace Skarn.Client;

// What achievements count. The server counts the same before it gives a reward.

/// <summary>A number that the server keeps of the player.</summary>
public sealed class PropAchieveData : AchieveData
{
    public string propertyName = "";

    protected override int Count(QxObject player) => (int)player.QueryAttr(propertyName);
    protected override void Listen(QxObject player) => player.AddAttrCallback(propertyName, OnPropertyChange);
    protected override void StopListening(QxObject player) => player.RemoveAttrCallback(propertyName, OnPropertyChange);

    void OnPropertyChange(AttrCallbackPara para) => SetChanged();
}

/// <summary>What is counted in one record.</summary>
public abstract class RecordAchieveData(string record) : AchieveData
{
    protected sealed override int Count(QxObject player) => player.GetRecord(record) is { } found ? Count(found) : 0;
    protected sealed override void Listen(QxObject player) => player.AddRecordCallback(record, OnChange);
    protected sealed override void StopListening(QxObject player) => player.RemoveRecordCallback(record, OnChange);

    protected abstract int Count(ObjectRecord found);

    protected static int Sum(ObjectRecord found, Func<int, int> count) => Enumerable.Range(0, found.rows).Sum(count);

    void OnChange(RecordOpPara para) => SetChanged();
}

public sealed class HeroCountAchieveData() : RecordAchieveData(PlayerRec.player_hero_rec)
{
    protected override int Count(ObjectRecord found) => Sum(found, row => (int)found.GetGridValue(row, (int)PlayerHeroRecColumn.hasHero) > 0 ? 1 : 0);
}

/// <summary>The look that comes with each hero does not count.</summary>
public sealed class SkinCountAchieveData() : RecordAchieveData(PlayerRec.player_hero_rec)
{
    protected override int Count(ObjectRecord found) =>
        Sum(found, row => BitOperations.PopCount((uint)(int)found.GetGridValue(row, (int)PlayerHeroRecColumn.skinBit) & ~1u));
}

/// <summary>Battles of all kinds.</summary>
public sealed class BattleCountAchieveData() : RecordAchieveData(PlayerRec.player_battle_count_rec)
{
    protected override int Count(ObjectRecord found) => Sum(found, row => (int)found.GetGridValue(row, (int)AmountRecColumn.amount));
}

/// <summary>The best score that the player ever had in a kind of battle.</summary>
public sealed class RankLevelAchieveData() : RecordAchieveData(PlayerRec.player_rank_rec)
{
    public string battleType = "";

    protected override int Count(ObjectRecord found) => (int)(found.GetGridValue(found.FindRow((int)RankRec.matchType, battleType), (int)RankRec.previousMaxRankScore));
}

public sealed class ActiveTalentCountAchieveData() : RecordAchieveData(PlayerRec.player_talent_rec)
{
    protected override int Count(ObjectRecord found) => found.rows;
}
