/*
 * Answers the keys of a bound window with what the battle has brought, read from the shared battle
 * reward and from the Player that a subclass supplies. The timeline calls SetDataProgress, which
 * stores how far a key has come and announces it; the getters then work out the partly counted
 * value through T. Keys that don't ask T show their final value at once. If the reward comes after
 * the window is bound, SetRewardChanged must announce those, since no progress does.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What a battle has brought the player. The timeline says how far each value is counted up.</summary>
public abstract class FlauntWindowData : BindableDataProvider, IBattleResultView
{
    /// <summary>
    /// Keys that read the reward without asking T. A new key of that kind belongs here too, or a
    /// late reward would not show under it.
    /// </summary>
    static readonly string[] m_RewardKeys =
    [
        "HasReward", "Gold", "ShowRank", "RankText", "RankIcon", "RankChange", "HasAdventureReward", "AdventureText", "AdventureIcon", "HasBoxReward", "BoxText", "BoxIcon",
    ];

    /// <summary>
    /// Progress from 0 to 1 for each key. A key that has not been set reads as 0, the state before
    /// the battle.
    /// </summary>
    readonly Dictionary<string, float> m_DataTs = [];

    protected static SimClientManager.RewardValue? Reward => SimClientManager.battleReward;

    /// <summary>None for who came too late to play.</summary>
    protected abstract BattleResult.Item? Player { get; }

    /// <summary>By the entrance that leaves room for the window at his side. False without a hero.</summary>
    public bool ShowRole()
    {
        if (Player is not { } player) return false;
        RoleShowManager.CreateShowRole(player.hero, player.skin, 1);
        return true;
    }

    public void SetDataProgress(string key, float t)
    {
        m_DataTs[key] = t;
        SetChanged(key);
    }

    public void SetRewardChanged()
    {
        foreach (var key in m_RewardKeys) SetChanged(key);
    }

    /// <summary>Shows one thing after another, and says when the player has seen them all.</summary>
    public void ShowReward(Action done)
    {
        var notice = SimClientManager.battleRewardObtainNoticeInfo;
        if (notice == null) Logger.Debug("SimClientManager.Instance.battleRewardObtainNoticeInfo is NULL !!!");
        // An empty list calls done at once, since whoever waits for it would otherwise not go on.
        var rewards = notice == null ? [] : NetObtainNoticeInfo.GenObtainInfo(notice);
        if (rewards.Count > 0) ReceiveShowWindow.Show(rewards, done);
        else done();
    }

    float T(string key) => m_DataTs.GetValueOrDefault(key);

    static RankDatabase Ranks => RankDatabase.current;

    /// <summary>
    /// Each key has its own progress, so RankScore, RankValue, MinRank and MaxRank agree only while
    /// the timeline moves them together.
    /// </summary>
    int GetRankScore(string key) => Reward?.GetRankScore(T(key)) ?? 0;

    /// <summary>Between whose scores the bar runs.</summary>
    int GetRankLevel(string key) => Ranks.GetLevel(GetRankScore(key));

    /// <summary>The way of the adventure that the bar shows. The player has all of it by now.</summary>
    (int Level, int Value, int Min, int Max) GetAdventure(string key)
    {
        // Takes off the share of the gain that is not yet counted. With 500 now and a gain of 80,
        // progress 0 gives 420, 0.25 gives 500 - 60 = 440 and 1 gives 500. Without a reward
        // nothing is taken off.
        var value = NetAdventure.Instance.adventureValue - (int)((1 - T(key)) * (Reward?.GetAdventureValue() ?? 0));
        // Without a database the range is empty and starts at the value itself, so the text reads
        // 0/0.
        var (level, min, max) = AdventureDatabase.current?.GetRange(value) ?? (0, value, value);
        return (level, Math.Min(value, max), min, max);
    }

    /// <summary>
    /// Counted from the start of the level: 440 in a range from 400 to 500 reads 40/100.
    /// </summary>
    string GetAdventureText(string key)
    {
        var (_, value, min, max) = GetAdventure(key);
        return $"{value - min}/{max - min}";
    }

    /// <summary>
    /// Keys guarded by a missing reward fall through to the empty text. RankChange carries its
    /// sign: 12 reads +12, -5 reads -5 and 0 reads +0.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "BattleRank" => Player?.GetBattleRank() ?? "",
        "Name" => TextManager.WithoutTags(Player?.name ?? ""),
        "Kills" => $"{Player?.kill}",
        "Score" => $"{Player?.score}",
        "Level" => $"{Reward?.GetLevel(T(key))}",
        "ExpText" when Reward != null => $"{Reward.GetExp(T(key))}/{Reward.GetMaxExp(T(key))}",
        "Gold" => $"+{Reward?.GetGold()}",
        "RankText" when Reward != null => Ranks.GetRankText(Reward.rankLevel),
        "RankScore" when Reward != null => $"{GetRankScore(key)}",
        "RankChange" when Reward != null => $"{Reward.rankChangeScore:+0;-0;+0}",
        "AdventureText" when Reward?.AdventureItem != null => $"{Reward.GetAdventureValue()}",
        "BoxText" => Reward?.BoxItem?.GetName() ?? "",
        "AdventureLevel" => $"{GetAdventure(key).Level + 1}",
        "AdventureRange" => GetAdventureText(key),
        _ => "",
    };

    /// <summary>
    /// The limits of the rank bar follow the counted score, not the final one. With levels at 100
    /// and 200, a score of 190 runs between them; once it passes 200, that becomes the lower limit.
    /// </summary>
    public override int GetInt(string key) => key switch
    {
        "Exp" => Reward?.GetExp(T(key)) ?? 0,
        "MaxExp" => Reward?.GetMaxExp(T(key)) ?? 0,
        "RankValue" => GetRankScore(key),
        "MinRank" => Ranks.GetRankLevelItem(GetRankLevel(key))?.score ?? 0,
        // At the top the bar is full.
        "MaxRank" => Ranks.GetRankLevelItem(GetRankLevel(key) + 1)?.score ?? GetRankScore(key),
        "AdventureValue" => GetAdventure(key).Value,
        "MinAdventure" => GetAdventure(key).Min,
        "MaxAdventure" => GetAdventure(key).Max,
        _ => 0,
    };

    public override BindAction? GetAction(string key) => key == "ShareAction" ? static _ => WindowDatabase.ShowWindow<ShareWindow>(static card => card.ShowShare()) : null;

    public override Sprite? GetSprite(string key) => key switch
    {
        "RankIcon" when Reward != null => Ranks.GetRankIcon(Reward.rankLevel),
        "AdventureIcon" => Reward?.AdventureItem?.GetIcon(),
        "BoxIcon" => Reward?.BoxItem?.GetIcon(),
        _ => null,
    };

    public override bool GetBool(string key) => key switch
    {
        "HasReward" => Reward != null,
        "HasAdventureReward" => Reward?.AdventureItem != null,
        "HasBoxReward" => Reward?.BoxItem != null,
        "ShowRank" => Reward != null && GameManager.Instance.matchType != BattleType.VantriCamp,
        _ => false,
    };
}
