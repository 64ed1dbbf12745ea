/*
 * Checks footprints and small scenery in a shown battle of two against two. The first test calls
 * an enemy's PlayFootprint directly and counts what remains in the footprint controller. The
 * second builds a grid of plants around the player, lets SceneDetailManager create them, and moves
 * an enemy past them with TransformManager. Both depend on what the local player may see.
 */
using System.Numerics;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>What heroes meet and leave on the ground.</summary>
public sealed class SceneryTests : IDisposable
{
    readonly ShownBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    static FootprintManager AddFootprints(int most) => new Node().Add(new FootprintManager
    {
        database = new()
        {
            items =
            [
                new()
                {
                    key = "step", lifeTime = 1, maxCount = most, material = Material.Prop,
                    mesh = Recipe.Read("sole", "color c #FFFFFF\njoint a\n  ball c r=30").Build("sole"),
                },
            ],
        },
    });

    [Fact]
    public void Footprints_stay_for_a_while_and_tell_nothing_of_who_hides_or_is_dead()
    {
        var steps = AddFootprints(most: 3).GetController("step")!;
        var (player, enemy) = (ShownBattle.Player, ShownBattle.Enemies[0]);
        var visual = VisualManager.GetGameObject(enemy.visualID)!.Get<PlayerRoleVisual>()!;
        void Walk() => visual.PlayFootprint(visual.GetGameObject(), "step");

        // Each row is the enemy's grass, the viewer's grass and the count afterwards. In grass 5
        // the enemy leaves prints for a viewer in 5, but not for one at -1 or 4. At -1 he leaves
        // them for any viewer here. The last row would make four, but maxCount keeps it at 3.
        foreach (var (grass, own, left) in new[] { (-1, -1, 1), (5, -1, 1), (5, 4, 1), (5, 5, 2), (-1, 5, 3), (-1, -1, 3) })
        {
            enemy.SetAttr(Attr.grassId, grass);
            player.SetAttr(Attr.grassId, own);
            Walk();
            Assert.Equal(left, steps.count);
        }

        // Two seconds outlast the lifeTime of 1, so the dead and the revived walk are counted from
        // zero.
        _battle.Client.Step(2);
        Assert.Equal(0, steps.count);
        visual.Die();
        Walk();
        Assert.Equal(0, steps.count);
        visual.Relive();
        Walk();
        Assert.Equal(1, steps.count);
    }

    [Fact]
    public void Small_things_come_near_the_viewer_and_tremble_when_somebody_who_can_be_seen_walks_by()
    {
        var plant = Node.NewTemplate("plant");
        plant.Add<InteractUser>();
        var player = VisualManager.GetGameObject(ShownBattle.Player.visualID)!;
        var enemy = ShownBattle.Enemies[0];
        var here = player.Position;
        var data = new SceneDetailData { visualCounts = [new() { key = "plant", prefab = plant }], thresholdDist = 10 };
        var cell = data.GetGridIndexFromPos(here);
        // The first cell holds two plants at the same spot, of which just the first has a radius
        // and can be touched. The second cell is four away and its plant must not appear, which
        // gives the count of 2 below.
        data.grids =
        [
            new() { index = cell, canInteract = true, details = [new() { key = "plant", pos = here, radius = 50 }, new() { key = "plant", pos = here }] },
            new() { index = new(cell.x + 4, cell.y), details = [new() { key = "plant", pos = here }] },
        ];
        new Node().Add(new SceneDetailManager { data = data });
        // As if its model came only now; the others were there before and are not heard of.
        VisualManager.SetPlayerGameObject(enemy.visualID, VisualManager.GetGameObject(enemy.visualID));
        _battle.Client.Step(0.5f);

        // The children come in the order of the details, so the first answer of Touched belongs to
        // the plant with the radius.
        var plants = GameLoop.Current.TopNodes.First(static node => node.Name == "SceneDetail Root").Children;
        Assert.Equal(2, plants.Count);
        Assert.Equal([false, false], Touched());

        // The same visit is made hidden and then visible, so visibility alone accounts for the
        // different result.
        VisualManager.SetLogicVisible(enemy.visualID, false);
        Visit(enemy);
        Assert.Equal([false, false], Touched());
        VisualManager.SetLogicVisible(enemy.visualID, true);
        Visit(enemy);
        Assert.Equal([true, false], Touched());

        bool[] Touched() => [.. plants.Select(static node => node.Get<InteractUser>()!.CheckIfInteract())];

        void Visit(ClientObject visitor)
        {
            // Clears what the last visit left, so that Touched speaks of this one alone.
            foreach (var node in plants) node.Get<InteractUser>()!.ResetInteract();
            TransformManager.current!.StopMove(visitor.visualID, here + new Vector3(150, 0, 0), 0, immediately: true);
            _battle.Client.Step(0.3f);
            // They hear of it when the viewer moves on.
            TransformManager.current.StopMove(ShownBattle.Player.visualID, player.Position + new Vector3(320, 0, 0), 0, immediately: true);
            _battle.Client.Step(0.3f);
            // Takes the visitor away again, so that the next visit begins with an approach.
            TransformManager.current.StopMove(visitor.visualID, here + new Vector3(-600, 0, 0), 0, immediately: true);
            _battle.Client.Step(0.3f);
        }
    }
}
