using System.Text;
using Skarn.Net;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;
using Steps = System.Collections.Generic.IEnumerator<Skarn.Platform.IWait?>;

namespace Skarn.Client.Tests;

/// <summary>A run of the client without a window and without content but what a test writes. Errors that it logs fail the test.</summary>
public sealed class TestClient : ILogger, IDisposable
{
    readonly List<string> _errors = [];
    readonly List<BundleManifest.Entry> _bundles = [];

    static TestClient()
    {
        // Nothing of the player who runs the tests is read or changed.
        var folder = Directory.CreateTempSubdirectory("skarn-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        AppFolders.Data = Path.Combine(folder, "data");
        AppFolders.Content = Directory.CreateDirectory(Path.Combine(folder, "content")).FullName;
        AssetTypes.AddFrom(typeof(Window).Assembly);
        AssetTypes.AddFrom(typeof(TestClient).Assembly);
    }

    public TestClient()
    {
        // A fixture that fails in its constructor is not disposed of, and would take all later tests with it.
        Application.End();
        GameLoop.Restart();
        GameLoop.Failed += Exception;
        Logger.SetLogger(this);
        // What went wrong on purpose in other runs is nothing to tell.
        File.Delete(Path.Combine(AppFolders.Data, "crashes.txt"));
        Game = new Node("Game").Add<GameManager>();
        Game.ChangeState(GameState.Train);
        OpenContent();
    }

    public GameManager Game { get; }

    public void Step(float seconds = 0.02f)
    {
        for (var time = 0f; time < seconds - 0.001f; time += 0.02f) GameLoop.Current.Step(0.02f);
    }

    public void Tap(Node node)
    {
        Layout.Run();
        var place = node.Get<Rect>()!.screenCenter;
        InputFeed.MouseDown(place);
        Step();
        InputFeed.MouseUp(place);
        Step();
    }

    public void StepUntil(Func<bool> condition) => StepUntil(condition, 0.02f);

    /// <summary>For what is being loaded, which takes long on a busy machine: the game's time stands still.</summary>
    public void WaitFor(Func<bool> condition) => StepUntil(condition, 0);

    static void StepUntil(Func<bool> condition, float seconds)
    {
        for (var i = 0; !condition(); i++)
        {
            Assert.True(i < 10_000_000, "it never happens");
            GameLoop.Current.Step(seconds);
        }
    }

    /// <summary>The player's own object, of which the lobby has told nothing yet.</summary>
    public static NetClient.NetGameObj AddPlayer()
    {
        byte[] message = [(byte)ServerMessage.addGameObj, .. new byte[12]];
        NetManager.Instance.netClient.Receiver.OnReceive(message, 0, message.Length);
        return NetManager.Instance.netClient.Receiver.GetGameObj("")!;
    }

    /// <summary>Whoever enters the lobby from now on knows the training ground already, where the game would begin.</summary>
    public static void SkipTraining()
    {
        NetManager.Instance.onNetStatusChanged -= CompleteTraining;
        NetManager.Instance.onNetStatusChanged += CompleteTraining;
    }

    static void CompleteTraining(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus != NetStatus.ingame || NetManager.Instance.netMainPlayer is not { } player) return;
        player.AddRecord(PlayerRec.player_guide_rec, [VarType.String], true, true);
        player.AddRecordRow(PlayerRec.player_guide_rec, -1, VarList.Of("train1"));
    }

    public void Run(Steps steps)
    {
        var routine = CoroutineHandler.StartStaticCoroutine(steps)!;
        StepUntil(() => routine.IsDone);
    }

    /// <summary>Content as authors write it.</summary>
    public void AddBundle(string name, params ReadOnlySpan<(string Asset, string Type, string Text)> assets) => AddBundle(name, [], assets);

    /// <summary>With other bundles that must be open too.</summary>
    public void AddBundle(string name, string[] needs, params ReadOnlySpan<(string Asset, string Type, string Text)> assets)
    {
        List<BundleEntry> entries = [];
        foreach (var (asset, type, text) in assets) entries.Add(new(asset, type, Encoding.UTF8.GetBytes(text)));
        var path = Path.Combine(AppFolders.Content, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var file = BundleFile.Write(entries);
        File.WriteAllBytes(path, file);
        _bundles.Add(new(name, ContentHash.Of(file), needs));
        OpenContent();
    }

    /// <summary>A bundle of the game itself, with all that it needs.</summary>
    public void AddBuilt(string name)
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "content");
        var built = BundleManifest.Load(Path.Combine(folder, PlatformName.Current))!;
        AddWithNeeds(name);
        // The lobby's loader asks for it by name.
        if (name == "scenes/lobby") AddWithNeeds("achieve");
        OpenContent();

        void AddWithNeeds(string bundle)
        {
            if (_bundles.Exists(entry => entry.Name == bundle)) return;
            string[] needs = [.. built.DependenciesOf(bundle)];
            _bundles.Add(new(bundle, built.HashOf(bundle)!.Value, needs));
            var path = Path.Combine(AppFolders.Content, bundle);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.Copy(Path.Combine(folder, bundle), path, overwrite: true);
            foreach (var need in needs) AddWithNeeds(need);
        }
    }

    void OpenContent()
    {
        File.WriteAllBytes(Path.Combine(AppFolders.Content, PlatformName.Current), new BundleManifest(_bundles).Write());
        Run(AssetBundleManager.Initialize());
    }

    /// <summary>A window that is loaded already.</summary>
    public void AddWindow<T>(string xml) where T : Window
    {
        AddBundle(WindowDatabase.AssetBundlePath + typeof(T).Name.ToLowerInvariant(), (typeof(T).Name, nameof(Template), xml));
        Run(WindowDatabase.LoadWindowPrefab<T>(static _ => { }));
    }

    /// <summary>One that can be asked with, though it looks like nothing.</summary>
    public void AddMessageBox()
    {
        AddWindow<MessageBox>("""
            <Node><Rect width="400" height="300" /><Image />
              <Node><Label id="Title" /></Node><Node><Label id="Message1" /></Node><Node><Label id="Message2" /></Node>
              <Node><Node id="Button"><Rect width="50" height="50" /><Image /><Button /><Label /></Node></Node><MessageBox />
            </Node>
            """);
        Run(MessageBox.LoadDatabase());
    }

    public static IEnumerable<MessageBox> Boxes => GameLoop.Current.TopNodes.SelectMany(static top => top.GetAllBelow<MessageBox>());

    /// <summary>Lines of key=text.</summary>
    public void LoadTexts(string lines)
    {
        SettingsStore.Current.Set("Language", "Test");
        AddBundle("config/ui/text/test", ("words", nameof(TextAsset), lines), ("texts", nameof(TextDict), "{ \"textFiles\": [\"words\"] }"));
        Run(TextManager.LoadDatabase());
    }

    void ILogger.Debug(object? message) { }
    void ILogger.Warning(object? message)
    {
        // Only a busy machine.
        if (message is not string text || !text.StartsWith("Net Thread cost")) _errors.Add($"{message}");
    }
    void ILogger.Error(object? message) => _errors.Add($"{message}");
    void ILogger.Exception(Exception e) => Exception(e);
    void ILogger.Assert(bool condition, string message) => _errors.Add(message);
    void Exception(Exception e) => _errors.Add($"{e}");

    /// <summary>What was logged as wrong since the last look.</summary>
    public string TakeErrors()
    {
        var taken = string.Join("\n", _errors);
        _errors.Clear();
        return taken;
    }

    public void Dispose()
    {
        Application.End();
        GameLoop.Failed -= Exception;
        Logger.SetLogger(null);
        GameLoop.Restart();
        Assert.Empty(_errors);
    }
}
