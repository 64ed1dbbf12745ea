using Skarn.Client;
using Skarn.Platform;
using Skarn.Server;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>The whole game of a player who only presses the buttons of its windows. It lives in a <see cref="ProgramMemory"/>.</summary>
public sealed partial class HomePlayer
{
    Hold? _hold;

    public HomePlayer(string folder, string keysFile, int port, string hero)
    {
        AppFolders.Data = folder;
        Keys.Load(keysFile).Use();
        GameLoop.Restart();
        LoginWindow.lobbyEntry = new StartLogin("127.0.0.1", port, "udp", Encrypt: true, "Ann", "token");
        SelectWindow.startHero = hero == "" ? null : hero;
        MainWindow.startKind = hero == "" ? null : BattleType.Vantri;
        ClientStart.Run();
    }

    /// <summary>Names of the windows that are open.</summary>
    public string Windows => string.Join(' ', WindowDatabase.GetWindowList().Where(static window => window && window.IsShow).Select(static window => window.Node.Name));

    public string GameState => GameManager.HasInstance() ? GameManager.Instance.curState.ToString() : "";

    /// <summary>Empty while one loads.</summary>
    public string Scene => SceneLoadManager.IsDone ? SceneLoadManager.ActiveSceneName : "";

    public string LoadingScene => SceneLoadManager.IsDone ? "" : SceneLoadManager.ActiveSceneName;

    /// <summary>The scene that loads has come, and prepares itself.</summary>
    public bool IsPreparing => !SceneLoadManager.IsDone && SceneLoadManager.Progress >= 0.8f;

    public bool IsOnline => NetManager.HasInstance() && NetManager.Instance.status == NetStatus.ingame;

    /// <summary>As the room has it.</summary>
    public int Hero => NetBattleInfo.Instance.selfPlayerItemInRoom?.hero ?? -1;

    /// <summary>As the battle has it.</summary>
    public bool IsPlaying => GameState == "InBattle" && SimClient.Instance is { simClientState: SimClientState.running, mainPlayer: not null };

    public bool IsLoading => AssetBundleManager.IsLoading;

    public bool KnowsBattles => NetBattleInfo.Instance.battleItems != null;

    public void Step(float seconds = 0.02f) => GameLoop.Current.Step(seconds);

    public void PressPlay() => WindowDatabase.GetWindow<MainWindow>()!.play.Click();

    public void Queue(string kind) => NetQueueInfo.Instance.QueueBattle(kind);

    public void PressMode(string name) => WindowDatabase.GetWindow<SelectMatchWindow>()!.Node.GetAllBelow<BindObjectFromKey>().First(mode => mode.key == name).Get<Button>()!.Click();

    public void PressConfirm() => WindowDatabase.GetWindow<EnrollReadyWindow>()!.confirmButton.Click();

    public void PressReady() => WindowDatabase.GetWindow<SelectWindow>()!.fightBtn.Click();

    /// <summary>The hero whom the choice shows as the player's, once nothing can be changed any more.</summary>
    public int SettledHero => WindowDatabase.GetWindow<SelectWindow>() is { IsShow: true, fightBtn.interactable: false } window
        ? window.Node.GetAllBelow<SkinIconCard>().Select(static card => card.GetData<SkinIconInfo>()).FirstOrDefault(static card => card is { selected: true })?.roleIndex ?? -1
        : -1;

    public void LoseConnection() => NetManager.Instance.TestError();

    /// <summary>The scene that loads is not there before <see cref="LetScene"/>.</summary>
    public void HoldScene() => PreloadManager.Add(_hold = new());

    public void LetScene() => _hold!.IsOver = true;

    sealed class Hold : IPreloadHandle
    {
        public bool IsOver;

        public float Progress => 0;

        public void Register() { }

        public IEnumerator<IWait?> Preload()
        {
            while (!IsOver) yield return null;
        }
    }

    public void PressHero(int hero) =>
        WindowDatabase.GetWindow<SelectWindow>()!.Node.GetAllBelow<SkinIconCard>().Select(static card => card.GetData<SkinIconInfo>()).First(card => card?.roleIndex == hero)!.Click();

    public void PlayAgain() => NetBattleInfo.Instance.Again();

    public void Return() => NetBattleInfo.Instance.Return();

    /// <summary>Closes the window. What went wrong until then is in the log.</summary>
    public string[] End()
    {
        Application.End();
        return [.. File.ReadLines(Path.Combine(AppFolders.Data, "skarn.log")).Where(static line => line.Contains("|Error|") || line.Contains("|Exception|"))];
    }
}
