namespace Skarn.Sim.Tests;

public sealed class SpringTests : IDisposable
{
    readonly MotionStage _stage = new();
    readonly List<string> _notes = [];

    ISimEngine Engine => _stage.Engine;

    public void Dispose() => _stage.Dispose();

    ObjectID AddSpringer(int x, int z = 0)
    {
        var springer = _stage.Add("player", x, z);
        Engine.SetSpringer(springer, true);
        return springer;
    }

    void OnEnter(string logicType, Action<SimObjectSpringEventArgs> action) =>
        Engine.RegEventCallback(logicType, SimEventType.onSpring, (object? _, SimObjectSpringEventArgs e) =>
        {
            _notes.Add($"{e.objId} enters");
            action(e);
        });

    void OnLeave(string logicType) =>
        Engine.RegEventCallback(logicType, SimEventType.onLeaveSpring, (object? _, SimObjectSpringEventArgs e) => _notes.Add($"{e.objId} leaves"));

    string RunAndTakeNotes()
    {
        _stage.Run(1);
        var notes = string.Join(", ", _notes);
        _notes.Clear();
        return notes;
    }

    // A body of radius 50.
    [Theory]
    [InlineData("item", 100, 0, true)]          // a circle of the given range
    [InlineData("item", 80, 62, false)]
    [InlineData("bufferItem", 49, -49, true)]   // a square around the body, without its edge
    [InlineData("bufferItem", 50, 0, false)]
    public void Area_has_the_shape_of_its_kind(string logicType, int x, int z, bool inside)
    {
        Engine.SetBeSpring(_stage.Add(logicType), true, 100);
        var springer = AddSpringer(x, z);
        OnEnter(logicType, _ => { });

        Assert.Equal(inside ? $"{springer} enters" : "", RunAndTakeNotes());
    }

    [Fact]
    public void Who_comes_and_goes_is_told_once_the_latest_springer_first()
    {
        Engine.SetBeSpring(_stage.Add("item"), true, 100);
        var (a, b, c) = (AddSpringer(10), AddSpringer(20), AddSpringer(30));
        OnEnter("item", _ => { });
        OnLeave("item");

        Assert.Equal($"{c} enters, {b} enters, {a} enters", RunAndTakeNotes());
        Assert.Equal("", RunAndTakeNotes());

        Engine.DeststroySimObject(a);
        Engine.SetSpringer(b, false);
        Engine.StopAt(c, new(500, 0, 0), 0, true);
        Assert.Equal($"{c} leaves, {b} leaves", RunAndTakeNotes());
        Assert.Equal("", RunAndTakeNotes());
    }

    [Fact]
    public void Refused_springer_is_asked_about_again()
    {
        Engine.SetBeSpring(_stage.Add("item"), true, 100);
        var springer = AddSpringer(10);
        var asked = 0;
        Engine.RegEventCallback("item", SimEventType.onCheckSpring, (object? _, SimObjectCheckSpringEventArgs e) => { e.result = ++asked == 3; });
        OnEnter("item", _ => { });

        Assert.Equal("", RunAndTakeNotes());
        Assert.Equal("", RunAndTakeNotes());
        Assert.Equal($"{springer} enters", RunAndTakeNotes());
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void Item_that_is_taken_in_its_own_event_answers_nobody_else(bool clear, bool destroy)
    {
        var items = new[] { _stage.Add("item"), _stage.Add("item") };
        foreach (var item in items) Engine.SetBeSpring(item, true, 100);
        AddSpringer(0);
        var taker = AddSpringer(20);
        OnEnter("item", _ =>
        {
            // Takes both items, so that the list of triggers is shorter than the walk through it believes.
            foreach (var item in items)
            {
                if (clear) Engine.SetBeSpring(item, false);
                if (destroy) Engine.DeststroySimObject(item);
            }
        });
        OnLeave("item");

        Assert.Equal($"{taker} enters", RunAndTakeNotes());
        Assert.Equal("", RunAndTakeNotes());
        Assert.Empty(_stage.TakeErrors());
    }

    [Fact]
    public void Springer_enters_once_though_others_are_taken_off_the_list_meanwhile()
    {
        Engine.SetBeSpring(_stage.Add("item"), true, 100);
        var (a, b, c) = (AddSpringer(10), AddSpringer(20), AddSpringer(30));
        OnEnter("item", _ => Engine.SetSpringer(a, false));
        OnLeave("item");

        Assert.Equal($"{c} enters, {b} enters", RunAndTakeNotes());
        Assert.Equal("", RunAndTakeNotes());
    }
}
