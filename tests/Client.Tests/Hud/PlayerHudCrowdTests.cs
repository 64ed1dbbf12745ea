using System.Numerics;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

/// <summary>Where names and bars go when players stand close together.</summary>
public sealed class PlayerHudCrowdTests : IDisposable
{
    readonly TestClient _client = new();
    readonly PlayerHudCrowd _crowd = new();
    readonly Node _canvas = new("Canvas");

    public void Dispose() => _client.Dispose();

    PlayerHud Add()
    {
        var node = new Node("hud", _canvas);
        node.Add<Rect>();
        return node.Add(new PlayerHud { nameFade = new Node("name", node).Add<Fade>() });
    }

    /// <summary>The nearest first.</summary>
    void Show(PlayerHud[] huds, Vector2[] places, int frames = 1)
    {
        for (; frames > 0; frames--)
        {
            for (var i = 0; i < huds.Length; i++) _crowd.Place(huds[i], places[i], i * 100);
            _crowd.Arrange(0.02f);
        }
    }

    static float Up(PlayerHud hud) => hud.Node.LocalPosition.Y;

    [Theory]
    [InlineData(200, 0, 0, true)]       // far enough beside
    [InlineData(0, 60, 60, true)]       // or above
    [InlineData(40, 35, 45, true)]      // a little further up
    [InlineData(40, -35, -45, true)]
    [InlineData(40, 3, -26, false)]     // too far for a name: the bar alone, under the other
    public void The_one_behind_makes_room(float beside, float above, float shown, bool hasName)
    {
        PlayerHud[] huds = [Add(), Add()];
        Show(huds, [Vector2.Zero, new(beside, above)]);
        Assert.Equal((0, shown, hasName ? 1 : 0), (Up(huds[0]), Up(huds[1]), huds[1].nameFade!.alpha));
        // The nearer one is drawn over the other.
        Assert.Equal([huds[1].Node, huds[0].Node], _canvas.Children);
    }

    [Fact]
    public void Nobody_jumps_when_others_come_near_or_change_places()
    {
        PlayerHud[] huds = [.. Enumerable.Range(0, 6).Select(_ => Add())];
        var last = new float[huds.Length];
        for (var frame = 0; frame < 400; frame++)
        {
            // They run round each other, in and out of a crowd.
            var places = huds.Select((_, i) => 90 * MathF.Cos(frame * 0.01f) * new Vector2(MathF.Cos(i + frame * 0.02f), MathF.Sin(i + frame * 0.02f))).ToArray();
            Show(huds, places);
            for (var i = 0; i < huds.Length; i++)
            {
                var shift = Up(huds[i]) - places[i].Y;
                if (frame > 0) Assert.InRange(shift - last[i], -5, 5);
                last[i] = shift;
            }
        }
    }

    [Fact]
    public void A_crowd_that_stands_still_comes_to_rest()
    {
        PlayerHud[] huds = [.. Enumerable.Range(0, 8).Select(_ => Add())];
        var places = huds.Select(static (_, i) => new Vector2(i * 37 % 100, i * 53 % 90)).ToArray();
        Show(huds, places, frames: 100);
        var rest = huds.Select(Up).ToArray();
        for (var frame = 0; frame < 50; frame++)
        {
            // As models that breathe and tremble.
            Show(huds, [.. places.Select(place => place + new Vector2(frame % 3 - 1, frame % 2))]);
            Assert.All(huds.Zip(rest), static pair => Assert.Equal(pair.Second, Up(pair.First), 3f));
        }
    }
}
