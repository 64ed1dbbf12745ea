/*
 * Runs small worlds of circles and box walls through real steps of the game loop and looks at
 * where the bodies end up, whom triggers report, what a sweep meets and how agents find their way.
 * Circle and Wall put nodes into the loop that TestLoop has just restarted, so they must be called
 * after it exists. The steps last 0.02 seconds, and speeds are in units per second, from which the
 * distances follow.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class GroundTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    sealed class Notes : Component, ITriggerEnter
    {
        public readonly List<string> Entered = [];

        public void OnTriggerEnter(Collider other) => Entered.Add(other.Node.Name);
    }

    /// <summary>
    /// The body is added after the collider and gets its velocity at once, so a circle with the
    /// default velocity rests until something moves it.
    /// </summary>
    static Node Circle(string name, float x, float z, float radius, Vector3 velocity = default, bool trigger = false, Layer layer = Layer.Default)
    {
        var node = new Node(name) { Position = new(x, 0, z), Layer = layer };
        node.Add(new CircleCollider { Radius = radius, Trigger = trigger });
        node.Add<Body>().Velocity = velocity;
        return node;
    }

    static Node Wall(float x, float z, float width, float depth, float yaw = 0)
    {
        var node = new Node("wall") { Position = new(x, 0, z), Yaw = yaw };
        node.Add(new BoxCollider { Size = new(width, depth) });
        return node;
    }

    /// <summary>
    /// At 60000 a step covers 1200 units, from 0 to far behind the wall at 500, so a look at the
    /// end positions alone would miss it. At 200 the 150 steps cover 600 units, enough to arrive.
    /// </summary>
    [Theory]
    [InlineData(0, 200)]        // as heroes walk
    [InlineData(0, 60000)]      // through it in one step, if nobody looked at the way
    [InlineData(45, 3000)]
    public void Who_runs_into_a_wall_stops_at_it(float yaw, float speed)
    {
        Wall(0, 500, 20000, 10, yaw);
        var runner = Circle("runner", 0, 0, 50, new(0, 0, speed));

        _loop.Step(150);

        // Along a slanted wall the runner slides to the side, never to the other side.
        var along = new Vector3(MathF.Sin(yaw * MathF.PI / 180), 0, MathF.Cos(yaw * MathF.PI / 180));
        // The centre stops half the wall's depth and one radius before the wall's middle: 5 + 50 =
        // 55 units, with one unit of tolerance.
        Assert.InRange(Vector3.Dot(runner.Position - new Vector3(0, 0, 500), along), -56, -54);
        Assert.Equal(yaw == 0, MathF.Abs(runner.Position.X) < 1);
    }

    [Fact]
    public void A_trigger_tells_once_of_each_who_comes_in_and_again_after_he_has_left()
    {
        var gate = new Node("gate");
        gate.Add(new CircleCollider { Radius = 10, Trigger = true });
        var notes = gate.Add<Notes>();
        // Fast enough to be before it in one step and behind it in the next.
        var runner = Circle("runner", 0, -1000, 10, new(0, 0, 20000));

        // The runner covers 400 units a step and passes from -200 to 200, while the two radii
        // together reach only 20.
        _loop.Step(10);
        Assert.Equal(["runner"], notes.Entered);

        runner.Get<Body>()!.Velocity = new(0, 0, -20000);
        _loop.Step(20);
        Assert.Equal(["runner", "runner"], notes.Entered);
    }

    [Fact]
    public void A_trigger_that_wakes_among_others_finds_them_each_time()
    {
        Circle("foe", 30, 0, 50);
        var blade = Circle("blade", 0, 0, 50, trigger: true);
        var notes = blade.Add<Notes>();
        // Switching the blade off ends the contact, so its second waking counts as a new entry.
        // The last waking gets no step and adds no third note.
        for (var i = 0; i < 2; i++)
        {
            _loop.Step(3);
            blade.Active = false;
            _loop.Step(3);
            blade.Active = true;
        }
        Assert.Equal(["foe", "foe"], notes.Entered);
    }

    [Fact]
    public void A_sweep_finds_the_first_on_its_way_of_the_layers_asked_for()
    {
        Circle("friend", 0, 200, 50, layer: Layer.Player);
        Circle("far", 0, 900, 50, layer: Layer.Npc);
        Circle("near", 60, 500, 50, layer: Layer.Npc);
        Circle("beside", 200, 300, 50, layer: Layer.Npc);

        // The friend is nearer but on another layer. Near touches when the centres are 20 + 50 =
        // 70 apart: with 60 to the side, that is at z = 500 - 36 = 464. The shorter sweep below
        // ends at 400, before that.
        var hit = Ground.Current.Sweep(default, new(0, 90, 3000), 20, LayerMask.Of(Layer.Npc), out var place);

        Assert.Equal("near", hit?.Node.Name);
        Assert.InRange(place.Z, 430, 470);
        Assert.Null(Ground.Current.Sweep(default, new(0, 0, 400), 20, LayerMask.Of(Layer.Npc), out _));
    }

    [Fact]
    public void An_agent_walks_around_a_wall_and_stops_near_who_it_follows()
    {
        Wall(0, 400, 600, 100);
        var walker = Circle("walker", 0, 0, 40);
        var agent = walker.Add(new Agent { Speed = 300, StoppingDistance = 100 });
        var aim = new Vector3(0, 0, 800);
        agent.Destination = aim;
        Assert.True(agent.PathPending);

        var widest = 0f;
        for (var i = 0; i < 400; i++)
        {
            // The aim drifts in every step, so the agent is given a new destination 400 times and
            // must still make headway on its path.
            aim.X -= 0.2f;
            agent.Destination = aim;
            _loop.Step();
            widest = MathF.Max(widest, MathF.Abs(walker.Position.X));
        }

        // The wall reaches 300 to each side and the walker's radius is 40, so the way around leads
        // to about 340.
        Assert.True(widest > 330, $"it went through the wall at {widest}");
        Assert.InRange(Vector3.Distance(walker.Position, aim), 60, 140);
        Assert.Equal(Vector3.Zero, agent.Velocity);
        Assert.False(agent.PathPending);
    }

    [Fact]
    public void An_agent_that_cannot_get_there_goes_as_near_as_it_can()
    {
        // The four walls overlap at the corners and close the room. The front one has its inner
        // face at 275, which leaves the centre of a walker of radius 40 at most 235.
        foreach (var (x, z, width, depth) in new[] { (0f, 300f, 700f, 50f), (0, -300, 700, 50), (300, 0, 50, 700), (-300, 0, 50, 700) }) Wall(x, z, width, depth);
        var walker = Circle("walker", 0, 0, 40);
        walker.Add(new Agent { Speed = 300 }).Destination = new(0, 0, 1000);

        _loop.Step(200);

        Assert.InRange(walker.Position.Z, 150, 236);
    }
}
