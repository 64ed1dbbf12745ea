/*
 * Takes one player from the main window through queue and choice of hero into a battle and home
 * again, against a server in the same process. Until drives it all: it advances the clock, updates
 * the server and steps the player, so apart from one jump of the clock nothing goes on unless a
 * test waits. Tests therefore alternate between a press and a wait for the window or state that
 * follows from it. The player lives in a ProgramMemory, with statics of his own.
 */
using Skarn.Net;
using Skarn.Server;

namespace Skarn.Scenarios;

/// <summary>From the start of the program into battles and back, for somebody who plays alone.</summary>
public sealed class RoadTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-road-").FullName;
    readonly SteppedClock _clock = new();
    readonly GameServer _server;
    /// <summary>
    /// His class is loaded anew in another context, so a cast to HomePlayer would fail here.
    /// Members are found at run time instead, and their strings need a cast before extension
    /// methods work on them.
    /// </summary>
    dynamic _player = null!;

    public RoadTests() => _server = new(new()
    {
        Folder = Path.Combine(_folder, "server"),
        ShowsGuides = false,
        Keys = Keys.Load(KeysFile),
        Battles = [.. BattleKind.All.Select(static kind => kind with { SelectSkinTime = 5 })],
        QueueTime = 1,
        LendsHeroes = true,
    }, _clock);

    string KeysFile => Path.Combine(_folder, "keys.json");

    public void Dispose()
    {
        _server.Dispose();
        // Null if the test failed before Start. Most tests have ended him already, so End has to
        // bear a second call. The folder goes last, as server and player both keep files in it.
        _player?.End();
        Directory.Delete(_folder, recursive: true);
    }

    void Start(string hero) => _player = new ProgramMemory().Create<HomePlayer>(_folder, KeysFile, _server.Port(NetType.Udp), hero);

    void Until(Func<bool> done)
    {
        // The condition is asked before each step, so no time passes if it already holds. 30,000
        // steps of 20 ms are at most ten minutes on the stepped clock.
        for (var step = 0; !done(); step++)
        {
            Assert.True(step < 30_000, $"It never happens: {_player.GameState}, {_player.Windows}");
            // Other threads read what windows need, and on a busy machine a match would be over before its window is there.
            if (!_player.IsLoading) _clock.Advance(20);
            _server.Update();
            _player.Step();
            // The stepped clock gives sockets and other threads no real time. This does.
            FineSleep.OneMillisecond();
        }
    }

    /// <summary>
    /// Compares whole names: "VantriLoadingWindow" does not count as "LoadingWindow".
    /// </summary>
    void UntilOpen(string window) => Until(() => ((string)_player.Windows).Split(' ').Contains(window));

    /// <summary>As somebody who has not said whom he wants to play.</summary>
    void GoToQueue()
    {
        Start(hero: "");
        UntilOpen("MainWindow");
        Until(() => _player.KnowsBattles);
        _player.PressPlay();
        UntilOpen("SelectMatchWindow");
        _player.PressMode("Vantri");
    }

    [Fact]
    public void A_lone_player_chooses_a_hero_for_each_battle_and_comes_home()
    {
        GoToQueue();
        UntilOpen("MatchTimeWindow");
        UntilOpen("EnrollReadyWindow");
        _player.PressConfirm();

        UntilOpen("SelectWindow");
        Until(() => _player.Hero == 3);
        // The presses are part of the condition, so they are repeated before each step until the
        // choice has arrived.
        Until(() =>
        {
            // Again and again: requests that follow one another too fast are not sent. The first hero is not the player's.
            _player.PressHero(5);
            _player.PressHero(2);
            return _player.Hero == 2;
        });
        _player.PressReady();
        UntilOpen("VantriLoadingWindow");
        Until(() => _player.IsPlaying);

        _player.PlayAgain();
        UntilOpen("EnrollReadyWindow");
        _player.PressConfirm();
        UntilOpen("SelectWindow");
        // Still the hero of the last battle.
        Until(() => _player.Hero == 2);
        _player.Return();
        UntilOpen("MainWindow");
        Assert.Empty(_player.End());
    }

    [Fact]
    public void Who_comes_back_after_the_choice_finds_his_hero()
    {
        GoToQueue();
        UntilOpen("EnrollReadyWindow");
        _player.PressConfirm();
        UntilOpen("SelectWindow");
        Until(() => _player.Hero == 3);

        _player.LoseConnection();
        // The whole time for choosing, in seconds, passes at one stroke while the player is not
        // stepped. The server's update then acts on it before he can come back.
        _clock.Advance(BattleKind.All[0].SelectHeroTime * 1000);
        _server.Update();
        Until(() => _player.SettledHero == 3);
        Until(() => _player.IsPlaying);
        _player.End();
    }

    /// <summary>The new login leads through the lobby, whose scene took the place of the one that was on its way.</summary>
    [Fact]
    public void Who_loses_the_line_while_a_scene_loads_finds_that_scene()
    {
        GoToQueue();
        // Round one loses the line once, as soon as the scene loads. Round two waits until it is
        // being prepared, and loses the line twice.
        foreach (var (isPreparing, times) in ((bool, int)[])[(false, 1), (true, 2)])
        {
            UntilOpen("EnrollReadyWindow");
            _player.PressConfirm();
            LoseLine("Ready", isPreparing, times);
            UntilOpen("SelectWindow");
            Assert.Equal("Ready", _player.Scene);

            Until(() => _player.Hero == 3);
            _player.PressReady();
            LoseLine("SugarBrawl", isPreparing, times);
            UntilOpen("MatchInformationWindow");
            Until(() => _player.IsPlaying);
            Assert.Equal("SugarBrawl", _player.Scene);
            // Looks for a part of the text, unlike UntilOpen, so "VantriLoadingWindow" must be
            // gone too.
            Assert.DoesNotContain("LoadingWindow", (string)_player.Windows);
            _player.PlayAgain();
        }
        _player.End();
    }

    void LoseLine(string scene, bool isPreparing, int times)
    {
        Until(() => _player.LoadingScene == scene);
        // Held, the scene cannot finish while the line is down, however fast the machine is.
        _player.HoldScene();
        // Over at once if isPreparing is false.
        Until(() => _player.IsPreparing || !isPreparing);
        for (; times > 0; times--)
        {
            _player.LoseConnection();
            // Waits until he is back and out of the lobby, so that a second loss hits a new
            // connection and not the broken one.
            Until(() => _player.IsOnline && _player.GameState != "Lobby");
        }
        // Before a battle the loading window must be open again while the scene is still held, for
        // afterwards it may be gone too soon to be seen.
        if (scene != "Ready") UntilOpen("VantriLoadingWindow");
        _player.LetScene();
    }

    [Fact]
    public void Who_starts_with_a_hero_is_not_asked()
    {
        Start("Plum");
        UntilOpen("MainWindow");
        Until(() => _player.KnowsBattles);
        _player.PressPlay();
        Until(() => _player.IsPlaying);
        // Plum is hero 5. Nothing was pressed between play and battle.
        Assert.Equal(5, _player.Hero);
        Assert.Empty(_player.End());
    }

    /// <summary>Each takes some hundred megabytes.</summary>
    [Fact]
    public void Whoever_comes_home_from_a_battle_keeps_nothing_of_its_map()
    {
        Start("Plum");
        UntilOpen("MainWindow");
        Until(() => _player.KnowsBattles);
        foreach (var kind in BattleKind.All)
        {
            _player.Queue(kind.Name);
            // NoteMap comes last, so it is called only once he plays in the right scene, and never
            // notes the lobby or the map before.
            Until(() => _player.IsPlaying && _player.Scene == kind.Scene && _player.NoteMap());
            _player.Return();
            Until(() => _player.Scene == "Lobby");
            Assert.Equal("", _player.TakeMapRest());
        }
    }
}
