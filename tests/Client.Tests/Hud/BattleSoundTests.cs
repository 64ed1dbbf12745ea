/*
 * Plays events of a battle with built bundles and checks which sounds follow. Sounds with a place
 * are read from the sources playing below one audio root node. Sounds of windows are judged by
 * which clips UIAudioManager has loaded, so what a test expects grows with each new sound. A
 * bundle is added before anything is asked of it, and the tests step the client until a load or a
 * window is ready.
 */
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>What players hear of a battle's events, with the game's own sounds, effects and windows.</summary>
public sealed class BattleSoundTests : IDisposable
{
    /// <summary>
    /// WaitFor joins the loaded keys in this order, not in the order they were heard: "kill" stands
    /// before "cheer" although "cheer" comes first.
    /// </summary>
    static readonly string[] OfWindows = ["tick", "go", "kill", "streak", "cheer", "over", "victory", "defeat"];

    /// <summary>
    /// xUnit makes a new instance for each test, so each has its own battle, which Dispose ends.
    /// </summary>
    readonly ShownBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    TestClient Client => _battle.Client;

    /// <summary>
    /// Loading goes on only while the client is stepped, so this steps until the asset is there.
    /// </summary>
    T Load<T>(string bundle, string name) where T : Asset
    {
        Client.AddBuilt(bundle);
        var load = AssetBundleManager.LoadAssetAsync(bundle, name, typeof(T));
        Client.StepUntil(() => load.IsDone);
        return load.GetAsset<T>()!;
    }

    void AddPlaces()
    {
        new Node().Add(new EffectAudioManager { database = Load<EffectAudioDatabase>("sounds", "effects"), setting = Load<EffectPlayAudioKeySetting>("sounds", "shown") });
        foreach (var sound in Load<CommonVisualConfig>("figures", "common").audioConfigs) AudioDatabase.Add(sound.key, sound.clip);
    }

    /// <summary>
    /// Sorted, so the order of the sources does not matter, and with duplicates kept, so two of the
    /// same clip give its name twice. Single throws unless just one such root exists.
    /// </summary>
    static string Places() => string.Join(' ', GameLoop.Current.TopNodes.Single(static node => node && node.Name == "Effect Audio Root").GetAllBelow<SoundSource>().Where(static source => source.IsPlaying).Select(static source => source.Clip!.Name).Order());

    /// <summary>Exactly these have been heard. A sound is loaded when it is first asked for.</summary>
    void WaitFor(string sounds) => Client.StepUntil(() => string.Join(' ', OfWindows.Where(static key => UIAudioManager.current.GetClip(key) != null)) == sounds);

    /// <summary>
    /// The bundle's name is the window's type name in lower case. The callback is handed to
    /// ShowWindow, and the wait ends once the window is shown.
    /// </summary>
    void Open<T>(Action<T>? then = null) where T : Window
    {
        Client.AddBuilt(WindowDatabase.AssetBundlePath + typeof(T).Name.ToLowerInvariant());
        WindowDatabase.ShowWindow(then ?? (static _ => { }));
        Client.StepUntil(static () => WindowDatabase.GetWindow<T>() is { IsShow: true });
    }

    [Fact]
    public void Falls_returns_and_pick_ups_are_heard_from_their_place()
    {
        AddPlaces();
        var enemy = ShownBattle.Enemies[0];
        enemy.SetAttr(Attr.alive, false);
        Assert.Equal("die", Places());
        // Who hides is not given away.
        VisualManager.SetLogicVisible(ShownBattle.Friend.visualID, false);
        ShownBattle.Friend.SetAttr(Attr.alive, false);
        Assert.Equal("die", Places());
        // Lets "die" run out, as it would otherwise still be listed beside "revive".
        Client.Step(2);
        enemy.SetAttr(Attr.alive, true);
        Assert.Equal("revive", Places());
        Client.Step(4);

        new Node().Add(new EffectManager { database = Load<EffectConfigDatabase>("effects", "effects") });
        Load<ItemEffectDatabase>("effects", "items").OnAdd();
        for (var i = 0; i < 5; i++) EffectManager.current!.CreatePosEffect("sparkle", UtilFunc.ToVector3(ShownBattle.Player.position));
        Client.Step(0.1f);
        // Five at once are not five times as loud.
        Assert.InRange(Places().Split(' ').Length, 1, 2);
        // Silence would also split into one piece and pass the count above, so the name is checked
        // too.
        Assert.StartsWith("pickup", Places());
    }

    [Fact]
    public void Victories_sound_clear_for_who_has_won_and_soft_for_the_others()
    {
        foreach (var key in OfWindows) Client.AddBuilt("uiaudios/" + key);
        new Node().Add(new MatchNoticeManager { tileMapConfig = new() });
        Open<KillInfoWindow>();
        var (player, enemy) = (ShownBattle.Player, ShownBattle.Enemies[0]);

        // Both notices of the enemy's kills may load only "cheer". Had "kill" been loaded as well,
        // the text would be "kill cheer" and the wait would not end.
        Tell(KillNoticeType.kill, enemy, player);
        Tell(KillNoticeType.god, enemy, player);
        WaitFor("cheer");
        Tell(KillNoticeType.kill, player, enemy);
        WaitFor("kill cheer");
        Client.Step(3);
        Tell(KillNoticeType.god, player, enemy);
        WaitFor("kill streak cheer");

        void Tell(KillNoticeType kind, ClientObject killer, ClientObject target)
        {
            Rules.Engine.SendView(SimCustomID.sendKillInfo, (short)kind, killer.simObjId, target.simObjId);
            Client.Step(0.3f);
        }
    }

    [Fact]
    public void Beginning_and_end_are_counted_and_rung()
    {
        foreach (var key in OfWindows) Client.AddBuilt("uiaudios/" + key);
        Open<BattleEndCountdownWindow>();
        WaitFor("tick");
        // It counts toward the moment in which all may go.
        MatchTime.waitTime = (MatchTime.currentTime + 3) * 1000;
        // waitTime is in milliseconds and currentTime in seconds, so the wait ends three seconds
        // from now, while WaitFor steps.
        Open<BattleStartWindow>();
        WaitFor("tick go");

        var heard = "tick go";
        foreach (var (result, key) in ((BattleEndWindow.ResultType, string)[])[(BattleEndWindow.ResultType.end, "over"), (BattleEndWindow.ResultType.victory, "victory"), (BattleEndWindow.ResultType.defeat, "defeat")])
        {
            Open<BattleEndWindow>(window => window.Play(result));
            WaitFor(heard += " " + key);
            // Open waits for IsShow, which a window left open would fulfil at once for the next
            // result.
            WindowDatabase.CloseWindow<BattleEndWindow>();
            Client.Step(0.3f);
        }
    }
}
