/*
 * Tests the stage in two ways. The first steps the game loop by hand in this process, feeds it
 * keys, touches and text, and looks at the nodes and the sound that result. The second runs the
 * program as a process of its own and examines the picture that it saves. Exceptions that the loop
 * reports are gathered in a list, which the first test expects to be empty.
 */
using System.Diagnostics;
using System.Numerics;
using Skarn.Platform;
using Skarn.Stage;
using SkiaSharp;

namespace Skarn.Scenarios;

public sealed class StageTests : IDisposable
{
    readonly List<string> _failures = [];

    public StageTests()
    {
        GameLoop.Restart();
        GameLoop.Failed += Keep;
    }

    void Keep(Exception e) => _failures.Add(e.ToString());

    public void Dispose()
    {
        // The event is static, so a handler left on it would outlive this test.
        GameLoop.Failed -= Keep;
        GameLoop.Restart();
    }

    [Fact]
    public void The_stage_can_be_played_without_a_window()
    {
        var entry = GameLoop.Current.Routines.Start(new StageScene().Enter());
        // Entering is a routine that advances only with the loop. The frame limit turns an endless
        // wait into a failure.
        for (; !entry.IsDone; Step()) Assert.True(Time.Frame < 1_000_000, "it never enters");
        Step(50);
        Assert.Empty(_failures);
        var hero = Find("hero");

        var start = hero.Position;
        InputFeed.KeyDown(Key.D);
        Step(50);
        InputFeed.KeyUp(Key.D);
        // 260 in 50 steps is 5.2 a step, so the tolerance of 10 allows for about two steps more or
        // less.
        Assert.Equal(260, hero.Position.X - start.X, 10f);
        Assert.Equal(90, Angles.Of(hero.Rotation).Y, 1f);
        Touch(Find("strike"));
        Step(20);
        Assert.Contains(GameLoop.Current.TopNodes, node => node.Name == "hit");

        // Typing moves nobody.
        var place = hero.Position;
        Touch(Find("called"));
        InputFeed.KeyDown(Key.D);
        foreach (var letter in "d 糖果") InputFeed.Type(letter.ToString());
        Step(20);
        InputFeed.KeyUp(Key.D);
        // The key is held for 20 steps while the field is being typed in, yet the position must be
        // exactly the same. The text is added to the name that was there, "Mochi".
        Assert.Equal(("Mochid 糖果", place), (Find("tag").Find("name")!.Get<Label>()!.text, hero.Position));

        // The last hero is at the end of the list.
        InputFeed.MouseMove(Find("heroes").Get<Rect>()!.screenCenter);
        InputFeed.Wheel(new(0, -20));
        Step(20);
        Touch(Find("ruby"));
        Assert.Equal("ruby", hero.GetBelow<ModelRenderer>()!.Model!.Name);

        Assert.True(Loudness() > 0.01f);
        // Half a width left of the middle is the slider's left edge, its lowest value.
        foreach (var slider in (string[])["music", "effects"]) Touch(Find(slider), -0.5f);
        Step(20);
        Assert.Equal(0, Loudness(), 0.001f);
        Assert.Empty(_failures);
    }

    static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) GameLoop.Current.Step(Time.FixedDelta);
    }

    /// <summary>
    /// First throws when no tree has the name, so a missing node fails the test here.
    /// </summary>
    static Node Find(string name) => GameLoop.Current.TopNodes.Select(top => top.Name == name ? top : top.Find(name)).First(node => node is not null)!;

    /// <summary>In the middle, or so many widths beside it.</summary>
    static void Touch(Node node, float aside = 0)
    {
        var rect = node.Get<Rect>()!;
        var point = rect.ToScreen(rect.area.Center + new Vector2(rect.area.Width * aside, 0));
        // Press and release are each followed by steps of their own, so the loop sees them in
        // different frames.
        InputFeed.MouseDown(point);
        Step(2);
        InputFeed.MouseUp(point);
        Step(2);
    }

    static float Loudness()
    {
        // One second of sound, two values for each tick of the rate. Reading it does not step the
        // game.
        var second = new float[SoundClip.Rate * 2];
        SoundOutput.Current.Read(second);
        return second.Max(MathF.Abs);
    }

    [Fact]
    public void The_program_draws_a_colourful_picture_and_ends_when_it_is_told_to()
    {
        var picture = Path.Combine(Directory.CreateTempSubdirectory("skarn-").FullName, "stage.png");
        string[] command = ["dotnet", typeof(StageScene).Assembly.Location, "--frames", "100", "--shot", picture];
        // The program needs a display even when nobody watches, and xvfb-run supplies a virtual
        // one of the size that the picture is checked for.
        if (OperatingSystem.IsLinux()) command = ["xvfb-run", "-a", "-s", "-screen 0 1280x720x24", .. command];

        using var program = Process.Start(new ProcessStartInfo(command[0], command[1..]))!;
        program.WaitForExit();

        Assert.Equal(0, program.ExitCode);
        using var shot = SKBitmap.Decode(picture);
        Directory.Delete(Path.GetDirectoryName(picture)!, recursive: true);
        Assert.Equal((1280, 720), (shot.Width, shot.Height));
        // A blank or plainly filled window would have far fewer colours among its 921,600 pixels.
        Assert.True(shot.Pixels.Distinct().Count() > 10000);
    }
}
