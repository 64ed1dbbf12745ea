/*
 * Tests of small helpers that scenes use: a timer, the quit panel, the cutting of decimals, a line
 * between two nodes and the crash reporter. Each test builds the few nodes it needs, steps the
 * client and looks at the result. They share nothing but the test client, which is made anew for
 * each test.
 */
using System.Numerics;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class SceneHelperTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// A time of 0 means that the event does not come at all, not that it comes at once.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 1)]
    public void A_timed_event_happens_once(float time, int count)
    {
        var raised = 0;
        var timer = new TimeEvent { time = time };
        timer.timeOutEvent += () => raised++;
        new Node().Add(timer);
        // Stops short of the 0.5 s. The two seconds that follow would be long enough for several
        // more events if the timer started over.
        _client.Step(0.4f);
        Assert.Equal(0, raised);
        _client.Step(2);
        Assert.Equal(count, raised);
    }

    [Fact]
    public void The_quit_panel_asks_at_each_press_of_Escape()
    {
        _client.AddBuilt("quitpanel");
        _client.Run(QuitPanel.LoadDatabase());
        // The second load must not bring a second panel, which Assert.Single checks below.
        _client.Run(QuitPanel.LoadDatabase());
        var panel = Assert.Single(GameLoop.Current.TopNodes.SelectMany(static top => top.GetAllBelow<QuitPanel>()));
        Assert.False(panel.panel.Active);
        // Cancel goes first, since the other button sets WantsToQuit, and each round begins by
        // checking that it is not set.
        foreach (var button in (Button[])[panel.cancelBtn, panel.sureBtn])
        {
            Assert.False(Application.WantsToQuit);
            InputFeed.KeyDown(Key.Escape);
            _client.Step();
            // The key is let go in each round, so that the next round is a new press and not the
            // same one held down.
            InputFeed.KeyUp(Key.Escape);
            Assert.True(panel.panel.Active);
            button.Click();
            Assert.False(panel.panel.Active);
        }
        Assert.True(Application.WantsToQuit);
    }

    /// <summary>
    /// The cut goes towards zero, so -1.23456 gives -1.234. A value within float error of the next
    /// step counts as that step: 1.2349999 gives 1.235 and not 1.234.
    /// </summary>
    [Theory]
    [InlineData(1.23456f, 1.234f)]
    [InlineData(-1.23456f, -1.234f)]
    [InlineData(0.9999999f, 1)]
    [InlineData(1.2349999f, 1.235f)]
    [InlineData(0.0000001f, 0)]
    public void Places_are_cut_to_three_decimals(float value, float cut) => Assert.Equal(cut, FloatFix.Fix(value));

    [Fact]
    public void A_line_keeps_the_end_whose_thing_is_gone()
    {
        Node from = new(), to = new() { LocalPosition = new(5, 0, 0) };
        var line = new Node().Add<LineRenderer>();
        line.Node.Add(new LineEffectController { lineRenderer = line, source = from, target = to });
        _client.Step();
        // The line has seen its target once, at (5, 0, 0). That end stays there, while the other
        // still follows its node.
        to.Destroy();
        from.LocalPosition = new(0, 0, 3);
        _client.Step();
        Assert.Equal([new Vector3(0, 0, 3), new(5, 0, 0)], line.Points);
    }

    [Fact]
    public void Crashes_are_told_once_the_player_is_in_the_lobby_again()
    {
        var file = Path.Combine(AppFolders.Data, "crashes.txt");
        // Lines from an earlier run could be counted by Assert.Single at the end.
        File.Delete(file);
        var reporter = new CrashReporter("shop", "1.2");
        // The same exception three times has to leave a single line in the file.
        for (var time = 0; time < 3; time++) GameLoop.Report(new InvalidOperationException("broken"));
        reporter.Stop();
        Assert.Contains("broken", _client.TakeErrors());
        Assert.Contains("|shop|1.2|System.InvalidOperationException: broken", Assert.Single(File.ReadAllLines(file)));
    }
}
