/*
 * Checks how a JoyStick turns touches, or values set by code, into begin, drag and end events, and
 * how headings and a switch with several owners are worked out. The constructor puts one stick on
 * a canvas and has its events written as text into _told. Touch empties that list, acts, steps the
 * client once and joins what was told, so each assertion sees the events of a single action.
 */
using System.Numerics;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

/// <summary>What sticks make of a finger.</summary>
public sealed class StickTests : IDisposable
{
    readonly TestClient _client = new();
    readonly JoyStick _stick;
    readonly List<string> _told = [];

    public StickTests()
    {
        var parent = new Node("Parent", new Node("Canvas").Add<Canvas>().Node);
        parent.Add(new Rect { sizeDelta = new(600) });
        var node = new Node("Stick", parent);
        node.Add(new Rect());
        node.Add<Image>();
        // A pull shorter than 10 counts as none, and 40 is a full one: 9 gives 0, 20 gives 20 / 40
        // = 0.50, and 90 is cut to 1.
        _stick = node.Add(new JoyStick { m_radius = 40, dumpRadius = 10 });
        _stick.onDragBegin += () => _told.Add("begin");
        _stick.onDrag += value => _told.Add($"{value.X:0.00},{value.Y:0.00}");
        _stick.onDragEnd += () => _told.Add("end");
        _client.Step(0.1f);
    }

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// Offsets are in canvas units from the middle of the stick and are scaled to the screen here,
    /// so they can be compared directly with m_radius and dumpRadius.
    /// </summary>
    Vector2 At(float x, float y) => _stick.Get<Rect>()!.screenCenter + new Vector2(x, y) * Screen.CanvasScale;

    string Touch(Action touch)
    {
        _told.Clear();
        touch();
        _client.Step();
        return string.Join(' ', _told);
    }

    [Fact]
    public void A_stick_is_pulled_from_its_dead_zone_to_its_radius()
    {
        Assert.Equal("begin 0.00,0.00", Touch(() => InputFeed.TouchDown(1, At(0, 0))));
        Assert.Equal("0.00,0.00", Touch(() => InputFeed.TouchMove(1, At(9, 0))));
        Assert.Equal("0.50,0.00", Touch(() => InputFeed.TouchMove(1, At(20, 0))));
        Assert.Equal("0.00,-1.00", Touch(() => InputFeed.TouchMove(1, At(0, -90))));
        Assert.Equal("end", Touch(() => InputFeed.TouchUp(1, At(0, -90))));
    }

    [Fact]
    public void The_dead_zone_may_hold_only_until_it_is_left()
    {
        // With onceDump the dead zone is over for this touch once the finger has been outside: 4
        // then gives 4 / 40 = 0.10. The next touch starts at the same place and gives 0 again.
        _stick.onceDump = true;
        Touch(() => InputFeed.TouchDown(1, At(0, 0)));
        Touch(() => InputFeed.TouchMove(1, At(20, 0)));
        Assert.Equal("0.10,0.00", Touch(() => InputFeed.TouchMove(1, At(4, 0))));
        Touch(() => InputFeed.TouchUp(1, At(4, 0)));
        Assert.Equal("begin 0.00,0.00", Touch(() => InputFeed.TouchDown(1, At(4, 0))));
    }

    [Fact]
    public void Code_pulls_a_stick_as_a_finger_does()
    {
        // (3, 4) has length 5 and is shortened to length 1, which makes 0.60 and 0.80. Setting
        // zero ends the drag.
        Assert.Equal("begin 0.60,0.80", Touch(() => _stick.SetValue(new(3, 4))));
        Assert.Equal("end", Touch(() => _stick.SetValue(default)));
    }

    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(1, 0, 90, -90)]
    [InlineData(0, -1, 180, 180)]
    [InlineData(-1, 0, 270, 90)]
    [InlineData(-0.001f, 1, 0, 0.06f)]       // only whole degrees count
    public void Headings_go_clockwise_and_arrows_the_other_way(float x, float y, int heading, float arrow)
    {
        // -180 and 180 both mean straight down, so they are made equal before comparing. The last
        // row lies atan(0.001), about 0.057 degrees, beside straight up: the arrow keeps it as
        // 0.06, the heading is 0.
        Assert.Equal((heading, arrow), (JoyStick.GetAngle(new(x, y)), MathF.Round(MathF.Abs(JoyStick.GetSignedAngle(new(x, y))) == 180 ? 180 : JoyStick.GetSignedAngle(new(x, y)), 2)));
        Assert.Equal(heading, ComplexPublicData.ComputeAngle(x, y));
    }

    /// <summary>Three owners of a switch.</summary>
    [Fact]
    public void A_switch_is_turned_until_all_have_taken_it_back()
    {
        var allowed = new MoveButton.BoolAdvance(true);
        // One owner who differs from the starting value is enough to turn the switch, even if
        // another sets the starting value afterwards.
        allowed.SetValue("a", false);
        allowed.SetValue("b", true);
        Assert.False(allowed);
        allowed.SetValue("a", true);
        Assert.True(allowed);
    }
}
