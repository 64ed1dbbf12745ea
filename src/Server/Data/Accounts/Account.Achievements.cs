namespace Skarn.Server;

/// <summary>What the player has reached, and what counts towards it.</summary>
public sealed partial class Account
{
    /// <summary>Flags of those whose reward is taken.</summary>
    public const string Achievements = "player_achievement_rec";

    const string Kills = "battleKills", TimesMvp = "battleMvpTimes";

    /// <summary>More in one battle is no honest word of a client.</summary>
    const int MostKills = 99;

    static Attribute[] AchievementAttributes =>
    [
        new(Kills,    0, Stored: true),
        new(TimesMvp, 0, Stored: true),
    ];

    static Record[] AchievementRecords => [new(Achievements, [VarType.Int64], Stored: true)];

    void CountBattle(BattleResult.Item result, bool isMvp)
    {
        SetAttr(Kills, GetInt(Kills) + Math.Clamp(result.kill, 0, MostKills));
        if (isMvp) SetAttr(TimesMvp, GetInt(TimesMvp) + 1);
    }
}
