using Skarn.Sim;

namespace Skarn.Client;

public sealed class BattleResultFlauntStepWindowData(Window window) : BindableDataProvider, IBattleResultView
{
    readonly Dictionary<string, float> m_DataTs = [];

    // Not built yet: the rank's score, adventure points, and boxes.

    static SimClientManager.RewardValue? Reward => SimClientManager.battleReward;

    static BattleResult.Item Player => SimClientManager.stepResult!.playerInfo!;

    /// <summary>By the entrance that leaves room for the window at his side.</summary>
    public void OnShow() => RoleShowManager.CreateShowRole(Player.hero, Player.skin, 1);

    public void SetDataProgress(string key, float t)
    {
        m_DataTs[key] = t;
        SetChanged(key);
    }

    float T(string key) => m_DataTs.GetValueOrDefault(key);

    public override string GetString(string key) => key switch
    {
        "BattleRank" => TextManager.GetText("ResultRank", Player.rank),
        "Name" => TextManager.WithoutTags(Player.name ?? ""),
        "Kills" => Player.kill.ToString(),
        "Score" => Player.score.ToString(),
        "Level" => $"{Reward?.GetLevel(T(key))}",
        "ExpText" when Reward != null => $"{Reward.GetExp(T(key))}/{Reward.GetMaxExp(T(key))}",
        "Gold" => $"+{Reward?.GetGold()}",
        _ => "",
    };

    public override int GetInt(string key) => key switch
    {
        "Exp" => Reward?.GetExp(T(key)) ?? 0,
        "MaxExp" => Reward?.GetMaxExp(T(key)) ?? 0,
        _ => 0,
    };

    public override bool GetBool(string key) => key == "HasReward" && Reward != null;

    public override BindAction? GetAction(string key) => key switch
    {
        "AgainAction" => _ => ResultExit.Again(window),
        "ShareAction" => static _ => WindowDatabase.ShowWindow<ShareWindow>(static card => card.ShowShare()),
        "ReturnAction" => _ => ResultExit.Return(window),
        _ => null,
    };
}
