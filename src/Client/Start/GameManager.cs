using System.Text.Json.Serialization;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The root of the whole run: which state the game is in, and what belongs to each. The start scene sets its settings.</summary>
public sealed partial class GameManager : SingletonDontDestroy<GameManager>
{
    public delegate void GameStateChangeEvent(GameState oldState, GameState newState);

    // ---- settings of the build

    public string gameId = "skarner";
    public string gameApiUrl = "http://127.0.0.1:18000/gameapi.asmx/";
    /// <summary>What the update server calls the content that came with the program; 0 if it does not know it.</summary>
    public int baseResVersion;
    /// <summary>Where resource updates come from; none without it.</summary>
    public string dlcUrl = "";
    /// <summary>The public key of those who publish updates. Without it any are believed.</summary>
    public string updateKey = "";
    public bool useAnalytics;
    /// <summary>Who the analytics service takes the reports for.</summary>
    public string analyticsAppId = "5ca9f0e1d27b4836a1e0c45d9b7f3862";
    public string analyticsUrl = "http://127.0.0.1:9080/sync_data";
    /// <summary>The page that has the newest client.</summary>
    public string updateUrl = "";
    public string channel = "内部测试";
    public string channelTag = "内部测试";
    /// <summary>Where players of the edition "tezar" have their accounts. Without it the game's own server stands in for that service.</summary>
    public string tezarApiUrl = "";
    /// <summary>How long a lost lobby connection is tried again, in seconds.</summary>
    public int reconnectTimeInHall = 5;
    public int reconnectTimeInBattle = 30;
    public int disconnectAfterPauseTime = 5;

    /// <summary>Takes the place of <see cref="gameApiUrl"/>: the program's start may know better than the build.</summary>
    public static string? startApiUrl { get; set; }

    /// <summary>The channels whose players log in through another service.</summary>
    public static readonly string[] editions = ["brisko", "pluvo", "tezar", "velmo"];

    /// <summary>One of <see cref="editions"/>, which takes the place of the build's <see cref="channel"/> and its tag.</summary>
    public static string? startEdition { get; set; }

    // ---- the run

    GameState m_curState;
    bool m_IsExiting;
    CrashReporter? m_CrashReporter;

    public GameState curState => m_curState;
    public string clientVersion { get; private set; } = "";
    [JsonIgnore] public int clientResVersion { get; set; }
    [JsonIgnore] public int NewestResourcesVersion { get; set; }
    public string packageName => "skarn";

    /// <summary>Of the coming or current battle, as its room says.</summary>
    [JsonIgnore] public string? sceneName { get; set; }
    [JsonIgnore] public BattleType matchType { get; set; }
    [JsonIgnore] public string? currentMatch { get; set; }

    /// <summary>The player wants another battle of the same kind as soon as the lobby is there.</summary>
    [JsonIgnore] public bool queueAgain { get; set; }

    public bool inTrainScene { get; private set; }

    public event Action? OnAppPause;
    public event Action? OnAppResume;
    public event Action? OnAppQuit;
    public event GameStateChangeEvent? OnGameStateChanged;

    public bool IsEdition(string name) => channel.Equals(name, StringComparison.OrdinalIgnoreCase);

    protected override void OnStarted()
    {
        // The same service offers the content of its version.
        if (startApiUrl is { } server) (gameApiUrl, dlcUrl) = (server, server + "/content");
        (channel, channelTag) = (startEdition ?? channel, startEdition ?? channelTag);
        clientVersion = Application.Version;
        clientResVersion = SettingsStore.Current.GetInt("ResVersion");
        m_CrashReporter = new(channel, clientVersion);
        Application.MemoryLow += OnMemoryLow;
        Application.Paused += OnPaused;
        Application.Focused += OnFocused;
        Application.Quitting += OnQuitting;
        Logger.Debug("channel:" + channel);
        AddChannelEdition();
        AnalyticsReporter.ReportEvent(ReportEvent.StartGame, "");
        SceneLoadManager.sceneLoadFinish += OnSceneLoadFinish;
        SceneLoadManager.sceneLoadFail += OnSceneLoadFail;
    }

    protected override void OnDestroyed()
    {
        m_CrashReporter?.Stop();
        Application.MemoryLow -= OnMemoryLow;
        Application.Paused -= OnPaused;
        Application.Focused -= OnFocused;
        Application.Quitting -= OnQuitting;
        SceneLoadManager.sceneLoadFinish -= OnSceneLoadFinish;
        SceneLoadManager.sceneLoadFail -= OnSceneLoadFail;
    }

    static void OnMemoryLow() => Logger.Error("系统内存过低！！！");

    void OnPaused(bool paused)
    {
        Logger.Debug("OnApplicationPause, " + paused);
        Listeners.Call(paused ? OnAppPause : OnAppResume, static listener => listener());
    }

    static void OnFocused(bool focused) => Logger.Debug("OnApplicationFocus, " + focused);

    void OnQuitting()
    {
        Logger.Debug("OnApplicationQuit");
        Listeners.Call(OnAppQuit, static listener => listener());
    }

    /// <summary>To the current state: only what that state begins anew.</summary>
    public void ChangeState(GameState value)
    {
        Logger.Debug($"切换游戏状态__当前状态__{m_curState}  进入状态__{value}");
        if (value == m_curState)
        {
            if (value == GameState.EnterBattle && mSendProcessCoroutine is not { IsDone: false }) StartSendProcess();
            return;
        }
        var oldState = m_curState;
        if (oldState == GameState.Login) queueAgain = false;
        m_curState = value;
        OnEnterGameState(value);
        // Entering may have led on to another state: its listeners have heard of that one already.
        var newState = m_curState;
        Listeners.Call(OnGameStateChanged, listener => listener(oldState, newState));
    }

    public void EnterTrainScene() => inTrainScene = true;
    public void ExitTrainScene() => inTrainScene = false;

    /// <summary>Windows that close with the key come first.</summary>
    protected override void OnAfterFrame()
    {
        if (Input.BackPressed && !m_IsExiting && !WindowDatabase.GetWindowList().Exists(static window => window && window.HasBackKey)) ExitGame();
    }

    /// <summary>Asks the player, then ends the program.</summary>
    public void ExitGame()
    {
        if (ExitThroughChannel()) return;
        m_IsExiting = true;
        var box = MessageBox.Show(OnAnswer, TextManager.GetText("tips"), TextManager.GetText("sure_quit_game"), MessageBoxButtons.YesNo);
        // Too early in the start-up to ask anything.
        if (box == null) m_IsExiting = false;

        void OnAnswer(DialogResult result)
        {
            m_IsExiting = false;
            if (result == DialogResult.Yes) Quit();
        }
    }

    public static void Quit() => Application.Quit();
}
