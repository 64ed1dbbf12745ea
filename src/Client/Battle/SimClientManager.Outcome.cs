using Skarn.Sim;

namespace Skarn.Client;

// What the server tells of the battle's outcome. It outlives the battle's scene, as the results are shown in another one.
public sealed partial class SimClientManager
{
    /// <summary>What the battle brought the player, in the order in which the server tells it.</summary>
    public sealed record RewardValue(int expValue, int oldExp, int oldLevel, int oldUpgradeExp, int newExp, int newLevel, int newUpgradeExp,
        int rankChangeScore, int rankLevel, int rankScore, string extraItemId, int extraItemAmount);

    static SimClientManager() => Application.Ended += static () =>
    {
        ForgetOutcome();
        onBattleReward = null;
    };

    /// <summary>It may come when the results are already shown.</summary>
    public static event Action? onBattleReward;

    /// <summary>How the escape mode has ended for the player.</summary>
    public static StepResult? stepResult { get; private set; }
    public static RewardValue? battleReward { get; private set; }

    /// <summary>Things that came with the reward.</summary>
    public static VarList? battleRewardObtainNoticeInfo { get; private set; }

    /// <summary>Before another battle.</summary>
    internal static void ForgetOutcome() => (stepResult, battleReward, battleRewardObtainNoticeInfo) = (null, null, null);

    internal static bool OnBattleStepResult(VarList args)
    {
        stepResult = ParseResult(args.GetString(0), StepResult.Parse);
        return true;
    }

    internal static bool OnBattleReward(VarList args)
    {
        const int noticeStart = 12;
        battleReward = new(args.GetInt32(0), args.GetInt32(1), args.GetInt32(2), args.GetInt32(3), args.GetInt32(4), args.GetInt32(5), args.GetInt32(6),
            args.GetInt32(7), args.GetInt32(8), args.GetInt32(9), args.GetString(10), args.GetInt32(11));
        battleRewardObtainNoticeInfo = null;
        if (battleReward.extraItemAmount >= 1 && args.Count > noticeStart)
        {
            battleRewardObtainNoticeInfo = new();
            for (var i = noticeStart; i < args.Count; i++) battleRewardObtainNoticeInfo.Add(args.GetVarData(i));
        }
        Logger.Debug("SimClientMessage.OnBattleReward: " + battleReward.expValue);
        Listeners.Call(onBattleReward, static listener => listener());
        return true;
    }
}
