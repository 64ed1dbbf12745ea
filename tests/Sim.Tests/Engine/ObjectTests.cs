/*
 * Checks the life of simulated objects: how IDs are given out, what a pooled object forgets, and
 * when creation is refused. One test stands apart and checks the arithmetic of turning. xUnit
 * builds a new instance for each case, so each starts with a fresh TestEngine and the first object
 * gets slot 0 and serial 1. Destruction takes effect in two steps, at once and with the next
 * frame, which is why tests call Run(1) between their checks.
 */
namespace Skarn.Sim.Tests;

public sealed class ObjectTests : IDisposable
{
    readonly TestEngine _battle = new();

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void Slots_are_used_again_from_the_next_frame_on_serials_never()
    {
        var first = _battle.Add("bullet");
        var second = _battle.Add("bullet");
        Assert.Equal([new(0, 1), new(1, 2)], [first, second]);

        Engine.DeststroySimObject(first);
        Assert.False(Engine.ExistsSimObject(first));
        Assert.Equal(SimObjectType.helper, Engine.GetSimObjectType(first));
        // The lookup by logic type still lists the destroyed object until a frame has passed, so
        // its callers must check that an object exists.
        Assert.Equal([first, second], Engine.GetObjectsByLogicType("bullet"));
        // Slot 0 is not free yet, so the third bullet gets slot 2.
        Assert.Equal(new(2, 3), _battle.Add("bullet"));

        _battle.Run(1);
        Assert.Equal(new(0, 4), _battle.Add("bullet"));
        // The new bullet sits in the same slot, but serial 4 differs from 1, so the old ID does
        // not come alive again.
        Assert.False(Engine.ExistsSimObject(first));
    }

    [Fact]
    public void Object_comes_back_from_the_pool_as_new()
    {
        var bullet = _battle.Add("bullet", 500);
        Engine.SetAttr(bullet, "hp", 7);
        Engine.SetRecordFlag(bullet, "flags", 3);
        Engine.FlyTarget(bullet, new(500, 0, 0), new(900, 0, 0), 100);
        Engine.AddCommandCallback(bullet, SimCommandID.born, _ => throw new InvalidOperationException("The handler of another life"));
        Engine.DeststroySimObject(bullet);
        _battle.Run(1);

        bullet = _battle.Add("bullet");
        // A flight left over from the former life would move the bullet away from the origin in
        // this frame.
        _battle.Run(1);

        Assert.Equal(100, (int)Engine.QueryAttr(bullet, "hp"));
        Assert.Equal(0, Engine.GetRecordRows(bullet, "flags"));
        Assert.Equal(Point3.Zero, Engine.GetPosition(bullet));
        Assert.True(Engine.CommandToObject(SimCommand.born.Create(bullet)));
        Assert.Empty(_battle.TakeErrors());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Creator_may_refuse_or_destroy_the_new_object(bool destroys)
    {
        var created = new List<ObjectID>();
        Engine.RegEventCallback("player", SimEventType.onCreate, (object? _, SimObjectEventArgs args) => created.Add(args.objId));
        // Drops what the start of the engine sent, so that the list speaks of this creation alone.
        _battle.Messages.Clear();

        var refused = ObjectID.Null;
        var player = Engine.CreateMainPlayer(0, 0, 0, 0, SimCollideFactory.get(SimCollideType.point), id =>
        {
            refused = id;
            return destroys && Engine.DeststroySimObject(id);
        });

        Assert.Equal(ObjectID.Null, player);
        // The refused ID stays in mainPlayer although the call returned Null.
        Assert.Equal(refused, Engine.mainPlayer);
        Assert.False(Engine.ExistsSimObject(refused));
        Assert.Empty(created);
        Assert.Empty(_battle.Messages);
    }

    [Fact]
    public void Prototype_with_floating_point_state_is_refused()
    {
        var attributes = new ObjectAttrContainer();
        attributes.Add("speed", 1.5f, true, true);
        var records = new ObjectRecordContainer();
        records.Add("speeds", [VarType.Int32, VarType.Double], true, true);

        Assert.False(Engine.AddSimObjectProto(SimObjectType.helper, "fast", attributes, new()));
        Assert.False(Engine.AddSimObjectProto(SimObjectType.helper, "fast", new(), records));
        Assert.Equal(ObjectID.Null, Engine.CreateSimObject("fast"));

        // The first two lines come from AddSimObjectProto, despite their text; the third comes
        // from CreateSimObject, since neither prototype was stored.
        Assert.Equal(["error Error CreateSimObject: speed", "error Error CreateSimObject: speeds", "error CreateSimObject failed, could not found proto, fast"],
            _battle.TakeErrors());
    }

    /// <summary>
    /// The angle comes back without a sign and the speed carries the direction: 270 becomes 90 at
    /// speed -5. At exactly 180 the speed stays positive.
    /// </summary>
    [Theory]
    [InlineData(-90, 90, -5)]
    [InlineData(270, 90, -5)]
    [InlineData(-270, 90, 5)]
    [InlineData(180, 180, 5)]
    public void Turns_go_the_shorter_way(int difference, int turn, int speed)
    {
        var rotateSpeed = 5;

        Assert.Equal(turn, MotionFunc.GetRotateAngle(difference, ref rotateSpeed));
        Assert.Equal(speed, rotateSpeed);
    }
}
