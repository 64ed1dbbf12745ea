using System.Numerics;
using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>How players see the others of a battle.</summary>
public sealed class ModelTests : IDisposable
{
    readonly ShownBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    static TransformManager View => TransformManager.current!;

    [Fact]
    public void Players_stand_where_the_simulation_has_them_and_the_camera_follows_the_own_one()
    {
        _battle.Play(60);
        _battle.Client.Step(3);     // Nothing new comes: all ways are gone to their ends.

        foreach (var player in SimClientManager.Instance!.clientPlayerList)
        {
            var model = VisualManager.GetGameObject(player.visualID)!;
            var (place, way) = (UtilFunc.ToVector3(player.position), player.motionInfo);
            Assert.Equal(way.moveType == MoveType.stop ? place : UtilFunc.ToVector3(way.targetPosition), model.Position);
            Assert.Equal(model.Get<PlayerRoleVisual>()!.visualTransform, Assert.Single(model.Find("Visual")!.Children).Parent);
        }
        var camera = GameLoop.Current.TopNodes.Select(static top => top.GetBelow<VirtualCamera>()).First(static found => found is not null)!;
        Assert.Equal(VisualManager.GetGameObject(ShownBattle.Player.visualID), camera.Follow);
    }

    [Theory]
    [InlineData(false, 299, 598, 149.5f, 299)]  // glides there at its speed
    [InlineData(false, 50, 0, 50, 50)]          // in a tenth of a second when it has none
    [InlineData(false, 300, 600, 300, 300)]     // so far away it is put there
    [InlineData(true, 200, 600, 0, 0)]          // the own player stays where it went
    [InlineData(true, 300, 600, 300, 300)]
    public void Who_stops_ends_where_the_simulation_says(bool own, float gap, float speed, float soon, float end)
    {
        var id = (own ? ShownBattle.Player : ShownBattle.Enemies[0]).visualID;
        _battle.Client.Step(3);
        var from = View.QueryPosition(id, default);

        View.StopMove(id, from + new Vector3(gap, 0, 0), speed, immediately: false);
        _battle.Client.Step(0.24f);
        // The step in which this was said does not count yet.
        Assert.InRange(VisualManager.GetGameObject(id)!.Position.X - from.X, soon - 15, soon + 1);
        _battle.Client.Step(1);
        Assert.Equal(end, VisualManager.GetGameObject(id)!.Position.X - from.X, 0.1f);
    }

    /// <summary>The simulation strikes where it looks, however the model came there.</summary>
    [Theory]
    [InlineData(false)]     // ran past its stop, and glides back
    [InlineData(true)]      // was pushed away from its enemy
    public void Who_stands_looks_where_it_strikes(bool isPushed)
    {
        var enemy = ShownBattle.Enemies[0];
        _battle.Client.Step(3);
        var model = VisualManager.GetGameObject(enemy.visualID)!;
        var from = model.Position;
        View.StopRotate(enemy.visualID, 90);

        if (isPushed)
        {
            enemy.motionInfo.moveType = MoveType.rushTarget;
            View.MoveTo(enemy.visualID, from - new Vector3(200, 0, 0), 0.4f);
        }
        else
        {
            View.StopMove(enemy.visualID, from - new Vector3(200, 0, 0), 500, immediately: false);
        }
        _battle.Client.Step(0.2f);
        Assert.InRange(from.X - model.Position.X, 50, 150);
        Assert.Equal(90, model.Yaw, 0.1f);
        enemy.motionInfo.moveType = MoveType.stop;

        // On its way it looks where it goes, but for the moment of a strike.
        View.MoveTo(enemy.visualID, model.Position + new Vector3(0, 0, 200), 1);
        _battle.Client.Step(0.2f);
        Assert.Equal(0, model.Yaw, 0.1f);
        View.ShowStrike(enemy.visualID, 0.3f);
        _battle.Client.Step(0.2f);
        Assert.Equal(90, model.Yaw, 0.1f);
        _battle.Client.Step(0.2f);
        Assert.Equal(0, model.Yaw, 0.1f);
        _battle.Client.Step(1);
        Assert.Equal(90, model.Yaw, 0.1f);
    }

    [Theory]
    [InlineData(true, 50, 10, 45)]          // nobody sees the own player jump
    [InlineData(true, 300, 300, 300)]       // but over a distance it is plain anyway
    [InlineData(false, 50, 50, 50)]
    public void What_the_simulation_insists_on_counts_at_once(bool own, float gap, float leastShown, float mostShown)
    {
        var id = (own ? ShownBattle.Player : ShownBattle.Enemies[0]).visualID;
        _battle.Client.Step(3);
        var from = View.QueryPosition(id, default);
        View.StopMove(id, from + new Vector3(gap, 0, 0), 600, immediately: true);
        _battle.Client.Step();
        Assert.Equal(gap, View.QueryPosition(id, default).X - from.X, 0.1f);
        Assert.InRange(VisualManager.GetGameObject(id)!.Position.X - from.X, leastShown - 0.1f, mostShown + 0.1f);
        _battle.Client.Step(0.5f);
        Assert.Equal(gap, VisualManager.GetGameObject(id)!.Position.X - from.X, 0.1f);
    }

    /// <summary>The model was still on its way to the first place, and was shown as far behind the second.</summary>
    [Fact]
    public void Who_blinks_there_and_back_is_shown_there_and_back()
    {
        var id = ShownBattle.Player.visualID;
        _battle.Client.Step(3);
        var from = View.QueryPosition(id, default);
        foreach (var x in (ReadOnlySpan<int>)[250, -100]) View.StopMove(id, from + new Vector3(x, 0, 0), 600, immediately: true);
        _battle.Client.Step();
        Assert.Equal(-100, VisualManager.GetGameObject(id)!.Position.X - from.X, 0.1f);
    }

    [Fact]
    public void Who_is_more_than_a_second_behind_is_put_where_the_simulation_is()
    {
        _battle.Client.Step(3);
        var enemy = ShownBattle.Enemies[0];
        var model = VisualManager.GetGameObject(enemy.visualID)!;
        foreach (var (behind, expected) in new[] { (590, 0), (700, 700) })
        {
            View.SetPosition(enemy.visualID, Vector3.Zero);
            enemy.MoveTarget(new(behind, 0, 0), new(behind + 600, 0, 0), 600);
            SimClientManager.Instance!.OnSimClientObjBeginMove(enemy);
            _battle.Client.Step();
            Assert.InRange(model.Position.X, expected, expected + 30);
            _battle.Client.Step(1.1f);
            Assert.Equal(behind + 600, model.Position.X);
        }
    }

    [Fact]
    public void Turns_go_the_short_way_and_jumps_end_on_their_target()
    {
        var id = ShownBattle.Enemies[0].visualID;
        _battle.Client.Step(3);
        View.RotateTo(id, 350, 10, 40);
        _battle.Client.Step(0.26f);
        Assert.Equal(0, VisualManager.GetGameObject(id)!.Yaw, 1f);
        _battle.Client.Step(0.5f);
        Assert.Equal(10, View.QueryAngle(id, -1));

        var from = View.QueryPosition(id, default);
        View.JumpMoveTo(id, from + new Vector3(200, 0, 0), 1);
        _battle.Client.Step(0.5f);
        Assert.Equal(0, Vector3.Distance(from + new Vector3(100, 500, 0), View.QueryPosition(id, default)), 0.1f);
        _battle.Client.Step(0.54f);
        Assert.Equal((from + new Vector3(200, 0, 0), 90), (View.QueryPosition(id, default), View.QueryAngle(id, -1)));

        // To the simulation it has landed already, and may walk on from there.
        View.JumpMoveTo(id, from + new Vector3(600, 0, 0), 0.5f);
        View.MoveTo(id, from + new Vector3(700, 0, 0), 1);
        _battle.Client.Step(0.6f);
        Assert.InRange(View.QueryPosition(id, default).X - from.X, 600, 620);
    }

    /// <summary>Automatic aim went by the place where somebody had leapt off, until he walked.</summary>
    [Fact]
    public void Who_leaps_is_aimed_at_where_he_lands()
    {
        var enemy = ShownBattle.Enemies[0];
        _battle.Client.Step(3);
        var landing = enemy.position + new Point3(0, 0, 300);
        Rules.Engine.SendView(SimCustomID.jumpMove, enemy.simObjId, landing, 1250, 300);
        _battle.Client.Step(0.1f);
        Assert.Equal((landing, 0), (enemy.position, enemy.angle));
        Assert.InRange(VisualManager.GetGameObject(enemy.visualID)!.Position.Y, 100, 600);
    }

    /// <summary>Everybody vanished as soon as a battle was over, or ran on.</summary>
    [Fact]
    public void The_last_picture_stands_until_another_battle_begins()
    {
        _battle.Client.AddWindow<BattleEndWindow>("""<Node><Rect /><Button id="closeButton" /><BattleEndWindow /></Node>""");
        var ids = SimClientManager.Instance!.clientPlayerList.Select(static player => player.visualID).ToArray();
        _battle.Room.PlayToEnd();
        var places = ids.Select(static id => VisualManager.GetGameObject(id)!.Position).ToArray();

        _battle.Room.Set(RoomAttr.battleState, (byte)BattleState.waitStop);
        _battle.Client.Step(4);
        Assert.Null(SimClient.Instance);
        Assert.Equal(ids.Length, ShownModels.Length);
        Assert.Equal(places, ids.Select(static id => VisualManager.GetGameObject(id)!.Position));

        _battle.Room.BeginAgain();
        Assert.Equal(SimClientManager.Instance!.clientPlayerList.Select(static player => VisualManager.GetGameObject(player.visualID)!.Id).Order(), ShownModels.Select(static model => model.Id).Order());
    }

    [Fact]
    public void Who_leaves_a_battle_finds_the_next_one_empty()
    {
        _battle.Room.Close();
        _battle.Client.StepUntil(static () => SceneLoadManager.IsDone);
        Assert.Equal((-1, 0, null), (VisualManager.localPlayerID, ShownModels.Length, VisualManager.GetGameObject(0)));
    }

    static Node[] ShownModels => [.. GameLoop.Current.TopNodes.Where(static node => node.ActiveInTree && node.Get<PlayerRoleVisual>())];

    [Fact]
    public void The_own_player_goes_before_the_simulation_says_where()
    {
        var player = ShownBattle.Player;
        var from = View.QueryPosition(player.visualID, default);
        SimMoveSender.SimulateMove(player, 90);
        View.SetLocalPlayerMoveAngle(90);
        player.SetAttr(Attr.speed, 300);

        _battle.Client.Step(0.2f);
        Assert.Equal((from.X + 60, 90), (MathF.Round(View.QueryPosition(player.visualID, default).X), VisualManager.GetGameObject(player.visualID)!.Yaw));

        player.SetAttr(Attr.cantMove, 1);
        _battle.Client.Step(0.2f);
        Assert.Equal(from.X + 60, View.QueryPosition(player.visualID, default).X, 0.5f);
    }

    /// <summary>Whoever touches him from behind pushes him. That he lets go of the key, or that his line is slow, changes nothing.</summary>
    [Theory]
    [InlineData(300)]
    [InlineData(240)]   // it ends earlier than it was announced
    public void The_own_player_is_shown_where_a_push_brings_him(int end)
    {
        var (player, enemy) = (ShownBattle.Player, ShownBattle.Enemies[0]);
        _battle.Client.Step(3);
        foreach (var other in SimClientManager.Instance!.clientPlayerList) View.SetPosition(other.visualID, new(0, 0, 1000));
        View.SetPosition(player.visualID, Vector3.Zero);
        View.SetPosition(enemy.visualID, new(-90, 0, 0));
        player.RushTarget(default, new(300, 0, 0), 600, -1);

        View.MoveTo(player.visualID, new(300, 0, 0), 0.5f);
        SimMoveSender.SimulateStop(player);
        _battle.Client.Step(0.3f);
        Assert.InRange(View.QueryPosition(player.visualID, default).X, 120, 200);
        _battle.Client.Step(0.3f);
        View.StopMove(player.visualID, new(end, 0, 0), 600, immediately: false);
        _battle.Client.Step(0.5f);
        Assert.Equal(end, VisualManager.GetGameObject(player.visualID)!.Position.X);
    }

    /// <summary>Both are 50 wide.</summary>
    [Theory]
    [InlineData(0, 300, 0.45f, 190, 225)]
    [InlineData(100, 60, 0.12f, 100, 100)]     // only on the screen it has passed him already
    public void The_own_rush_ends_on_the_screen_where_it_meets_an_enemy(int shownAt, int enemyAt, float seconds, int least, int most)
    {
        var (player, enemy) = (ShownBattle.Player, ShownBattle.Enemies[0]);
        _battle.Client.Step(3);
        foreach (var other in SimClientManager.Instance!.clientPlayerList) View.SetPosition(other.visualID, new(0, 0, 1000));
        View.SetPosition(player.visualID, new(shownAt, 0, 0));
        View.SetPosition(enemy.visualID, new(enemyAt, 0, 0));
        player.RushTarget(default, new(600, 0, 0), 600, -1);

        View.MoveTo(player.visualID, new(600, 0, 0), 1);
        _battle.Client.Step(seconds);
        Assert.InRange(View.QueryPosition(player.visualID, default).X, least, most);

        // By now the simulation would have told of the end: the enemy is not there any more.
        _battle.Client.Step(1.2f);
        Assert.Equal(600, View.QueryPosition(player.visualID, default).X);
    }

    [Theory]
    [InlineData(99, false)]
    [InlineData(101, true)]
    public void Whoever_touches_an_enemy_on_the_screen_is_not_free(int distance, bool isFree)
    {
        var (player, enemy) = (ShownBattle.Player, ShownBattle.Enemies[0]);
        _battle.Client.Step(3);
        foreach (var other in SimClientManager.Instance!.clientPlayerList) View.SetPosition(other.visualID, new(0, 0, 1000));
        View.SetPosition(enemy.visualID, Vector3.Zero);
        var shape = player.collide.Clone();
        shape.position = new(distance, 0, 0);
        Assert.Equal(isFree, CollideManager.CheckAllCollideObject(shape));
        SimCollideFactory.release(shape);
    }

    /// <summary>Ice of radius 60 lies at 300. Neither does the hero go on behind it.</summary>
    [Fact]
    public void The_own_rush_ends_on_the_screen_at_what_bars_the_way()
    {
        var player = ShownBattle.Player;
        _battle.Client.Step(3);
        foreach (var other in SimClientManager.Instance!.clientPlayerList) View.SetPosition(other.visualID, new(0, 0, 1000));
        View.SetPosition(player.visualID, Vector3.Zero);
        var ice = SimClient.Instance!.clientObjFactory.CreateClientObject(new(99999, 1), SimObjectType.item, LogicType.obstacleItem)!;
        ice.collide = SimCollideFactory.get(SimCollideType.capsule);
        (ice.collide.radius, ice.collide.position) = (60, new(300, 0, 0));
        player.RushTarget(default, new(900, 0, 0), 900, -1);

        View.MoveTo(player.visualID, new(900, 0, 0), 1);
        _battle.Client.Step(1.1f);
        Assert.InRange(View.QueryPosition(player.visualID, default).X, 160, 190);
    }

    [Fact]
    public void Timelines_switch_parts_of_the_body_that_a_hero_wears()
    {
        var model = VisualManager.GetGameObject(ShownBattle.Player.visualID)!;
        var body = model.Get<PlayerRoleVisual>()!.visualTransform.Children[0];
        var hat = new Node("hat", body);
        hat.Add<Part>();
        body.Add<PartList>();
        var timeline = new TimelineAsset { Name = "Bow" };
        timeline.Tracks.Add(new ActivePlayableTrack { Clips = { new DeactivePlayableAsset { partName = "hat", Duration = 1 } } });

        model.Get<PlayablePlayComponent>()!.Play(timeline, 0);
        _battle.Client.Step(0.1f);
        Assert.False(hat.Active);
    }

    /// <summary>Who died as a cupcake stood up as himself, and fell again.</summary>
    [Fact]
    public void The_dead_stay_down_when_their_body_changes()
    {
        _battle.Client.AddBundle("states", ("hero", nameof(AnimatorController), """
            <Animator><bool name="Dead" /><layer name="body"><to state="die" when="Dead" /><state name="idle" /><state name="die" /></layer></Animator>
            """));
        var load = AssetBundleManager.LoadAssetAsync("states", "hero", typeof(AnimatorController));
        _battle.Client.StepUntil(() => load.IsDone);
        foreach (var shape in new[] { "cupcake", "bear" })
        {
            var body = Node.NewTemplate(shape);
            body.Add(new Animator { Controller = load.GetAsset<AnimatorController>() });
            ObjectPoolDatabase.Add("Ant_1_" + shape, body);
        }
        var enemy = ShownBattle.Enemies[0];
        var visual = VisualManager.GetGameObject(enemy.visualID)!.Get<PlayerRoleVisual>()!;
        enemy.SetAttr(Attr.replaceModel, "cupcake");
        _battle.Client.Step(0.1f);
        enemy.SetAttr(Attr.alive, false);
        visual.animator!.SetBool("Dead", true);
        _battle.Client.Step(2);

        enemy.SetAttr(Attr.replaceModel, "bear");
        _battle.Client.Step(0.1f);
        Assert.Equal("bear", visual.animator.Node.Name);
        Assert.Equal(("die", true), (visual.animator.StateOf(0).Name, visual.animator.StateOf(0).NormalizedTime > 1));
    }

    [Fact]
    public void Models_hear_of_death_also_when_they_come_later()
    {
        var enemy = ShownBattle.Enemies[0];
        ShownBattle.Heard(enemy);
        enemy.SetAttr(Attr.alive, false);
        Assert.Equal(("die", false), (ShownBattle.Heard(enemy), AliveManager.current!.QueryAlive(enemy.visualID)));

        // Nobody looks there any more.
        VisualManager.ChangeViewID(-1);
        _battle.Client.Step(2.9f);
        Assert.NotNull(VisualManager.GetGameObject(enemy.visualID));
        _battle.Client.Step(0.3f);
        Assert.Null(VisualManager.GetGameObject(enemy.visualID));
        VisualManager.ChangeViewID(ShownBattle.Player.visualID);
        _battle.Client.Step();
        Assert.Contains("die", ShownBattle.Heard(enemy));

        enemy.SetAttr(Attr.alive, true);
        Assert.Contains("relive", ShownBattle.Heard(enemy));
        enemy.SetAttr(Attr.scaleMul, 50);
        enemy.SetAttr(Attr.scaleMul, -150);
        Assert.Equal("x1.5 x1.0", ShownBattle.Heard(enemy));
    }

    [Fact]
    public void Grass_hides_enemies_until_a_friend_stands_in_it()
    {
        var (enemy, friend) = (ShownBattle.Enemies[0], ShownBattle.Friend);
        foreach (var player in SimClientManager.Instance!.clientPlayerList) player.SetAttr(Attr.grassId, -1);
        ShownBattle.Heard(enemy);

        enemy.SetAttr(Attr.grassId, 3);
        Assert.Equal("hide", ShownBattle.Heard(enemy));
        friend.SetAttr(Attr.grassId, 3);
        ShownBattle.Player.SetAttr(Attr.grassId, 3);
        Assert.Equal("show transparent", ShownBattle.Heard(enemy));
        friend.SetAttr(Attr.grassId, -1);
        Assert.Equal("", ShownBattle.Heard(enemy));
        ShownBattle.Player.SetAttr(Attr.grassId, -1);
        Assert.Equal("hide", ShownBattle.Heard(enemy));
        enemy.SetAttr(Attr.cantInvisible, 1);
        Assert.Equal("show transparent", ShownBattle.Heard(enemy));

        // A new model looks as the old one did.
        enemy.SetAttr(Attr.cantInvisible, 0);
        VisualManager.ChangeViewID(-1);
        _battle.Client.Step(3.2f);
        VisualManager.ChangeViewID(ShownBattle.Player.visualID);
        _battle.Client.Step();
        Assert.False(VisualManager.QueryObjectVisible(VisualManager.GetGameObject(enemy.visualID)));
        enemy.SetAttr(Attr.grassId, -1);
        Assert.EndsWith("show normal", ShownBattle.Heard(enemy));
    }

    [Fact]
    public void Friends_count_whom_they_see_as_long_as_they_live()
    {
        var enemy = ShownBattle.Enemies[0];
        var id = enemy.visualID;
        var sight = ProximityCheckManager.current!;
        sight.roleViewRange = 100000;
        foreach (var player in SimClientManager.Instance!.clientPlayerList) sight.GetItem(player.visualID)!.component!.RefreshViewRange();
        _battle.Client.Step();
        Assert.Equal((2, 1), (sight.QueryProximityCount(id), sight.QueryProximityCount(ShownBattle.Player.visualID)));
        ShownBattle.Friend.SetAttr(Attr.alive, false);
        Assert.Equal(1, sight.QueryProximityCount(id));
        ShownBattle.Friend.SetAttr(Attr.alive, true);
        Assert.Equal(2, sight.QueryProximityCount(id));
    }

    /// <summary>The results never came, for they are shown last.</summary>
    [Fact]
    public void What_fails_at_the_end_of_a_battle_keeps_nobody_else_from_hearing_of_it()
    {
        var heard = false;
        SimClientManager.Instance!.onStop += static () => throw new InvalidOperationException("broken");
        SimClientManager.Instance.onStop += () => heard = true;
        SimClientManager.Instance.ManualStop();
        Assert.True(heard);
        Assert.Contains("broken", _battle.Client.TakeErrors());
    }

    /// <summary>Who died in one patch and came back in another left the first one open for the rest of the battle.</summary>
    [Fact]
    public void Grass_is_seen_into_only_while_a_living_friend_stands_in_it()
    {
        var (enemy, friend, player) = (ShownBattle.Enemies[0], ShownBattle.Friend, ShownBattle.Player);
        foreach (var other in SimClientManager.Instance!.clientPlayerList) other.SetAttr(Attr.grassId, -1);
        enemy.SetAttr(Attr.grassId, 3);

        Assert.True(IsSeenAfter(() => friend.SetAttr(Attr.grassId, 3)));
        Assert.False(IsSeenAfter(() => friend.SetAttr(Attr.alive, false)));
        Assert.False(IsSeenAfter(() =>
        {
            friend.SetAttr(Attr.grassId, 5);
            friend.SetAttr(Attr.alive, true);
        }));
        Assert.True(IsSeenAfter(() => enemy.SetAttr(Attr.grassId, 5)));
        Assert.False(IsSeenAfter(() => enemy.SetAttr(Attr.grassId, 3)));

        // Who watches where he fell sees on.
        player.SetAttr(Attr.grassId, 3);
        Assert.True(IsSeenAfter(() => player.SetAttr(Attr.alive, false)));
        Assert.False(IsSeenAfter(() => player.SetAttr(Attr.grassId, 5)));

        player.SetAttr(Attr.grassId, 3);
        _battle.CatchUp();
        Assert.True(VisualManager.QueryObjectVisible(enemy.visualID));
        Assert.False(IsSeenAfter(() => player.SetAttr(Attr.grassId, 5)));

        friend.SetAttr(Attr.alive, true);
        Assert.True(IsSeenAfter(() => friend.SetAttr(Attr.grassId, 3)));
        Assert.False(IsSeenAfter(() => Leave(friend)));

        bool IsSeenAfter(Action change)
        {
            change();
            return VisualManager.QueryObjectVisible(enemy.visualID);
        }

        static void Leave(ClientObject player)
        {
            var message = new StoreArchive(8);
            message.WriteObject(player.simObjId);
            SimClient.Instance!.Input(SimMessageType.removeObject, message.GetData(), 0, message.GetLength());
            SimClient.Instance.Update();
        }
    }

    [Fact]
    public void Who_missed_the_start_sees_as_far_as_the_others()
    {
        ProximityCheckManager.current!.roleViewRange = 0;
        _battle.CatchUp();
        Assert.Equal(500, ProximityCheckManager.current.roleViewRange);
    }

    [Theory]
    [InlineData(-10, 0)]
    [InlineData(240, 0)]        // over water: as high as the shore
    [InlineData(400, 77)]       // too far from any ground
    public void Height_is_that_of_the_nearest_ground(int beyondShore, float height)
    {
        var shore = 0;
        while (NetBattleManager.Instance.simSceneInfo!.IsLocationValid(shore, 0, 0, out _)) shore++;
        Assert.Equal(height, UtilFunc.GetAvaliableY(new(shore + beyondShore, 77, 0)));
    }
}
