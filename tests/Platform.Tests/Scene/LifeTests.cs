/*
 * Pins down when the hooks of components run: their order in a frame, waking and switching off,
 * destruction, failures, and what is left in memory. Probe writes each hook into one shared log
 * and then runs an optional action, with which a test interferes from inside the hook. Taken
 * returns the log as one string and empties it, so tests often call it once after the set-up to
 * drop the created and enabled notes. The frames themselves come from TestLoop.
 */
using System.Runtime.CompilerServices;

namespace Skarn.Platform.Tests;

public sealed class LifeTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    /// <summary>Writes down each hook that runs, as "name hook".</summary>
    sealed class Probe : Component
    {
        /// <summary>
        /// Shared by all probes, so that the order between different nodes can be read from it. The
        /// events and routines of a test write here as well.
        /// </summary>
        public static readonly List<string> Log = [];

        public string Label = "";
        public Action<string>? Then;

        void Note(string hook)
        {
            Log.Add($"{Label} {hook}");
            // The note is written first, so a hook whose action throws or destroys something still
            // appears in the log.
            Then?.Invoke(hook);
        }

        protected override void OnCreated() => Note("created");
        protected override void OnEnabled() => Note("enabled");
        protected override void OnStarted() => Note("started");
        protected override void OnFixedStep() => Note("fixed");
        protected override void OnFrame() => Note("frame");
        protected override void OnAfterFrame() => Note("after");
        protected override void OnDisabled() => Note("disabled");
        protected override void OnDestroyed() => Note("destroyed");
    }

    static Probe Add(Node node, string label, Action<string>? then = null) => node.Add(new Probe { Label = label, Then = then });

    static string Taken()
    {
        var log = string.Join(", ", Probe.Log);
        Probe.Log.Clear();
        return log;
    }

    [Fact]
    public void A_frame_runs_everything_in_its_order()
    {
        Add(new Node(), "a");
        Taken();
        var loop = GameLoop.Current;
        loop.FrameBegan += () => Probe.Log.Add("began");
        loop.Animating += _ => Probe.Log.Add("animating");
        loop.Filming += () => Probe.Log.Add("filming");
        loop.LayingOut += () => Probe.Log.Add("layout");
        loop.Drawing += () => Probe.Log.Add("drawing");
        // Start runs each routine up to its yield at once, so only the part after the wait falls
        // into the frame below. Each routine writes one line there and ends.
        loop.Routines.Start(Each(null));
        loop.Routines.Start(Each(Wait.FixedStep));
        loop.Routines.Start(Each(Wait.EndOfFrame));
        static Steps Each(IWait? wait)
        {
            // With null it goes on after the frame hooks, with Wait.FixedStep after the fixed
            // hooks, and with Wait.EndOfFrame after drawing.
            yield return wait;
            Probe.Log.Add(wait == null ? "routine" : wait == Wait.FixedStep ? "fixed routine" : "end routine");
        }

        _loop.Step();

        Assert.Equal("began, a started, a fixed, fixed routine, a frame, routine, animating, filming, a after, layout, drawing, end routine", Taken());
    }

    [Fact]
    public void Components_wake_inside_the_call_that_activates_them_parents_first()
    {
        var top = new Node(active: false);
        // The child gets its probe before the parent does, so an order of adding would wake it
        // first. The expected order can only come from the tree.
        Add(new Node(parent: top), "child");
        Add(top, "top");
        Assert.Equal("", Taken());

        top.Active = true;
        Assert.Equal("top created, top enabled, child created, child enabled", Taken());

        top.Active = false;
        top.Active = true;
        // The second waking brings no created, as that hook runs once in the life of a component.
        Assert.Equal("top disabled, child disabled, top enabled, child enabled", Taken());
    }

    [Fact]
    public void Children_that_leave_while_their_parent_is_switched_off_take_no_sibling_along()
    {
        Node pool = new("pool"), parent = new();
        var children = Enumerable.Range(0, 3).Select(_ => new Node(parent: parent)).ToList();
        // Each child leaves the list of children while the parent is going through it. A walk by
        // index over the live list would skip the next sibling, and fewer than three would be
        // told.
        foreach (var child in children) Add(child, "child", hook => { if (hook == "disabled") child.SetParent(pool); });
        Taken();

        parent.Active = false;

        // The pool is active, so the children can wake again there. Only the disabled hooks count
        // here.
        Assert.Equal("child disabled, child disabled, child disabled", string.Join(", ", Taken().Split(", ").Where(hook => hook.EndsWith("disabled", StringComparison.Ordinal))));
        Assert.Empty(parent.Children);
    }

    [Fact]
    public void A_component_may_switch_itself_off_while_it_is_created()
    {
        var node = new Node();
        // The action needs the probe that it belongs to, so the variable exists first and Then is
        // set before the node gets the probe.
        Probe? self = null;
        self = new Probe { Label = "a" };
        self.Then = hook => { if (hook == "created") self.Enabled = false; };
        node.Add(self);
        _loop.Step();
        Assert.Equal("a created", Taken());

        self.Enabled = true;
        _loop.Step();
        // Enabled and started were only put off: they come once the component is switched on, and
        // created does not come again.
        Assert.Equal("a enabled, a started, a fixed, a frame, a after", Taken());
    }

    [Fact]
    public void Destruction_waits_for_the_end_of_the_frame_but_references_test_as_gone_at_once()
    {
        var node = new Node();
        var child = new Node(parent: node);
        // The child's probe is added first and therefore runs first in each pass. Its frame hook
        // is over before the one of top destroys both nodes.
        var inner = Add(child, "child");
        Add(node, "top", hook =>
        {
            if (hook != "frame") return;
            child.Destroy();
            node.Destroy();
            // Nodes and components convert to false as soon as they are destroyed, though their
            // disabled and destroyed hooks are still to come. A failed assertion would throw
            // inside the hook, so the dash would be missing from the log as well.
            Assert.False(node || child || inner);
            Probe.Log.Add("-");
        });
        Taken();

        _loop.Step();

        // No after hook follows the dash: what is destroyed gets no further hooks of the frame
        // except disabled and destroyed.
        Assert.Equal("child started, top started, child fixed, top fixed, child frame, top frame, -, child disabled, child destroyed, top disabled, top destroyed", Taken());
        Assert.Empty(GameLoop.Current.TopNodes);
        _loop.Step();
        Assert.Equal("", Taken());
    }

    [Fact]
    public void What_a_destroyed_hook_destroys_goes_too()
    {
        var other = Add(new Node(), "other");
        var node = new Node();
        // This asks for a destruction while destructions are being carried out. The single step
        // below must deal with it too, instead of leaving it for the next frame.
        Add(node, "a", hook => { if (hook == "destroyed") other.Destroy(); });
        Taken();

        node.Destroy();
        _loop.Step();

        Assert.EndsWith("a destroyed, other disabled, other destroyed", Taken());
        Assert.Empty(other.Node.Components);
    }

    /// <summary>Of a battle that is somewhere remembered, the painted ground alone takes hundreds of megabytes.</summary>
    [Fact]
    public void Whoever_still_knows_something_destroyed_does_not_keep_all_that_was_around_it()
    {
        // Only the known probe is held by a strong reference. The four around it, on its parent,
        // its own node, its child and its sibling, are watched through weak ones.
        var (known, around) = Build();
        known.Node.Parent!.Destroy();
        _loop.Step();
        GC.Collect();
        // Lists the labels of probes that survived the collection, so a failure names who is still
        // held.
        Assert.Equal([], around.Select(static one => (one.Target as Probe)?.Label).OfType<string>());
        Assert.False(known);

        // Inlined, the locals of this method could live on in the frame of the test and keep the
        // nodes from being collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static (Probe, WeakReference[]) Build()
        {
            var top = new Node();
            var node = new Node(parent: top);
            return (Add(node, "known"), [new(Add(top, "above")), new(Add(node, "beside")), new(Add(new Node(parent: node), "below")), new(Add(new Node(parent: top), "next"))]);
        }
    }

    [Fact]
    public void Destruction_can_wait_for_some_seconds_of_game_time()
    {
        var node = new Node();
        node.Destroy(seconds: 1);
        // Nine steps make 0.9 seconds and eleven make 1.1. Exactly ten is not tested, since sums
        // of 0.1f need not hit 1 exactly.
        _loop.Step(9, seconds: 0.1f);
        Assert.True(node);
        _loop.Step(2, seconds: 0.1f);
        Assert.False(node);
    }

    [Fact]
    public void One_failing_hook_stops_nothing_else()
    {
        Add(new Node(), "a", hook => { if (hook == "frame") throw new InvalidOperationException("broken"); });
        Add(new Node(), "b");
        Taken();

        _loop.Step();

        // The throw costs neither b its frame hook nor a its own after hook in the same frame.
        Assert.Contains("a frame, b frame, a after", Taken());
        Assert.Equal(["broken"], _loop.TakeFailures());
    }

    [Fact]
    public void A_frame_in_which_nothing_changes_allocates_nothing()
    {
        for (var i = 0; i < 100; i++) new Node().Add<Quiet>();
        GameLoop.Current.FrameBegan += () => { };
        GameLoop.Current.Animating += _ => { };
        GameLoop.Current.Routines.Start(Idle());
        static Steps Idle()
        {
            while (true) yield return null;
        }
        // The first hundred frames let lists grow to their size and first calls do their work, so
        // that the measured hundred show only what each frame costs.
        _loop.Step(100);

        var before = GC.GetAllocatedBytesForCurrentThread();
        _loop.Step(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Has empty hooks because a Probe would build strings and spoil the count.
    /// </summary>
    sealed class Quiet : Component
    {
        protected override void OnFrame() { }
        protected override void OnFixedStep() { }
    }
}
