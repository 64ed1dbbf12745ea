/*
 * Checks what is called into a battle: NPCs spawned by the rules, summons that exist for the view,
 * and models moved by FlyManager. A summon is a pooled node whose own timeline holds a stretch for
 * each thing it can do. SummonOwner takes it from the pool under the owner's role and skin, and
 * commands make its timeline go to the stretch with the same key. AddChick must therefore run
 * before a summon is created.
 */
using System.Numerics;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>What heroes call into a battle: NPCs that fight, and things that only players see.</summary>
public sealed class SummonTests : IDisposable
{
    readonly ShownBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    static Node Hero => VisualManager.GetGameObject(ShownBattle.Player.visualID)!;

    /// <summary>
    /// Inactive nodes are left out, so one that went back to the pool doesn't count as shown.
    /// </summary>
    static Node[] Shown(string name) => [.. GameLoop.Current.TopNodes.Where(node => node.Name == name && node.ActiveInTree)];

    [Fact]
    public void Each_skin_calls_NPCs_that_look_its_own_way()
    {
        ObjectPoolDatabase.Add("Ant_1_Nest", Node.NewTemplate("yellow nest"));
        ObjectPoolDatabase.Add("Ant_2_Nest", Node.NewTemplate("brown nest"));
        // Skin 3 has no template in the pool. Single on both names below shows that its nest takes
        // neither of the other looks.
        var nests = new[] { 1, 2, 3 }.Select(static skin => Rules.Module<ItemManager>().SpawnObject("Nest", new(skin * 100, 0, 0, 90), null, BattleBundles.Hero, skin)).ToArray();
        _battle.Client.Step(0.1f);
        Assert.Equal((new Vector3(100, 0, 0), 90), (Shown("yellow nest").Single().Position, MathF.Round(Shown("yellow nest")[0].Yaw)));
        // Goes from the simulation's id to the client object and by its visual number to the node,
        // which proves that the brown nest belongs to the second spawn.
        Assert.Equal(Shown("brown nest").Single(), VisualManager.GetGameObject(SimClient.Instance!.clientObjFactory.GetClientObjectBySimObjId(nests[1])!.visualID));

        Rules.Engine.DeststroySimObject(nests[1]);
        _battle.Client.Step(0.1f);
        Assert.Equal((1, 0), (Shown("yellow nest").Length, Shown("brown nest").Length));
    }

    /// <summary>A chick that waits in its first second, pecks in the second, bows in the third, and leaves in the fourth.</summary>
    static void AddChick()
    {
        var timeline = new TimelineAsset();
        timeline.Tracks.Add(new SummonPlayableTrack
        {
            Name = "chick",
            outTime = 0,
            Clips =
            {
                new SummonUpdateClip { Duration = 1 },
                new SummonCommandClip { key = "peck", Start = 1, Duration = 1 },
                new SummonCommandClip { key = "bow", Start = 2, Duration = 1 },
                new SummonDestroyClip { Start = 3, Duration = 1 },
            },
        });
        timeline.Tracks.Add(new MovePlayableTrack { Clips = { new AimToTargetClip { sourceRef = "self", targetRef = "target", Duration = 4 } } });
        var chick = Node.NewTemplate("chick");
        var director = chick.Add(new Director { Timeline = timeline });
        // The binding finds the summon track by its name, so "chick" must be the same in both
        // places.
        director.Bindings.Add(new() { Name = "chick", Target = chick.Add(new SummonBehaviour { director = director }) });
        ObjectPoolDatabase.Add("Ant_1_Chick", chick);
    }

    [Fact]
    public void Summons_do_one_thing_after_the_other_and_leave_with_the_skill()
    {
        AddChick();
        Hero.Add<SummonOwner>();
        var enemy = VisualManager.GetGameObject(ShownBattle.Enemies[0].visualID)!;
        var skill = new TimelineAsset();
        // Two clips create the same key, but one chick appears, 200 away as the first clip asks,
        // and it outlives the shorter clip. Likewise "bow" is commanded twice and done once.
        skill.Tracks.Add(new SummonOwnerPlayableTrack
        {
            Clips =
            {
                new CreateSummonClip { key = "Chick", range = 200, Duration = 4 },
                new CreateSummonClip { key = "Chick", Duration = 1 },
                new CommandSummonClip { key = "Chick", command = "peck", targetRef = "victim", Start = 0.2, Duration = 0.1 },
                new CommandSummonClip { key = "Chick", command = "bow", targetRef = "victim", Start = 0.2, Duration = 0.1 },
                new CommandSummonClip { key = "Chick", command = "bow", targetRef = "victim", Start = 0.2, Duration = 0.1 },
            },
        });
        var player = Hero.Get<PlayablePlayComponent>()!;
        // Must be hooked up before Play, as it gives the director the node behind "victim", which
        // the command clips name as their target.
        player.customBindAction += (director, _) => director.Refer("victim", enemy);
        player.Play(skill, 0);
        _battle.Client.Step(0.1f);
        var chick = Shown("chick").Single();
        Assert.Equal(200, Vector3.Distance(chick.Position, Hero.Position), 1f);

        // Each stretch begins a frame or two after the last.
        Assert.Equal("peck bow wait wait leave", string.Join(' ', Enumerable.Range(0, 5).Select(i =>
        {
            _battle.Client.Step(i == 0 ? 0.6f : 1);
            // Every stretch lasts one second, so the whole seconds of the chick's own time name
            // the stretch.
            return (int)chick.Get<Director>()!.Time switch { 0 => "wait", 1 => "peck", 2 => "bow", _ => "leave" };
        })));
        // For unit vectors the length of the cross product is the sine of the angle between them,
        // so 0.01 allows about half a degree. Height is taken out first.
        Assert.Equal(0, Vector3.Cross(chick.Forward, Vector3.Normalize((enemy.Position - chick.Position) with { Y = 0 })).Length(), 0.01f);
        _battle.Client.Step(1);
        Assert.Empty(Shown("chick"));
    }

    [Fact]
    public void A_summon_that_went_home_serves_only_its_next_owner()
    {
        AddChick();
        var first = Hero.Add<SummonOwner>();
        var second = VisualManager.GetGameObject(ShownBattle.Friend.visualID)!.Add<SummonOwner>();
        first.Create("Chick", 100);
        first.Command("Chick", "peck", Hero);
        // Switching the chick off sends it home while its first owner still knows it and a command
        // is open.
        Shown("chick").Single().Active = false;

        second.Create("Chick", 100);
        // The first owner's Destroy must not touch the chick that now serves the second, and its
        // GetTransform falls back to its own node.
        first.Destroy("Chick");
        var data = new SummonTransformEventData("Chick");
        first.GetTransform(data);
        Assert.Equal(first.Node, data.transform);
        second.GetTransform(data);
        Assert.Equal(Shown("chick").Single(), data.transform);
        var summon = second.GetSummon("Chick")!;
        // The command "peck" and its target from the first owner must be gone.
        Assert.Equal((SummonBehaviour.State.Born, null, false), (summon.state, summon.target, summon.hasCommandToExecute));

        second.Node.Active = false;
        // The leaving stretch lasts a second, so the chick is gone after 1.1.
        _battle.Client.Step(1.1f);
        Assert.Empty(Shown("chick"));
    }

    [Fact]
    public void Who_is_sent_flying_stays_at_its_height()
    {
        var (flights, model) = (FlyManager.current!, new Node("kite"));
        flights.AddComponent(7, new(0, 50, 0));
        flights.SetComponentTransform(7, model);
        flights.FlyTo(7, new(100, 0, 0), 1);
        _battle.Client.Step(0.5f);
        // Rounding to steps of 5 allows for a frame more or less: 48 and 52 both give 50. The
        // height must be exactly 50, although the goal has 0.
        Assert.Equal((50, 50), (MathF.Round(model.Position.X / 5) * 5, model.Position.Y));
        _battle.Client.Step(0.6f);
        Assert.Equal(new(100, 50, 0), model.Position);
        // Unlike FlyTo, StopFly takes the height of the given point too.
        flights.StopFly(7, new(90, 0, 0));
        Assert.Equal(new(90, 0, 0), model.Position);
    }
}
