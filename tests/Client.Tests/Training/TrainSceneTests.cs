using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class TrainSceneTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    static TrainScene AddScene(params (TimelineTrack Track, TimelineClip[] Clips)[] tracks)
    {
        var timeline = new TimelineAsset();
        foreach (var (track, clips) in tracks)
        {
            track.Clips.AddRange(clips);
            timeline.Tracks.Add(track);
        }
        var node = new Node("scene", active: false);
        var director = node.Add(new Director { Timeline = timeline });
        foreach (var objective in GameLoop.Current.TopNodes.Select(static top => top.Get<Objective>()).OfType<Objective>()) director.Refer(objective.Node.Name, objective.Node);
        var scene = node.Add<TrainScene>();
        node.Active = true;
        return scene;
    }

    static T AddTask<T>(string name, T condition) where T : Component
    {
        var node = new Node(name);
        node.Add<Objective>();
        return node.Add(condition);
    }

    static ObjectiveWaitCompleteClip Wait(string task, double start) => new() { objectiveRef = task, Start = start, Duration = 5 };

    [Fact]
    public void Each_task_holds_the_scene_until_it_is_done_and_counts_only_while_it_is_on()
    {
        var managers = new Node("managers");
        managers.Add<EnemyManager>();
        var skills = managers.Add<SkillManager>();
        var place = AddTask("place", new ObjectiveReachPoint());
        place.Node.Add(new CircleCollider { Trigger = true });
        var press = AddTask("press", new ObjectiveSkillBegin { skillId = "jump" });
        var beat = AddTask("beat", new ObjectiveKillEnemies { killId = "muffin", killsToCompleteObjective = 2 });
        var ended = false;
        AddScene((new ObjectivePlayableTrack(), [Wait("place", 1), Wait("press", 7), Wait("beat", 13)])).stopped += () => ended = true;
        string On() => string.Join(' ', new Component[] { place, press, beat }.Where(static task => task && task.Running).Select(static task => task.Node.Name));

        skills.Begin("jump");
        _client.Step(30);
        Assert.Equal("place", On());

        var hero = new Node("hero");
        hero.Add<PlayerController>();
        hero.Add<CircleCollider>();
        _client.Step(2);
        Assert.False(place);
        Assert.Equal("press", On());

        skills.Begin("hop");
        _client.Step(5);
        Assert.Equal("press", On());
        skills.Begin("jump");
        _client.Step(2);
        Assert.Equal("press beat", On());

        foreach (var kind in (string[])["muffin", "jelly", "muffin"])
        {
            Assert.False(ended);
            var foe = new Node(kind);
            foe.Add<PlayerController>();
            foe.Add(new EnemyController { id = kind });
            _client.Step(1);
            foe.Get<PlayerController>()!.TakeDamage(1000, null);
            _client.Step(1);
        }
        Assert.True(ended);
    }

    [Fact]
    public void The_way_out_appears_once_after_a_while_also_while_a_task_holds_the_scene()
    {
        _client.AddWindow<TrainSkipWindow>("""<Node><Rect margins="0" /><Node><Rect width="100" height="50" /><Image /><Button id="skipButton" /></Node><TrainSkipWindow /></Node>""");
        AddTask("press", new ObjectiveSkillBegin());
        var scene = AddScene(
            (new TrainSceneTrack(), [new TrainSceneControlClip { Duration = 9, skipMaxWaitTime = 20 }]),
            (new ObjectivePlayableTrack(), [Wait("press", 1)]));
        var ended = false;
        scene.stopped += () => ended = true;

        _client.Step(19.5f);
        Assert.Null(WindowDatabase.GetWindow<TrainSkipWindow>());
        _client.Step(1);
        _client.Tap(WindowDatabase.GetWindow<TrainSkipWindow>()!.skipButton.Node);

        Assert.True(ended);
        Assert.Null(WindowDatabase.GetWindow<TrainSkipWindow>());
    }

    [Fact]
    public void The_ground_leads_back_to_the_lobby_and_can_be_entered_again_also_when_a_scene_is_missing()
    {
        const string Ground = """<Scene><Node name="play"><Director /><TrainScene /></Node></Scene>""";
        _client.AddBundle("scenes/trainscenemochi", ("TrainSceneMochi", nameof(Template), Ground));
        _client.AddBundle("scenes/lobby", ("Lobby", nameof(Template), "<Scene />"));
        List<string> loaded = [];
        void Note(string scene) => loaded.Add(scene);
        SceneLoadManager.sceneLoadFinish += Note;
        var manager = TrainSceneManager.current;

        manager.EnterTrainScene("TrainSceneNobody");
        manager.EnterTrainScene("TrainSceneMochi");      // one is on its way
        _client.StepUntil(() => SceneLoadManager.IsDone);
        Assert.Empty(loaded);
        Assert.Contains("TrainSceneNobody", _client.TakeErrors());

        manager.EnterTrainScene("TrainSceneMochi");
        _client.StepUntil(() => loaded.Count == 1);
        manager.EnterTrainScene("TrainSceneMochi");      // one is there
        Assert.True(SceneLoadManager.IsDone);

        // The connection was lost: another scene takes its place, and nobody asks for the lobby.
        SceneLoadManager.LoadScene("Lobby");
        _client.StepUntil(() => loaded.Count == 2);
        _client.Step(1);
        Assert.True(SceneLoadManager.IsDone);
        manager.EnterTrainScene("TrainSceneMochi");
        _client.StepUntil(() => loaded.Count == 3);

        // Another state wants another scene before the ground is on its way: it does not come, and can be entered later.
        _client.Game.LoadScene("Lobby");
        _client.StepUntil(() => loaded.Count == 4);
        _client.Game.LoadScene("Lobby");
        manager.EnterTrainScene("TrainSceneMochi");
        _client.Game.LoadScene("Lobby");
        _client.StepUntil(() => loaded.Count == 5);
        Assert.True(SceneLoadManager.IsDone);
        manager.EnterTrainScene("TrainSceneMochi");
        _client.StepUntil(() => loaded.Count == 6);

        SceneLoadManager.sceneLoadFinish -= Note;
        Assert.Equal(["TrainSceneMochi", "Lobby", "TrainSceneMochi", "Lobby", "Lobby", "TrainSceneMochi"], loaded);
        Assert.Equal("", _client.TakeErrors());
    }

    [Fact]
    public void Nobody_sees_the_ground_before_it_is_painted()
    {
        _client.AddBundle("scenes/trainscenemochi", ("TrainSceneMochi", nameof(Template), """<Scene><Node><GroundRenderer /><GroundPainter pictureSize="64" /><GroundLoader /></Node></Scene>"""));
        bool? painted = null;
        void Note(string scene) => painted = GameLoop.Current.TopNodes.Select(static node => node.Get<GroundPainter>()).OfType<GroundPainter>().Single().IsDone;
        SceneLoadManager.sceneLoadFinish += Note;
        SceneLoadManager.LoadScene("TrainSceneMochi");
        _client.StepUntil(() => painted != null);
        SceneLoadManager.sceneLoadFinish -= Note;
        Assert.True(painted);
    }
}
