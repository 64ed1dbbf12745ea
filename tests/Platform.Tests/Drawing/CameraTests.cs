/*
 * Checks how a camera maps the world to the picture and back, how a brain moves it after virtual
 * cameras, and how a sign on a canvas keeps up with it. The tests build nodes in the current
 * scene, step the loop with fixed times and compare positions. Screen size is static and shared,
 * so the test that changes it restores it.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class CameraTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    static Camera AddCamera(float halfHeight)
    {
        // The battle's view: from the south and from above.
        var camera = new Node { LocalPosition = new(100, 1700, -1000) }.Add(new Camera { HalfHeight = halfHeight, FieldOfView = 40 });
        // The camera stands 1700 above and 1000 south of (100, 0, 0), so a tilt of atan(1700 /
        // 1000), about 59.5 degrees, puts that point in the middle of the picture.
        camera.Node.LocalAngles = new(MathF.Atan2(1700, 1000) * 180 / MathF.PI, 0, 0);
        return camera;
    }

    /// <summary>
    /// A half height of 0 spans no picture, so in that case the view has to come from FieldOfView.
    /// </summary>
    [Theory]
    [InlineData(900)]
    [InlineData(0)]
    public void East_is_right_and_north_is_up_in_the_picture_and_the_way_back_leads_home(float halfHeight)
    {
        var camera = AddCamera(halfHeight);

        Vector3 middle = camera.WorldToViewport(new(100, 0, 0)), east = camera.WorldToViewport(new(300, 0, 0)), north = camera.WorldToViewport(new(100, 0, 200));

        Assert.Equal((0.5, 0.5), (Math.Round(middle.X, 3), Math.Round(middle.Y, 3)));
        Assert.True(east.X > 0.55f && MathF.Abs(east.Y - 0.5f) < 0.001f && north.Y > 0.55f);
        // Z is the depth along the view: it grows towards the north and is negative for the second
        // point, which lies behind the camera. The way back needs it to find one point on the ray.
        Assert.True(north.Z > middle.Z && camera.WorldToViewport(new(100, 3000, -1500)).Z < 0);
        var place = new Vector3(-240, 60, 310);
        Assert.True(Vector3.Distance(place, camera.ViewportToWorld(camera.WorldToViewport(place))) < 0.1f);
        Assert.True(Vector3.Distance(place, camera.ScreenToWorld(camera.WorldToScreen(place))) < 0.1f);
    }

    [Fact]
    public void A_wider_window_shows_more_to_the_sides_and_nothing_less()
    {
        var camera = AddCamera(900);
        Screen.Resize(2000, 1000);
        try
        {
            // At 2 to 1 a half height of 900 gives a half width of 1800, so the right edge lies at
            // 100 + 1800 = 1900. The canvas keeps its height of 720 and widens to 1440.
            Assert.Equal(1, camera.WorldToViewport(new(1900, 0, 0)).X, 3);
            Assert.Equal(new Vector2(1440, 720), Screen.CanvasSize);
        }
        finally
        {
            Screen.Resize(1280, 720);
        }
    }

    [Fact]
    public void The_brain_follows_the_virtual_camera_switched_on_last_and_shakes_for_a_while()
    {
        var hero = new Node { LocalPosition = new(50, 0, 70) };
        var camera = new Node().Add<Camera>();
        camera.Node.Add<CameraBrain>();
        new Node().Add(new VirtualCamera { Follow = hero, LookAt = hero, HalfHeight = 600 });
        var second = new Node { LocalPosition = new(1, 2, 3) }.Add(new VirtualCamera { Offset = default, HalfHeight = 300 });

        GameLoop.Current.Step(0.1f);
        Assert.Equal((new Vector3(1, 2, 3), 300), (camera.Node.Position, camera.HalfHeight));

        second.Enabled = false;
        GameLoop.Current.Step(0.1f);
        // With the second camera off, the first leads again: hero (50, 0, 70) plus the default
        // offset (0, 1700, -1000).
        Assert.Equal((new Vector3(50, 1700, -930), 600), (camera.Node.Position, camera.HalfHeight));
        Assert.Equal(0.5, camera.WorldToViewport(hero.Position).Y, 3);

        hero.Add(new ImpulseSource { Duration = 0.3f }).GenerateImpulse();
        GameLoop.Current.Step(0.1f);
        Assert.NotEqual(new Vector3(50, 1700, -930), camera.Node.Position);
        // 0.1 + 0.25 s is more than the impulse's 0.3 s, so the camera must be back at exactly its
        // old place.
        GameLoop.Current.Step(0.25f);
        Assert.Equal(new Vector3(50, 1700, -930), camera.Node.Position);
    }

    sealed class Sign(Node thing) : Component
    {
        public Camera Camera = null!;

        protected override void OnAfterFrame()
        {
            var canvas = Node.GetAbove<Canvas>()!;
            // The canvas goes with its own camera, so that one is moved before the screen point is
            // turned into a place on the canvas.
            canvas.camera!.Node.Position = Camera.Node.Position;
            var seen = Camera.WorldToScreen(thing.Position);
            Assert.True(canvas.rect.ScreenToLocal(new(seen.X, seen.Y), out var place));
            Node.LocalPosition = new(place, 0);
        }
    }

    /// <summary>It would tremble as long as the player walks. The canvas goes with a camera too, and is a frame behind it until it is laid out.</summary>
    [Fact]
    public void A_sign_over_a_thing_is_where_the_thing_is_seen_though_it_came_before_the_camera()
    {
        var (hero, thing) = (new Node(), new Node { LocalPosition = new(400, 0, 0) });
        var canvas = new Node().Add(new Canvas { mode = Canvas.Mode.Camera, camera = new Node().Add<Camera>() });
        var sign = new Node("Sign", canvas.Node).Add(new Sign(thing));
        sign.Camera = new Node().Add<Camera>();
        sign.Camera.Node.Add<CameraBrain>();
        new Node().Add(new VirtualCamera { Follow = hero, LookAt = hero });
        for (var frame = 0; frame < 3; frame++)
        {
            // The virtual camera follows the hero, so the thing shifts in the picture each frame,
            // and a sign placed with the last frame's camera would miss the tolerance of 0.01.
            hero.Position += new Vector3(50, 0, 0);
            GameLoop.Current.Step(0.1f);
            Assert.Equal(sign.Camera.WorldToScreen(thing.Position).X, sign.Node.GetOrAdd<Rect>().ToScreen(default).X, 0.01);
            // This takes the other way, through the node's world position and the canvas camera,
            // and so notices a canvas that was not laid out again.
            Assert.Equal(sign.Camera.WorldToScreen(thing.Position).X, canvas.camera!.WorldToScreen(sign.Node.Position).X, 0.01);
        }
    }
}
