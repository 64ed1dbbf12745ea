using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>The wheel that shows the lucky buffer of a battle.</summary>
public sealed class WheelTests : IDisposable
{
    readonly TestClient _client = new();
    readonly BattleRoom _room;

    public WheelTests()
    {
        _room = new(_client);
        _client.AddBundle("configs/battlerandombufferconfig", ("battlerandombuffers", nameof(BattleRandomBufferConfig),
            """{ "items": [{ "key": "Strong", "ratio": 50 }, { "key": "Quick", "ratio": 30 }, { "key": "Tough", "ratio": 20 }] }"""));
        _client.Run(BattleRandomBufferDatabase.LoadDatabase());
        _client.AddBundle(WindowDatabase.AssetBundlePath + "turntablewindow", (nameof(TurntableWindow), nameof(Template), """
            <Node><Rect /><Node><Rect id="turntable" /></Node><Node><Label id="tipText" /></Node><Node id="spin" active="false" />
              <TurntableWindow><startTurnAround target="#spin" call="Active" value="true" /><endTurnAround target="#spin" call="Active" value="false" /></TurntableWindow>
            </Node>
            """));
    }

    public void Dispose() => _room.Dispose();

    static TurntableWindow? Wheel => WindowDatabase.GetWindow<TurntableWindow>() is { IsShow: true } window ? window : null;
    static bool Spins => Wheel!.Node.Children[^1].Active;

    void Begin()
    {
        _room.Open(BattleState.loading);
        _client.StepUntil(static () => SceneLoadManager.IsDone && SimClientManager.HasInstance());
        new Node("Wheel").Add<TurntableSetting>();
        _room.Set(RoomAttr.battleState, (byte)BattleState.waitStart);
        _room.Set(RoomAttr.battleState, (byte)BattleState.running);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        MatchTime.waitTime = 10_000;
    }

    static void Draw(string buffer) => TurntableManager.ShowTurntable(VarList.Of(buffer));

    [Theory]
    [InlineData("Strong", -88, 89)]
    [InlineData("Quick", 92, 197)]
    [InlineData("Tough", 200, 269)]
    public void It_stops_inside_the_sector_of_the_drawn_buffer(string buffer, float low, float high)
    {
        for (var i = 0; i < 100; i++) Assert.InRange(TurntableManager.GetTargetAngle(BattleRandomBufferDatabase.GetIndexById(buffer)), low, high);
    }

    [Fact]
    public void Who_comes_late_sees_at_once_where_it_has_stopped()
    {
        Begin();
        _room.Play(4000 / BattleRoom.FrameTime + 2);
        Draw("Quick");
        _client.StepUntil(static () => Wheel != null);
        _client.Step(0.06f);

        Assert.Equal((false, true), (Spins, Wheel!.tipText.Enabled));
        Assert.InRange((360 - Wheel.turntable.Node.LocalAngles.Z) % 360, 92, 197);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]      // It was still being loaded.
    public void One_that_was_left_does_not_hold_up_the_next(bool isLoading)
    {
        Begin();
        Draw("Strong");
        if (!isLoading) _client.StepUntil(static () => Wheel != null);
        _room.Close();
        _client.StepUntil(() => SceneLoadManager.IsDone && !SimClientManager.HasInstance());
        _client.Step(1);
        Assert.Null(Wheel);

        Begin();
        Draw("Quick");
        _client.StepUntil(static () => Wheel != null);
        Assert.True(Spins);
    }
}
