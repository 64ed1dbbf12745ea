using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Drives the battles of this client, one at a time: follows the battle room and the game's state, starts the simulation and ends it.
/// This file holds a battle's start, run and end; what calls for them stands in <c>NetBattleManager.Room.cs</c>.
/// </summary>
public sealed partial class NetBattleManager
{
    static NetBattleManager() => Application.Ended += static () => Instance = null!;

    readonly FrameContainer mFrameContainer = new();
    readonly FrameReceiver mFrameReceiver;
    SimSceneInfo? mSceneInfo;
    Routine? m_startBattleCoroutine;
    Routine? mUpdateSimClientCoroutine;

    /// <summary>The lobby connection makes the one driver, after <see cref="NetBattleInfo"/>.</summary>
    public NetBattleManager()
    {
        Instance = this;
        mFrameReceiver = new(NetClient, mFrameContainer);
        NetClient.Receiver.OnAddGameObj += OnAddNetGameObj;
        NetClient.Receiver.OnRemoveGameObj += OnRemoveNetGameObj;
        NetManager.Instance.regCustomHandler(ServerCustom.battleStepResult, SimClientManager.OnBattleStepResult);
        NetManager.Instance.regCustomHandler(ServerCustom.battleReward, SimClientManager.OnBattleReward);
        NetBattleInfo.Instance.onBattleStateChanged += OnBattleStateChanged;
        var game = GameManager.Instance;
        game.OnAppPause += OnAppPause;
        game.OnAppResume += OnAppResume;
        game.OnAppQuit += OnAppQuit;
        game.OnGameStateChanged += OnGameStateChanged;
        // It must hear of the first battle too, which may begin before anybody else asks for it.
        _ = SimClientNetManager.Instance;
    }

    public static NetBattleManager Instance { get; private set; } = null!;

    static NetClient NetClient => NetManager.Instance.netClient;

    /// <summary>The battle runs. The mirror has told nothing yet.</summary>
    public event Action? StartBattleEvent;

    /// <summary>The battle has stopped. Engine and mirror are there for the last time.</summary>
    public event Action? StopBattleEvent;

    /// <summary>The ground of the latest battle, also after its end. None before the first.</summary>
    public SimSceneInfo? simSceneInfo => mSceneInfo;

    /// <summary>The ways over it.</summary>
    public NavMeshInfo? navMesh { get; private set; }

    /// <param name="isLoadingScene">The view's scene is still on its way: until it is there, the mirror stands still.</param>
    public void StartBattle(bool isLoadingScene)
    {
        CoroutineHandler.StopStaticCoroutine(m_startBattleCoroutine);
        // A start that was given up has set up rules: set up twice they would count twice, on this machine alone.
        if (ISimEngine.Instance != null) StopBattle();
        m_startBattleCoroutine = CoroutineHandler.StartStaticCoroutine(Start(isLoadingScene));
    }

    Steps Start(bool isLoadingScene)
    {
        Logger.Debug("NetBattleManager.StartBattle");
        if (NetBattleInfo.Instance.battleRoomInfo is not { } room)
        {
            Logger.Error("The battle room is gone");
            yield break;
        }
        var engine = CreateEngine(mFrameContainer);
        if (isLoadingScene)
        {
            Logger.Debug("StartBattle SetLoadingScene true");
            engine.SetLoadingScene(true);
        }
        ClearFrame();
        mFrameReceiver.Start();

        ISimLogicManage.Instance!.Init();
        var info = new BattleInfo
        {
            battleType = room.battleType,
            battleTime = room.battleTime,
            resource = room.res,
            frameTime = room.frameTime,
            canLeaveEarly = room.canLeaveEarly,
            playerCount = room.groupPlayers * room.groups,
            groupCount = room.groups,
            mainPlayerUid = NetManager.Instance.AccUid,
        };
        var terrain = new SimSceneConfig();
        // As steps of this routine: who stops it stops them, and they write nothing into the next battle.
        for (var content = BattleContent.Load(info, terrain); content.MoveNext();) yield return content.Current;
        MatchTime.SetBattleTime(GameManager.Instance.matchType, info.battleTime);
        if (ISimEngine.Instance != engine)
        {
            Logger.Error("开启战场失败，ISimEngine.Instance == null");
            yield break;
        }

        mSceneInfo = new(terrain);
        navMesh = info.navmeshInfo?.Share();
        engine.Start(mSceneInfo, SimClient.Instance!, info.frameTime, info);
        // Before the first update: the engine may have told of all players by now, and tells it once.
        Listeners.Call(StartBattleEvent, static listener => listener());
        mUpdateSimClientCoroutine = CoroutineHandler.StartStaticCoroutine(UpdateSimClient());
    }

    /// <summary>With all that belongs to it: there is one for the whole program.</summary>
    internal static ISimEngine CreateEngine(FrameContainer frames)
    {
        ISimEngine.Create(GameManager.Instance.clientVersion);
        ISimLogicManage.Create();
        SimClient.Create();
        var engine = ISimEngine.Instance!;
        SimClient.Instance!.logger = engine.logger = CustomLogger.LoggerHandler;
        engine.frameContainer = frames;
        return engine;
    }

    static Steps UpdateSimClient()
    {
        while (true)
        {
            try
            {
                SimClient.Instance?.Update();
            }
            catch (Exception e)
            {
                Logger.Error(e.Message);
                Logger.Error(e.StackTrace);
            }
            yield return Wait.FixedStep;
        }
    }

    /// <summary>Ends whatever there is of a battle; always true.</summary>
    public bool StopBattle()
    {
        Logger.Debug("NetBattleManager.StopBattle");
        ISimEngine.Instance?.Stop();
        ISimLogicManage.Instance?.Shut();
        ClearFrame();
        CoroutineHandler.StopStaticCoroutine(mUpdateSimClientCoroutine);
        mUpdateSimClientCoroutine = null;
        // Else it would wake the next battle's engine, which may not run yet.
        CoroutineHandler.StopStaticCoroutine(mWaitConnectedForAppResume);
        GameManager.Instance.StopWaitInstanceCreate();
        Listeners.Call(StopBattleEvent, static listener => listener());
        ISimLogicManage.Release();
        SimClient.Release();
        ISimEngine.Release();
        return true;
    }

    /// <summary>Forgets all frames and takes no more.</summary>
    public void ClearFrame()
    {
        mFrameReceiver.Stop();
        mFrameContainer.Clear();
    }
}
