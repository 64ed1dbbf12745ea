/*
 * Plays a timeline in which somebody speaks, and checks how its clock waits for the DialogWindow.
 * The line opens at 1 s and holds the director there until it closes, by itself or by a tap, after
 * which the director goes on from 3 s, where the clip ends.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class DialogTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    static DialogWindow? Line => WindowDatabase.GetWindow<DialogWindow>();

    /// <summary>One second, then somebody speaks for two, then one more second.</summary>
    Director Play(bool autoClose)
    {
        _client.AddBuilt("windows/dialogwindow");
        _client.Run(WindowDatabase.LoadWindowPrefab<DialogWindow>(static _ => { }));
        var timeline = new TimelineAsset();
        var track = new DialogTrack();
        track.Clips.Add(new DialogPlayableAsset { Start = 1, Duration = 2, text = "Hello", autoClose = autoClose });
        timeline.Tracks.Add(track);
        // This clip makes the timeline 4 s long, so that time is left behind the line.
        var end = new TimelineTrack();
        end.Clips.Add(new ActivationClip { Duration = 4 });
        timeline.Tracks.Add(end);
        var director = new Node("talk").Add(new Director { Timeline = timeline, PlayOnActivation = false });
        director.Play();
        return director;
    }

    [Fact]
    public void A_timeline_waits_for_who_speaks_and_goes_on_behind_his_line()
    {
        var director = Play(autoClose: true);
        _client.Step(2.5f);
        Assert.Equal("Hello", Line!.contentText.text);
        // 2.5 s have passed, but the director stands at 1.
        Assert.Equal(1, director.Time, 0.05);
        _client.Step(1f);
        Assert.Null(Line);
        Assert.InRange(director.Time, 3, 3.6);
    }

    [Fact]
    public void A_line_that_stays_counts_only_taps_after_its_time()
    {
        var director = Play(autoClose: false);
        _client.Step(2);
        // Comes one second into a line of two, too early to count. The tap after 5 s closes it.
        _client.Tap(Line!.Node);
        _client.Step(3);
        Assert.Equal(1, director.Time, 0.05);
        _client.Tap(Line!.Node);
        _client.Step(0.1f);
        Assert.Null(Line);
        Assert.InRange(director.Time, 3, 3.3);

        director.Play();
        _client.Step(1.5f);
        Assert.NotNull(Line);
        // Stopping the director takes its open line away too.
        director.Stop();
        _client.Step();
        Assert.Null(Line);
    }
}
