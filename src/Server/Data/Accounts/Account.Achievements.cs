namespace Skarn.Server;

/// <summary>What the player has reached, and what counts towards it.</summary>
public sealed partial class Account
{
    /// <summary>More in one battle is no honest word of a client.</summary>
    const int MostKills = 99;

    static Attribute[] AchievementAttributes =>
    [
        new(PlayerAttr.battleKills,    0, Stored: true),
        new(PlayerAttr.battleMvpTimes, 0, Stored: true),
    ];

    static Record[] AchievementRecords => [new(PlayerRec.player_achievement_rec, [VarType.Int64], Stored: true)];

    void CountBattle(BattleResult.Item result, bool isMvp)
    {
        SetAttr(PlayerAttr.battleKills, GetInt(PlayerAttr.battleKills) + Math.Clamp(result.kill, 0, MostKills));
        if (isMvp) SetAttr(PlayerAttr.battleMvpTimes, GetInt(PlayerAttr.battleMvpTimes) + 1);
    }
}
