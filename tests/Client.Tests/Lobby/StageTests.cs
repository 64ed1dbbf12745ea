/*
 * Checks who stands on the show stage while roles are asked for, replaced and cleared faster than
 * they load. The constructor registers a stage, two roles with one look each and two empty scenes,
 * starts both managers and enters the first scene. Each test then calls RoleShowManager, or a
 * reward that uses the stage, and Expect compares the outcome with Seen.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>Ann (1) and Ben (2) can stand on a stage with two entrances.</summary>
public sealed class StageTests : IDisposable
{
    readonly TestClient _client = new();

    public StageTests()
    {
        _client.AddBundle("stages/show_stage", ("show_stage", nameof(Template), "<Node><Stage /></Node>"));
        foreach (var (role, name) in ((int, string)[])[(1, "Ann"), (2, "Ben")])
        {
            // Ties the number that CreateShowRole takes to the name from which the bundles are
            // named.
            RoleKeyIndexDatabase.Add(name, role);
            _client.AddBundle($"roleshows/{name.ToLowerInvariant()}_show", ($"{name}_show", nameof(Template), "<Node><RoleShow /></Node>"));
            // The name of this node is what Seen reports, so it tells whose model has really been
            // loaded.
            _client.AddBundle($"roleshowskins/{name.ToLowerInvariant()}_1_show", ($"{name}_1_show", nameof(Template), $"<Node name='{name}' />"));
        }
        foreach (var scene in (string[])["One", "Two"]) _client.AddBundle($"scenes/{scene.ToLowerInvariant()}", (scene, nameof(Template), "<Scene />"));
        StageManager.Init();
        RoleShowManager.Init();
        Enter("One");
    }

    public void Dispose() => _client.Dispose();

    void Enter(string scene)
    {
        SceneLoadManager.LoadScene(scene);
        _client.StepUntil(() => SceneLoadManager.IsDone && SceneLoadManager.ActiveSceneName == scene);
    }

    /// <summary>By which entrance the stage was entered, and everybody who is to be seen.</summary>
    static string Seen
    {
        get
        {
            // All top nodes are searched, so a second stage or a forgotten role would show as an
            // extra word.
            var tops = GameLoop.Current.TopNodes;
            return string.Join(' ', tops.SelectMany(static top => top.GetAllBelow<Stage>()).Select(static stage => $"{stage.curId}")
                .Concat(tops.SelectMany(static top => top.GetAllBelow<RoleShow>()).Select(static show => show.curModel!.Name)));
        }
    }

    /// <summary>What is loaded comes in its own time; then it must stay so.</summary>
    void Expect(string seen)
    {
        _client.StepUntil(() => Seen == seen);
        _client.Step(0.5f);
        Assert.Equal(seen, Seen);
    }

    [Fact]
    public void Whoever_is_asked_for_last_stands_alone_on_the_stage()
    {
        RoleShowManager.CreateShowRole(1, 1, 0);
        // Asked for while Ann has had no step to load. She must not appear later beside Ben or in
        // his place.
        RoleShowManager.CreateShowRole(2, 1, 0);
        Expect("0 Ben");

        // The stage stays as it was entered.
        RoleShowManager.CreateShowRole(1, 1, 1);
        Expect("0 Ann");

        // Nobody has such a look.
        RoleShowManager.CreateShowRole(2, 9, 1);
        Expect("0 Ann");

        RoleShowManager.ClearShowRole();
        RoleShowManager.CreateShowRole(2, 1, 1);
        // Clearing has given up the stage, so this time the entrance asked for counts.
        Expect("1 Ben");

        RoleShowManager.CreateShowRole(1, 1, 1);
        // Comes before Ann can have loaded, so it must also stop what is still on its way.
        RoleShowManager.ClearShowRole();
        Expect("");
    }

    [Fact]
    public void A_new_scene_has_a_stage_of_its_own()
    {
        RoleShowManager.CreateShowRole(1, 1, 0);
        Expect("0 Ann");
        Enter("Two");
        Expect("");
        RoleShowManager.CreateShowRole(1, 1, 1);
        // Entrance 1 shows that the stage is a new one, as the old one would have stayed at 0.
        Expect("1 Ann");
    }

    [Fact]
    public void A_new_hero_only_borrows_the_stage()
    {
        RoleShowManager.CreateShowRole(1, 1, 0);
        Expect("0 Ann");
        var reward = new ReceiveRewardHeroData(2);
        reward.Play();
        Expect("0 Ben");
        // Stopping brings back whoever stood there before, at the entrance used before.
        reward.Stop();
        Expect("0 Ann");

        // The window behind it has closed meanwhile.
        reward.Play();
        RoleShowManager.ClearShowRole();
        // As the stage was cleared during the show, there is nobody to bring back.
        reward.Stop();
        Expect("");
    }
}
