using Skarn.Sim;

namespace Skarn.Client;

// What each state brings onto the screen: its scene, then the first window in it.
public sealed partial class GameManager
{
    const float mWaitInstanceCreate = 0.5f;
    const float sendProcessInterval = 0.5f;
    const float mWaitTwoMin = 120;

    Routine? createCoroutine;
    Routine? mSendProcessCoroutine;
    string? m_nextScene;

    public static bool IsBattleScene(string sceneName) =>
        sceneName is not ("Start" or "Update" or "Login" or "Ready" or "Lobby" or "Result") && !TrainSceneManager.IsTrainScene(sceneName);

    /// <summary>The scene that players will see once nothing loads any more. None when it is there.</summary>
    public string? comingScene => m_nextScene ?? (SceneLoadManager.IsDone ? null : SceneLoadManager.ActiveSceneName);

    /// <summary>How far the <see cref="comingScene"/> is: not before the one on its way is through.</summary>
    public float sceneProgress => m_nextScene == null ? SceneLoadManager.Progress : 0;

    /// <summary>
    /// Only the last wish counts. A new login leads through several states, perhaps while a scene still loads: were all their scenes
    /// queued behind it, the last to come could be that of a state long left.
    /// </summary>
    public void LoadScene(string scene)
    {
        m_nextScene = SceneLoadManager.IsDone || scene == SceneLoadManager.ActiveSceneName ? null : scene;
        if (m_nextScene == null) SceneLoadManager.LoadScene(scene);
    }

    /// <summary>False when the scene that was on its way is the one that is wanted.</summary>
    bool LoadNextScene()
    {
        if (m_nextScene is not { } scene) return false;
        LoadScene(scene);
        return true;
    }

    void OnEnterGameState(GameState state)
    {
        switch (state)
        {
            case GameState.Update:
                LoadScene("Update");
                break;
            case GameState.Login:
                // Before the first login there are none.
                NetLetterInfo.Instance?.ClearData();
                NetLetterInfo.Instance?.StopQueryUnread();
                matchType = BattleType.None;
                if (DlcManager.needRestartUpdate)
                {
                    DlcManager.needRestartUpdate = false;
                    ChangeState(GameState.Update);
                }
                else
                {
                    LoadScene("Login");
                }
                break;
            case GameState.Lobby:
                Logger.Debug("进入lobby状态！");
                m_CrashReporter?.Send();
                if (!queueAgain && NetTeamInfo.Instance.InTeam()) NetTeamInfo.Instance.LeaveTeam();
                EnterLobby();
                break;
            case GameState.ReadyBattle:
                LoadScene("Ready");
                break;
            case GameState.EnterBattle:
                ReportMatch(ReportEvent.Loading);
                NetBattleInfo.Instance.SendProcess(0);
                // Perhaps this very scene: it is on its way since before the line broke.
                var isLoading = !SceneLoadManager.IsDone;
                if (sceneName != null) LoadScene(sceneName);
                else Logger.Error("The battle has no scene");
                if (isLoading) BattleLoadingWindow.CoverAgain();
                StartSendProcess();
                break;
            case GameState.InBattle:
                ReportMatch(ReportEvent.InBattle);
                CoroutineHandler.StartStaticCoroutine(ReportSmoothness());
                break;
        }
    }

    /// <summary>New players first learn to play.</summary>
    void EnterLobby()
    {
        var trains = NetTrainInfo.Instance;
        // Who comes out of a battle without a connection is known again later, and not new.
        if (!trains.IsRecorded || trains.IsTrainComplete(TrainScene.FirstTrain))
        {
            LoadScene("Lobby");
            return;
        }
        trains.StartTrain(TrainScene.FirstTrain);
        TrainSceneManager.current.EnterTrainScene("TrainSceneGuide");
    }

    static void Report(ReportEvent reportEvent, params ReadOnlySpan<(string, object)> properties) =>
        AnalyticsReporter.ReportEvent(reportEvent, NetManager.Instance.AccUid, properties);

    void ReportMatch(ReportEvent reportEvent) => Report(reportEvent, ("matchType", $"{matchType}"));

    /// <summary>Once for each battle, when it is well under way.</summary>
    static Steps ReportSmoothness()
    {
        yield return Wait.Seconds(mWaitTwoMin);
        if (!HasInstance()) yield break;
        Report(ReportEvent.Fps, ("FpsValue", $"{ShowFPS.current.GetFps()}"));
        Report(ReportEvent.Ping, ("PingValue", $"{NetManager.Instance.GetPing()}"));
    }

    void StartSendProcess()
    {
        mSendProcessCoroutine?.Stop();
        mSendProcessCoroutine = StartRoutine(SendProcess());
    }

    /// <summary>The others in the room see how far this player's scene has come, and the room waits until it is there.</summary>
    Steps SendProcess()
    {
        while (m_curState == GameState.EnterBattle)
        {
            NetBattleInfo.Instance.SendProcess(Math.Clamp(sceneProgress, 0, 1));
            if (SceneLoadManager.IsDone)
            {
                // A battle that catches up tells it by itself when it is there.
                if (SimClientManager.Instance is not { clientPaused: true }) NetBattleInfo.Instance.SendFinish(true);
                yield break;
            }
            yield return Wait.Seconds(sendProcessInterval);
        }
    }

    void OnSceneLoadFinish(string sceneName)
    {
        Logger.Debug($"场景加载完毕 gameState： {m_curState}, sceneName: {sceneName}");
        if (LoadNextScene()) return;
        switch (m_curState)
        {
            case GameState.Login when sceneName == "Login":
                // Whom the command line names has an account already.
                if (IsEdition("tezar") && LoginWindow.lobbyEntry == null) TezarLoginHelper.Instance.Login();
                else WindowDatabase.ShowScreen<LoginWindow>();
                break;
            case GameState.Lobby when sceneName == "Lobby":
                Logger.Debug("大厅加载完成: " + m_curState);
                NetCustomCountDownManager.Clear();
                // The former windows of the lobby listened to the player, who is still the same.
                NetManager.Instance.netMainPlayer?.TrimCallbacks();
                WindowDatabase.ShowScreen<MainWindow>();
                Report(ReportEvent.Lobby);
                if (queueAgain)
                {
                    Report(ReportEvent.QueueAgain);
                    CoroutineHandler.StartStaticCoroutine(QueueBattleAgain());
                }
                queueAgain = false;
                break;
            case GameState.ReadyBattle when sceneName == "Ready":
                ReportMatch(ReportEvent.SelectHero);
                Logger.Debug("打开选人界面");
                WindowDatabase.ShowScreen<SelectWindow>();
                break;
            case GameState.EnterBattle or GameState.InBattle when IsBattleScene(sceneName):
                OnBattleSceneLoadFinish();
                break;
        }
    }

    static Steps QueueBattleAgain()
    {
        // Who started the program while his battle was running has yet to hear which kinds there are.
        while (NetBattleInfo.Instance.battleItems == null && Instance.curState == GameState.Lobby) yield return null;
        NetQueueInfo.Instance.QueueBattleAgain();
    }

    void OnBattleSceneLoadFinish()
    {
        NetCustomCountDownManager.Clear();
        createCoroutine?.Stop();
        if (ISimEngine.Instance is { } engine)
        {
            Logger.Debug("OnBattleSceneLoadFinish SetLoadingScene false");
            engine.SetLoadingScene(false);
            return;
        }
        Logger.Debug("OnBattleSceneLoadFinish ISimEngine.Instance is NULL!");
        createCoroutine = StartRoutine(WaitInstanceCreate());
    }

    static Steps WaitInstanceCreate()
    {
        while (ISimEngine.Instance == null) yield return Wait.Seconds(mWaitInstanceCreate);
        Logger.Debug("WaitInstanceCreate SetLoadingScene false");
        ISimEngine.Instance.SetLoadingScene(false);
    }

    /// <summary>The battle has stopped: no engine will come any more.</summary>
    public void StopWaitInstanceCreate()
    {
        createCoroutine?.Stop();
        createCoroutine = null;
    }

    /// <summary>Whatever should have been there, the player goes on from the lobby.</summary>
    void OnSceneLoadFail(string sceneName)
    {
        if (LoadNextScene()) return;
        // Nothing can stand in for these.
        if (sceneName is "Update" or "Login" or "Lobby")
        {
            StartFault.Content(sceneName).Show();
            return;
        }
        // Else the room would wait for the player, and he could not queue for another battle.
        if (m_curState >= GameState.ReadyBattle) NetBattleInfo.Instance.Return();
        if (m_curState == GameState.Lobby) LoadScene("Lobby");
        else ChangeState(GameState.Lobby);
        MessageBox.Show(null, TextManager.GetText("tips"), TextManager.GetText("SceneLoadFailed"));
    }
}
