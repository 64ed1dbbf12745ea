/*
 * Checks the static VisualManager, which links visual numbers, battle objects and model nodes, and
 * the camp rules of SimRelationManager. Add makes a bare object and registers it under its number,
 * without a battle running. The tests then give it a model, make it the local player or a viewer,
 * and ask the registry from both sides.
 */
using System.Numerics;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>What the view asks about the battle's objects.</summary>
public sealed class RegistryTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>Someone of a camp, with a number in the view. He stands at the given distance from the origin.</summary>
    static ClientObject Add(int id, int camp, int x = 0)
    {
        var attributes = new ObjectAttrContainer();
        attributes.Add(Attr.camp, camp, false, false);
        var obj = ClientObject.Create(new(1, 1), new(1, 1), SimObjectType.player, LogicType.player, attributes, new());
        obj.collide = new SimPointCollide { position = new(x, 0, 0) };
        // The number must be set before AddClientObject, which is handed nothing but the object
        // itself.
        obj.SetVisualID(id);
        VisualManager.AddClientObject(obj);
        return obj;
    }

    /// <summary>
    /// A null camp makes the source its own target. Camp -1 is hostile even to another -1.
    /// </summary>
    [Theory]
    [InlineData(1, 1, "SelfAndFriend OnlyFriend All")]
    [InlineData(1, 2, "Enemy All SelfAndEnemy")]
    [InlineData(-1, -1, "Enemy All SelfAndEnemy")]      // nobody's friend
    [InlineData(1, null, "Self SelfAndFriend All SelfAndEnemy")]
    public void Camps_say_who_is_a_friend(int camp, int? other, string relations)
    {
        var source = Add(1, camp);
        var target = other is { } otherCamp ? Add(2, otherCamp) : source;
        // Tries every relation and joins those that hold in the order of their enum values, so the
        // expected strings also say which don't hold: for camps 1 and 1, Self and Enemy are
        // missing.
        Assert.Equal(relations, string.Join(' ', Enum.GetValues<RelationType>().Order().Where(relation => SimRelationManager.Check(source, target, relation))));
    }

    [Fact]
    public void Models_are_found_by_their_objects_and_the_other_way_round()
    {
        var player = Add(7, camp: 0);
        var (model, seen) = (new Node("Model"), new List<Node?>());
        // Asks the registry instead of noting its argument. The result [null, model] shows that
        // the event comes before the change: the old model is still found while the new one is
        // being set.
        void See(int id, Node? set) => seen.Add(VisualManager.GetGameObject(id));
        VisualManager.SetLocalPlayer(7, new(1, 2, 3));
        VisualManager.onSetPlayerGameObject += See;

        VisualManager.SetPlayerGameObject(7, model);
        Assert.Equal((model, player, model), (VisualManager.GetGameObject(7), VisualManager.GetClientObject(model), VisualManager.LocalPlayerGameObject));
        VisualManager.SetLogicVisible(7, false);
        // The answers for unknowns differ: a number without an object counts as visible, a node
        // without one does not.
        Assert.Equal((false, true, false), (VisualManager.QueryObjectVisible(model), VisualManager.QueryObjectVisible(8), VisualManager.QueryObjectVisible(new Node())));

        VisualManager.SetPlayerGameObject(7, null);
        // The event is static, so the handler would otherwise outlive this test.
        VisualManager.onSetPlayerGameObject -= See;
        Assert.Equal([null, model], seen);
        // Taking the model away clears the way from number to node, but the way from node to
        // number stays until Clear, after which it gives -1.
        Assert.Equal((null, 7), (VisualManager.GetGameObject(7), VisualManager.GetVisualID(model.Id)));

        VisualManager.Clear();
        Assert.Equal((-1, null), (VisualManager.GetVisualID(model.Id), VisualManager.GetClientObject(7)));
    }

    [Fact]
    public void The_battle_is_seen_from_where_the_viewers_are()
    {
        Add(1, camp: 0, x: 0);
        Add(2, camp: 0, x: 5000);
        // Without a local player or viewer, nothing is in view.
        Assert.False(VisualManager.CheckInView(Vector3.Zero, 0));
        VisualManager.SetLocalPlayer(1, default);
        Assert.Equal((true, false), (VisualManager.CheckInView(1, 0), VisualManager.CheckInView(2, 0)));
        VisualManager.AddViewer(2);
        Assert.True(VisualManager.CheckInView(new Vector3(5000, 0, 1700), size: 200));
        VisualManager.ChangeViewID(2);
        // The view has moved to object 2 at x 5000, so the origin is out of view, yet the local
        // player, who stands there, still counts as in view.
        Assert.Equal((false, true), (VisualManager.CheckInView(Vector3.Zero, 0), VisualManager.CheckInView(1, 0)));
    }
}
