using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

// What the driver follows: the battle room, the game's state, and the program's pauses.
public sealed partial class NetBattleManager
{
    Routine? mWaitConnectedForAppResume;

    void OnAddNetGameObj(object? sender, EventGameObjArgs e)
    {
        Logger.Debug("NetBattleManager 进入场景");
        if (e.classType != ObjectClass.room) return;
        var game = GameManager.Instance;
        var roomVersion = (int)NetClient.Receiver.GetGameObj(e.uid)!.QueryAttr(RoomAttr.resVersion);
        if (roomVersion != game.clientResVersion)
        {
            RefuseRoom(roomVersion, game.clientResVersion);
            return;
        }
        // Who comes back into a battle finds everything as it was.
        if (game.curState < GameState.ReadyBattle)
        {
            StopBattle();
            if (NetBattleInfo.Instance.battleRoomInfo is { } room) EnterRoom(game, room);
        }
        OnEntryBattleScene();
    }

    /// <summary>The player is in a battle, or on the way there, and has seen no result yet.</summary>
    public bool IsBattleOpen => GameManager.Instance.curState is GameState.ReadyBattle or GameState.EnterBattle or GameState.InBattle
        && (ISimEngine.Instance == null || Engine != null) && SimClientManager.stepResult == null && SimClientManager.Instance?.battleResult == null
        // By then the scene that knew the result is gone.
        && SceneLoadManager.ActiveSceneName != "Result";

    static void RefuseRoom(int roomVersion, int clientVersion)
    {
        Logger.Debug($"无法进入战场，资源版本不符合，本地版本{clientVersion}, 房间版本{roomVersion}");
        MessageBox.Show(static _ =>
        {
            NetManager.Instance.LeaveMatchByDifVersion();
            DlcManager.needRestartUpdate = true;
        }, TextManager.GetText("Tips"), TextManager.GetText("NeedVersionBattleNotMatch", roomVersion, clientVersion));
    }

    static void EnterRoom(GameManager game, NetBattleInfo.BattleRoomInfo room)
    {
        Logger.Debug("随机种子______" + room.randSeed);
        Logger.Debug("一帧的时间" + room.frameTime);
        SimClientManager.ForgetOutcome();
        game.sceneName = room.res;
        game.currentMatch = room.battleType;
        game.matchType = room.battleType switch
        {
            nameof(BattleType.VantriCamp) => BattleType.VantriCamp,
            nameof(BattleType.Vantri) => BattleType.Vantri,
            nameof(BattleType.VantriDouble) => BattleType.VantriDouble,
            nameof(BattleType.VantriEscape) => BattleType.VantriEscape,
            _ => game.matchType,
        };
    }

    void OnEntryBattleScene()
    {
        var game = GameManager.Instance;
        switch (NetBattleInfo.Instance.battleState)
        {
            case BattleState.selectHero or BattleState.selectSkin:
                game.ChangeState(GameState.ReadyBattle);
                break;
            case BattleState.loading:
                game.ChangeState(GameState.EnterBattle);
                break;
            case BattleState.waitStart or BattleState.running when ISimEngine.Instance != null:
                game.ChangeState(GameState.InBattle);
                break;
            case BattleState.waitStart or BattleState.running:
                game.ChangeState(GameState.EnterBattle);
                StartBattle(true);
                break;
            case BattleState.waitStop:
                OnBattleStopped();
                break;
        }
    }

    void OnBattleStateChanged(BattleState oldState, BattleState newState)
    {
        switch (newState)
        {
            case BattleState.loading:
                GameManager.Instance.ChangeState(GameState.EnterBattle);
                break;
            case BattleState.waitStart:
                StartBattle(!SceneLoadManager.IsDone);
                break;
            case BattleState.waitStop:
                OnBattleStopped();
                break;
        }
    }

    void OnBattleStopped()
    {
        StopBattle();
        TakeServerResult();
    }

    /// <summary>For who was not there at the end, or still loaded the scene: then once more when it is there.</summary>
    internal void TakeServerResult()
    {
        // When the simulation here came to the end by itself, players see its result already.
        if (NetBattleInfo.Instance.battleState != BattleState.waitStop || SimClientManager.Instance is not { battleResult: null } manager) return;
        manager.battleResult = SimClientManager.ParseResult(NetBattleInfo.Instance.battleResult, BattleResult.Parse);
        Logger.Debug("NetBattleManager.OnBattleStopped, MatchEndEvent.Raise");
        manager.EndPlay();
        BattleEndManager.Play();
    }

    void OnRemoveNetGameObj(object? sender, EventGameObjArgs e)
    {
        if (e.classType != ObjectClass.room) return;
        StopBattle();
        GameManager.Instance.ChangeState(GameState.Lobby);
    }

    void OnGameStateChanged(GameState oldState, GameState newState)
    {
        Logger.Debug($"NetBatlleManger.OnGameStateChanged, {oldState}, {newState}");
        if (newState <= GameState.Lobby && oldState is GameState.EnterBattle or GameState.InBattle) StopBattle();
    }

    /// <summary>That of a real battle: one that is played again goes on during pauses, or rests through them.</summary>
    ISimEngine? Engine => ISimEngine.Instance is { } engine && engine.frameContainer == mFrameContainer ? engine : null;

    void OnAppPause()
    {
        Logger.Debug("NetBatlleManger.OnAppPause");
        if (Engine is not { } engine) return;
        engine.Pause();
        Logger.Debug("NetBatlleManger.OnAppPause, ISimEngine.Instance.Pause");
        CoroutineHandler.StopStaticCoroutine(mWaitConnectedForAppResume);
    }

    void OnAppResume()
    {
        Logger.Debug("NetBatlleManger.OnAppResume");
        if (Engine != null && mWaitConnectedForAppResume is not { IsDone: false })
            mWaitConnectedForAppResume = CoroutineHandler.StartStaticCoroutine(WaitConnectedForAppResume());
    }

    /// <summary>The connection may have been lost during the pause: the battle goes on when it is back.</summary>
    Steps WaitConnectedForAppResume()
    {
        do yield return Wait.Seconds(1);
        while (Engine != null && NetManager.Instance.status != NetStatus.ingame);
        if (Engine is not { } engine) yield break;
        engine.Resume();
        Logger.Debug("NetBatlleManger.WaitConnectedForAppResume, ISimEngine.Instance.Resume");
    }

    void OnAppQuit()
    {
        Logger.Debug("NetBatlleManger.OnAppQuit");
        StopBattle();
    }
}
