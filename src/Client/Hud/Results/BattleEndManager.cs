/*
 * Leads through the end of a battle in one static routine: it waits for the scene, shows the
 * banner until it is closed, loads the result scene and opens the window that fits the match type.
 * The result is kept here, since the battle is gone by then. The state is checked again after the
 * long waits, because the player may have left meanwhile.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Leads from the end of a battle to its results.</summary>
public static class BattleEndManager
{
    static Routine? s_routine;

    static BattleEndManager() => Application.Ended += static () => (s_routine, result) = (null, null);

    /// <summary>Of the battle that has ended. Its scene, which knew it too, is gone when the results are shown.</summary>
    public static BattleResult? result { get; private set; }

    static bool IsInRoom => NetBattleInfo.Instance.battleRoomInfo != null && GameManager.Instance.curState == GameState.InBattle;

    /// <summary>From the beginning, if it runs already.</summary>
    public static void Play()
    {
        // Taken before the routine starts, while the battle can still be asked. Without a battle
        // the former result stays.
        if (SimClientManager.Instance is { } battle) result = battle.battleResult;
        // Stopping the running routine keeps two of them from showing banners and loading scenes
        // side by side.
        CoroutineHandler.StopStaticCoroutine(s_routine);
        s_routine = CoroutineHandler.StartStaticCoroutine(ShowEnd());
    }

    static Steps ShowEnd()
    {
        if (NetBattleInfo.Instance.battleRoomInfo == null) yield break;
        while (!SceneLoadManager.IsDone) yield return null;
        // It ended before the player was there.
        if (GameManager.Instance.curState == GameState.EnterBattle) GameManager.Instance.ChangeState(GameState.InBattle);
        if (GameManager.IsBattleScene(SceneLoadManager.ActiveSceneName))
        {
            yield return CoroutineHandler.StartStaticCoroutine(BattleEndWindow.ShowWindow(GetBattleEndResultType()));
            // The wait for the banner also ends when the battle is left, and then no result scene
            // may be loaded.
            if (GameManager.Instance.curState == GameState.InBattle)
            {
                GameManager.Instance.LoadScene("Result");
                while (!SceneLoadManager.IsDone) yield return null;
            }
        }
        // Also reached without a banner, when the active scene is not a battle's.
        if (IsInRoom) ShowResultWindow();
    }

    public static void ShowResultWindow()
    {
        switch (GameManager.Instance.matchType)
        {
            case BattleType.Vantri or BattleType.VantriCamp or BattleType.VantriDouble: WindowDatabase.ShowWindow<BattleResultFlauntWindow>(); break;
            case BattleType.VantriEscape: WindowDatabase.ShowWindow<BattleResultFlauntStepWindow>(); break;
        }
    }

    /// <summary>Only two camps can win or lose.</summary>
    public static BattleEndWindow.ResultType GetBattleEndResultType()
    {
        if (GameManager.Instance.matchType != BattleType.VantriCamp || result == null) return BattleEndWindow.ResultType.end;
        if (result.GetGroupByGroup(0) is not { } blue || result.GetGroupByGroup(1) is not { } red || result.GetItem(NetManager.Instance.AccUid) is not { } self) return BattleEndWindow.ResultType.end;
        // Asked before the player's own group, so a tie is flat for whoever has an item in the
        // result.
        if (blue.score == red.score) return BattleEndWindow.ResultType.flat;
        if (self.group is not (0 or 1)) return BattleEndWindow.ResultType.end;
        // Both sides are truth values: whether blue leads, and whether the player is blue. At 5 to
        // 3 a player of group 1 gets true == false, a defeat; at 3 to 5 he gets false == false, a
        // victory.
        return blue.score > red.score == (self.group == 0) ? BattleEndWindow.ResultType.victory : BattleEndWindow.ResultType.defeat;
    }
}
