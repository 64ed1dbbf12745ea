using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Values of the scene's "bigBossState".</summary>
public enum BigBossState { WaitBegin, HasBegin, HasEnd }

/// <summary>Who the big boss is and how long already, for <see cref="BossMapWindow"/>. Times are seconds of the battle.</summary>
public static class BossRuntimeData
{
    static BossRuntimeData() => Application.Ended += static () =>
    {
        Clear();
        (playableKey, noticeTime, curState, nextState) = ("", 0, BigBossState.WaitBegin, BigBossState.HasEnd);
    };

    public static ClientObject? bossClientObject { get; set; }

    /// <summary>Its model as last seen.</summary>
    public static Node? bossGameObject { get => field ? field : null; set; }
    public static Sprite? bossPlayerIcon { get; set; }
    public static Vector3 bossPosition { get; set; }

    /// <summary>When its camp took the title.</summary>
    public static float startTime { get; set; }

    /// <summary>For so long a camp must keep it to win the battle.</summary>
    public static float winTime { get; set; }

    // By the rules of the mode: the timeline on the boss, and from which time on the count-down shows.
    public static string playableKey { get; set; } = "";
    public static float noticeTime { get; set; }

    /// <summary>What is shown, and what the battle said last.</summary>
    public static BigBossState curState { get; set; }
    public static BigBossState nextState { get; set; } = BigBossState.HasEnd;

    public static int bossID => bossClientObject?.visualID ?? -1;
    public static bool hasBoss => bossClientObject != null;

    /// <summary>Also when it is the local player himself.</summary>
    public static bool isTeammate => hasBoss && SimClient.Instance?.mainPlayer is { } player && player.QueryAttr(Attr.camp) == bossClientObject!.QueryAttr(Attr.camp);

    public static void Clear() => (bossClientObject, bossGameObject, bossPlayerIcon) = (null, null, null);
}
