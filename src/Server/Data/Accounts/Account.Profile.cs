/*
 * Holds the attributes that describe the player, and turns experience into levels and talent
 * points. AddExperience works on local copies and writes the results back at the end, so that
 * level, upgradeExp and exp fit each other again. IsGameMaster is a view of accType, which is not
 * marked as stored like the others.
 */
namespace Skarn.Server;

/// <summary>Who the player is to others, and how far he has come.</summary>
public sealed partial class Account
{
    public const string LogoutTime = "logoutTime";

    static Attribute[] ProfileAttributes =>
    [
        new(PlayerAttr.name,              "", Stored: true),
        new(PlayerAttr.signature,         "", Stored: true),
        new(PlayerAttr.iconIndex,         3,  Stored: true),
        new(PlayerAttr.displayTitle,      0,  Stored: true),
        new(PlayerAttr.level,             1,  Stored: true),
        new(PlayerAttr.exp,               0,  Stored: true),
        new(PlayerAttr.upgradeExp,        Levels.Experience(1), Stored: true),
        new(PlayerAttr.remainTalentPoint, 0,  Stored: true),
        new(LogoutTime,                   0.0, Stored: true),
        new(PlayerAttr.accType,           0),
    ];

    /// <summary>Game masters may change what they like. The server's settings say who is one.</summary>
    public bool IsGameMaster
    {
        get => GetInt(PlayerAttr.accType) > 0;
        set => SetAttr(PlayerAttr.accType, value ? 1 : 0);
    }

    public void AddExperience(int amount)
    {
        var (level, experience) = (GetInt(PlayerAttr.level), GetInt(PlayerAttr.exp) + amount);
        var talentPoints = GetInt(PlayerAttr.remainTalentPoint);
        // Each step pays for one level and keeps the rest. If levels 1 and 2 cost 100 and 150,
        // then 300 gained from nothing lead to level 3 with 50 left.
        for (; level < Levels.Highest && experience >= Levels.Experience(level); level++)
        {
            experience -= Levels.Experience(level);
            talentPoints += Levels.TalentPoints;
        }
        // Spent and unspent points together stay within the most there can be; the surplus is
        // dropped.
        SetAttr(PlayerAttr.remainTalentPoint, Math.Min(talentPoints, Levels.MostTalentPoints - SpentTalentPoints));
        SetAttr(PlayerAttr.level, level);
        SetAttr(PlayerAttr.upgradeExp, Levels.Experience(level));
        // Cuts something off only at the highest level, where the loop no longer uses experience
        // up.
        SetAttr(PlayerAttr.exp, Math.Min(experience, Levels.Experience(level)));
    }
}
