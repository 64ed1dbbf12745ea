/*
 * Tests of scene loading: the order of loads, the events around them, and how they follow the
 * state of the game. Four small scenes are offered as bundles, each with one node whose
 * Preparation needs a second before the scene counts as finished. The three events of
 * SceneLoadManager write into one list, and most tests compare that list with the order they
 * expect. The events are static, so Dispose has to take the handlers off again or they would go on
 * hearing the loads of later tests.
 */
using Skarn.Platform;
using Steps = System.Collections.Generic.IEnumerator<Skarn.Platform.IWait?>;

namespace Skarn.Client.Tests;

public sealed class SceneTests : IDisposable
{
    readonly TestClient _client = new();
    /// <summary>
    /// What the events told, in their order. It is the main evidence of these tests.
    /// </summary>
    readonly List<string> _told = [];

    public SceneTests()
    {
        SceneLoadManager.sceneLoadStart += OnStart;
        SceneLoadManager.sceneLoadFinish += OnFinish;
        SceneLoadManager.sceneLoadFail += OnFail;
        // Scene "Red" lies in bundle "scenes/red" and has one node, "inRed", whose name shows up
        // in Preparation.Done.
        foreach (var scene in (string[])["Red", "Green", "Blue", "Lobby"])
            _client.AddBundle("scenes/" + scene.ToLowerInvariant(), (scene, nameof(Template), $"""<Scene><Node name="in{scene}"><Preparation /></Node></Scene>"""));
    }

    public void Dispose()
    {
        SceneLoadManager.sceneLoadStart -= OnStart;
        SceneLoadManager.sceneLoadFinish -= OnFinish;
        SceneLoadManager.sceneLoadFail -= OnFail;
        _client.Dispose();
    }

    void OnStart(string scene) => _told.Add("start " + scene);
    /// <summary>
    /// Writes down Done as it is at this moment. Had the event come before the preparation was
    /// over, the node's name would not be there.
    /// </summary>
    void OnFinish(string scene) => _told.Add($"finish {scene} {Preparation.Done}");
    void OnFail(string scene) => _told.Add("fail " + scene);

    /// <summary>Needs some time before its scene may be seen.</summary>
    public sealed class Preparation : Component, IPreloadHandle
    {
        /// <summary>
        /// Static, because the scene's markup creates the component and the tests hold no reference
        /// to it.
        /// </summary>
        public static string Done = "";

        public float Progress => 0.5f;
        public void Register() => PreloadManager.Add(this);

        protected override void OnCreated()
        {
            // Registers twice on purpose. If two preloads ran side by side, both would add the
            // name after their second and Done would read "inRedinRed".
            Register();
            Register();
        }

        public Steps Preload()
        {
            Done = "";
            yield return Wait.Seconds(1);
            // While scenes prepare, the bar is far along but not full, though this handle reports
            // only a half.
            Assert.InRange(SceneLoadManager.Progress, 0.8f, 0.99f);
            Done += Node.Name;
        }
    }

    [Fact]
    public void Scenes_load_one_after_another_and_are_told_when_they_are_prepared()
    {
        // Five requests make three loads: "Red" and "Green" are asked for again while their first
        // request is still open, and the repeats are dropped.
        foreach (var scene in (string[])["Red", "Green", "Red", "Blue", "Green"]) SceneLoadManager.LoadScene(scene);
        Assert.Equal(0, SceneLoadManager.Progress);
        _client.StepUntil(() => SceneLoadManager.IsDone);

        Assert.Equal(["start Red", "finish Red inRed", "start Green", "finish Green inGreen", "start Blue", "finish Blue inBlue"], _told);
        // The first scene's nodes are gone once others have followed it.
        Assert.DoesNotContain(GameLoop.Current.TopNodes, static node => node.Name == "inRed");
        Assert.Equal(1, SceneLoadManager.Progress);
    }

    [Fact]
    public void A_listener_can_hold_the_load_until_it_is_ready()
    {
        static void Hold(string scene) => SceneLoadManager.SetStartWaiting(true);
        SceneLoadManager.sceneLoadStart += Hold;
        // No battle: before those a loading window lets go again, once any test has brought it.
        SceneLoadManager.LoadScene("Lobby");
        // Hold can be taken off right after the call because the start event is raised inside
        // LoadScene. It must go, or later loads would be held too.
        SceneLoadManager.sceneLoadStart -= Hold;
        // Five seconds are far more than the load needs, so only the hold can keep the progress at
        // 0.
        _client.Step(5);
        Assert.Equal((false, 0f), (SceneLoadManager.IsDone, SceneLoadManager.Progress));

        SceneLoadManager.SetStartWaiting(false);
        _client.StepUntil(() => SceneLoadManager.IsDone);
        Assert.Equal("finish Lobby inLobby", _told[^1]);
    }

    /// <summary>
    /// A name that climbs out of the scenes' folder is treated as one that does not exist.
    /// </summary>
    [Theory]
    [InlineData("Nowhere")]
    [InlineData("../../secret")]
    public void A_battle_whose_scene_is_missing_ends_in_the_lobby(string scene)
    {
        _ = NetManager.Instance;
        _client.Game.sceneName = scene;
        _client.Game.ChangeState(GameState.EnterBattle);
        // Waits for the lobby and not for IsDone, because the failed battle scene is followed by a
        // second load.
        _client.StepUntil(() => _told.Contains("finish Lobby inLobby"));

        Assert.Equal(["start " + scene, "fail " + scene, "start Lobby", "finish Lobby inLobby"], _told);
        Assert.Equal(GameState.Lobby, _client.Game.curState);
        Assert.Contains($"Scene '{scene}' cannot be loaded", _client.TakeErrors());
    }

    /// <summary>As when the line breaks: the new login leads through the lobby. The scene of a state that is over must never take the place of the last one's.</summary>
    [Theory]
    [InlineData("Red", "start Red, finish Red inRed", GameState.EnterBattle, GameState.Lobby, GameState.EnterBattle)]
    [InlineData("Red", "start Red, finish Red inRed, start Lobby, finish Lobby inLobby", GameState.EnterBattle, GameState.Lobby, GameState.ReadyBattle, GameState.Lobby)]
    [InlineData("Red", "start Lobby, finish Lobby inLobby, start Red, finish Red inRed", GameState.Lobby, GameState.ReadyBattle, GameState.EnterBattle, GameState.Lobby, GameState.EnterBattle)]
    [InlineData("Nowhere", "start Nowhere, fail Nowhere, start Lobby, finish Lobby inLobby", GameState.EnterBattle, GameState.Lobby)]
    public void Of_the_states_that_pass_while_a_scene_loads_only_the_last_gets_its_own(string battle, string expected, params GameState[] states)
    {
        _ = NetManager.Instance;
        _client.Game.sceneName = battle;
        foreach (var state in states)
        {
            // One step for each state is too short for a scene to finish, since its preparation
            // alone takes a second. So the later states arrive during the load of an earlier one.
            // In the first row Red is loading, Lobby passes, and the battle is wanted again: Red
            // finishes and no lobby is loaded.
            _client.Game.ChangeState(state);
            _client.Step();
        }
        _client.StepUntil(() => SceneLoadManager.IsDone);
        // Gives a load that was wrongly left waiting the time to appear in the list.
        _client.Step(1);
        Assert.Equal(expected, string.Join(", ", _told));
        Assert.Equal(states[^1], _client.Game.curState);
        _client.TakeErrors();
    }

    sealed class Only : SingleComponent<Only>;

    [Fact]
    public void What_a_scene_has_once_is_found_also_when_the_former_scenes_goes_later()
    {
        var former = new Node().Add<Only>();
        var present = new Node().Add<Only>();
        // The newer component is there before the older one goes. If the older one cleared
        // Instance on its way out without looking whose it is, nothing would be found.
        former.Node.Destroy();
        _client.Step();
        Assert.Same(present, Only.Instance);
    }
}
