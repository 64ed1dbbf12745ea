namespace Skarn.Sim.Tests;

public sealed class TurnTests : IDisposable
{
    readonly MotionStage _stage = new();

    ISimEngine Engine => _stage.Engine;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(350, 10, 90, new[] { 354, 359, 3, 8, 10 })]
    [InlineData(10, 350, 90, new[] { 6, 1, 357, 352, 350 })]
    [InlineData(0, 180, 720, new[] { 36, 72, 108, 144, 180 })]
    [InlineData(180, 0, 720, new[] { 144, 108, 72, 36, 0 })]
    [InlineData(30, 390, 90, new[] { 30 })]                     // faces it already
    public void Object_turns_the_shorter_way(int from, int to, int speed, int[] angles)
    {
        var npc = _stage.Add("npc");
        Engine.StopRotate(npc, from);
        Engine.RotateTarget(npc, to, speed);
        _stage.TakeNotes();

        foreach (var angle in angles)
        {
            Assert.Equal("", _stage.TakeNotes());
            _stage.Run(1);
            Assert.Equal(angle, Engine.GetAngle(npc));
        }

        Assert.Equal("turned succceed", _stage.TakeNotes());
        Assert.Equal(RotateType.stop, Engine.GetRotateType(npc));
    }

    [Fact]
    public void Stopping_a_turn_is_told_unless_nothing_changes()
    {
        var npc = _stage.Add("npc");

        Assert.False(Engine.RotateTarget(npc, 0, 0));
        Assert.Equal("", _stage.TakeNotes());
        Assert.True(Engine.RotateTarget(npc, new Point3(10, 0, 0), 90));
        Assert.Equal(90, Engine.GetTargetAngle(npc));
        Assert.True(Engine.StopRotate(npc, 0));
        Assert.Equal("[rotateTarget], [stopRotate], turned cancel", _stage.TakeNotes());

        Engine.StopAt(npc, new(0, 0, 0), 120, true);
        Assert.Equal(120, Engine.GetTargetAngle(npc));
    }
}
