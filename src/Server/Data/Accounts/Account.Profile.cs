namespace Skarn.Server;

/// <summary>Who the player is to others, and how far he has come.</summary>
public sealed partial class Account
{
    public const string Name = "name", Signature = "signature", Icon = "iconIndex", Title = "displayTitle";
    public const string Level = "level", Experience = "exp", UpgradeExperience = "upgradeExp", TalentPoints = "remainTalentPoint";
    public const string LogoutTime = "logoutTime";

    static Attribute[] ProfileAttributes =>
    [
        new(Name,              "", Stored: true),
        new(Signature,         "", Stored: true),
        new(Icon,              3,  Stored: true),
        new(Title,             0,  Stored: true),
        new(Level,             1,  Stored: true),
        new(Experience,        0,  Stored: true),
        new(UpgradeExperience, Levels.Experience(1), Stored: true),
        new(TalentPoints,      0,  Stored: true),
        new(LogoutTime,        0.0, Stored: true),
        new("accType",         0),
    ];

    /// <summary>Game masters may change what they like. The server's settings say who is one.</summary>
    public bool IsGameMaster
    {
        get => GetInt("accType") > 0;
        set => SetAttr("accType", value ? 1 : 0);
    }

    public void AddExperience(int amount)
    {
        var (level, experience) = (GetInt(Level), GetInt(Experience) + amount);
        for (; level < Levels.Highest && experience >= Levels.Experience(level); level++)
        {
            experience -= Levels.Experience(level);
            SetAttr(TalentPoints, GetInt(TalentPoints) + Levels.TalentPoints);
        }
        SetAttr(Level, level);
        SetAttr(UpgradeExperience, Levels.Experience(level));
        SetAttr(Experience, Math.Min(experience, Levels.Experience(level)));
    }
}
