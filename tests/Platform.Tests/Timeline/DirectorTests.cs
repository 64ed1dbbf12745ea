/*
 * Plays small drawn timelines frame by frame and compares the noted order of starts, pictures and
 * stops with the expected text. A letter lasts 0.1 s and Step moves the loop by that much, so
 * "aab" shows a at 0 and 0.1, and b from 0.2 on. The first frame after Play shows the starting
 * time itself, and only later frames advance. Step and the timeline's own Play empty the notes, so
 * a comparison covers just what came since the last one. The timelines step GameLoop.Current,
 * while the _loop field is made and disposed around each test case.
 */
namespace Skarn.Platform.Tests;

public sealed class DirectorTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void Clips_start_and_stop_as_the_time_passes_and_what_ends_makes_room_first()
    {
        var timeline = new TestTimeline("aab", ".cc");

        timeline.Director.Play();
        // Director.Play only arms the director: nothing is noted until a frame comes.
        Assert.Equal("", timeline.Take());
        Assert.Equal("+a a", timeline.Step());
        Assert.Equal("+c a c", timeline.Step());
        Assert.Equal("a -a +b b c", timeline.Step());       // a is shown once more at its very end
        Assert.Equal("b c -b -c stopped", timeline.Step());
        Assert.False(timeline.Director.IsPlaying);
        Assert.Equal("", timeline.Step());
    }

    [Fact]
    public void A_clip_that_sets_the_time_back_to_its_start_holds_the_timeline_there()
    {
        var timeline = new TestTimeline(".bbc", "aaaa");
        var waiting = true;
        timeline.During('b', director =>
        {
            // Runs after b was noted but before its end is handled, so a jump made here still
            // prevents the stop.
            if (waiting && director.Time > 0.1) director.Time = 0.1;
        });

        Assert.Equal("+a a", timeline.Play());
        Assert.Equal("+b b a", timeline.Step());
        // A frame of 0.2 s from 0.1 would reach 0.3, where b ends and c begins. The jump back
        // keeps both "-b" and "+c" out of the notes.
        for (var i = 0; i < 5; i++)
        {
            // Others inside go on counting, however long the frames are; nothing stops or starts again.
            Assert.Equal("b a", timeline.Step(2));
            Assert.Equal(0.1, timeline.Director.Time, 0.001);
        }
        // A time that was set is shown by the next frame before it advances. So three frames are
        // needed to reach b's end: 0.1, 0.2, and 0.3, where c takes over.
        waiting = false;
        Assert.Equal("b a", timeline.Step());
        Assert.Equal("b a", timeline.Step());
        Assert.Equal("b -b +c c a", timeline.Step());
    }

    [Fact]
    public void A_jump_passes_over_what_lies_between_and_comes_back_to_what_was_left()
    {
        var timeline = new TestTimeline("aa.bbcd");
        timeline.During('a', director => director.Time = 0.5);
        timeline.During('c', director => director.Time = 0);

        Assert.Equal("+a a", timeline.Play());
        // The frame shows 0.5 itself and does not add its own length. At 0.6 c would already have
        // ended and d begun.
        Assert.Equal("-a +c c", timeline.Step());           // no last frame for a, no b
        Assert.Equal("-c +a a", timeline.Step());
    }

    [Fact]
    public void A_long_frame_passes_over_no_clip()
    {
        var timeline = new TestTimeline("abcc", ".d..");
        timeline.During('d', director => director.Time = 0);

        Assert.Equal("+a a", timeline.Play());
        // From 0 the frame would reach 0.2, but b and d begin at 0.1 and are shown there first.
        // The jump made by d then ends the frame, so c is not entered and b and d get their stops
        // only with the next frame.
        Assert.Equal("a -a +b +d b d", timeline.Step(2));   // the frame would have ended in c
        Assert.Equal("-b -d +a a", timeline.Step(2));
        timeline.During('d', _ => { });
        // Without the jump the same long frame shows b and d twice, at their start 0.1 and at
        // their end 0.2, before c starts.
        Assert.Equal("a -a +b +d b d b -b d -d +c c", timeline.Step(2));
    }

    [Fact]
    public void A_stop_from_inside_a_clip_ends_the_timeline_after_the_frame()
    {
        var timeline = new TestTimeline("aaa", "bbb");
        timeline.During('a', director =>
        {
            director.Stop();
            // IsPlaying turns false at once, though b is still shown in this frame and the stops
            // follow after it.
            Assert.False(director.IsPlaying);
        });

        Assert.Equal("+a +b a b -a -b stopped", timeline.Play());

        // During keeps one action for a letter, so this replaces the one that stopped.
        timeline.During('a', director => director.Play());
        Assert.Equal("+a +b a b -a -b", timeline.Play());   // again from the start, which is no stop
        Assert.Equal("+a +b a b -a -b", timeline.Step());
    }

    [Theory]
    [InlineData(DirectorWrap.None, "+a a|a|a -a stopped||")]
    [InlineData(DirectorWrap.Hold, "+a a|a|a|a|a")]
    [InlineData(DirectorWrap.Loop, "+a a|a|a -a +a a|a|a -a +a a")]
    public void At_the_end_it_stops_or_holds_or_begins_anew(DirectorWrap wrap, string frames)
    {
        var timeline = new TestTimeline("aa");
        timeline.Director.Wrap = wrap;
        timeline.Director.Play();
        // The frames show 0, 0.1 and 0.2, and 0.2 is the end of "aa". None stops there, Hold goes
        // on showing the end without a "-a", and Loop ends a and starts it again within that same
        // frame.
        Assert.Equal(frames, string.Join('|', Enumerable.Range(0, 5).Select(_ => timeline.Step())));
    }

    [Theory]
    [InlineData(0.2, DirectorWrap.None, "+b b")]
    [InlineData(-2, DirectorWrap.None, "+a a")]
    [InlineData(9, DirectorWrap.None, "stopped")]
    [InlineData(9, DirectorWrap.Hold, "+b b")]              // shows its last picture at once
    public void It_begins_where_it_is_told(double initialTime, DirectorWrap wrap, string frame)
    {
        // The drawing is 0.4 s long. At 0.2 a is over and leaves no note, -2 counts as the
        // beginning, and 9 lies behind the end: None stops without a picture, while Hold shows b,
        // the clip that reaches the end.
        var timeline = new TestTimeline("aabb");
        (timeline.Director.InitialTime, timeline.Director.Wrap) = (initialTime, wrap);
        Assert.Equal(frame, timeline.Play());
    }

    [Fact]
    public void What_plays_never_looks_back_at_the_asset()
    {
        var timeline = new TestTimeline("aabb");
        var clips = timeline.Asset.Tracks[0].Clips;
        clips[1].Start = 0.1;
        timeline.Director.Play();
        // Both changes come after Play and must have no effect: b still starts at 0.1 and the
        // removed a still plays. The stop at 0.3 follows from the start set before Play, since 0.1
        // plus b's 0.2 s is the whole length.
        clips[1].Start = 0.3;
        clips.RemoveAt(0);

        Assert.Equal("+a a", timeline.Step());
        Assert.Equal("+b a b", timeline.Step());
        Assert.Equal("a -a b", timeline.Step());
        Assert.Equal("b -b stopped", timeline.Step());
    }

    /// <summary>
    /// Shortens its clips while the mixer is being made. It returns null, so the clips are played
    /// by their own behaviours alone.
    /// </summary>
    sealed class Retimed : TimelineTrack
    {
        protected override TrackMixer? CreateMixer(Director director)
        {
            foreach (var clip in Clips) clip.Duration = 0.1;
            return null;
        }
    }

    [Fact]
    public void Tracks_change_their_clips_before_the_play_takes_them()
    {
        var timeline = new TestTimeline("aaa");
        var track = new Retimed();
        track.Clips.AddRange(timeline.Asset.Tracks[0].Clips);
        timeline.Asset.Tracks[0] = track;

        Assert.Equal("+a a", timeline.Play());
        // The end is at 0.1 instead of the drawn 0.3, so clips and length were taken after
        // CreateMixer had run.
        Assert.Equal("a -a stopped", timeline.Step());
    }

    [Fact]
    public void Stop_handlers_come_in_their_order_and_find_the_director_free()
    {
        var timeline = new TestTimeline("aa");
        // TestTimeline has already added the handler that notes "stopped", so this one is second
        // and TakeAgain third.
        timeline.Director.Stopped += director => director.Timeline = null;
        timeline.Director.Stopped += TakeAgain;
        timeline.Director.Stop();
        Assert.Equal("", timeline.Take());                  // it was idle
        timeline.Play();
        timeline.Director.Stop();
        // Stop works without a frame: the clip ends, then the handlers run, and all of it is noted
        // before Stop returns.
        Assert.Equal("-a stopped taken", timeline.Take());
        Assert.Equal("+a a", timeline.Step());

        void TakeAgain(Director director)
        {
            Assert.Null(director.Timeline);
            // Taken off at once, so that a later stop does not start the timeline again.
            director.Stopped -= TakeAgain;
            director.Timeline = timeline.Asset;
            director.Play();
            timeline.Note("taken");
        }
    }

    [Fact]
    public void It_plays_as_long_as_its_node_is_on()
    {
        var timeline = new TestTimeline("aaaa");
        var node = timeline.Director.Node;

        node.Active = false;
        timeline.Director.PlayOnActivation = true;
        // Play on a node that is off shows nothing.
        timeline.Director.Play();
        Assert.Equal("", timeline.Step());
        node.Active = true;
        Assert.True(timeline.Director.IsPlaying);
        Assert.Equal("+a a", timeline.Step());
        node.Active = false;
        // Read with Take and not Step: switching the node off stops the play at once.
        Assert.Equal("-a stopped", timeline.Take());

        node.Active = true;
        // Set after the activation but before the next frame, which is still early enough to keep
        // the timeline from starting.
        timeline.Director.PlayOnActivation = false;         // somebody who woke with it wants to play it later
        Assert.Equal("", timeline.Step());
        timeline.Play();
        node.Destroy();
        Assert.Equal("-a stopped", timeline.Step());
    }

    [Fact]
    public void A_manual_director_shows_the_time_that_it_is_given()
    {
        var timeline = new TestTimeline("aabb");
        timeline.Director.Manual = true;
        timeline.Director.Time = 0.3;
        timeline.Director.Evaluate();
        Assert.Equal("+b b", timeline.Take());
        // Frames do not move a manual director; only Evaluate shows its Time, without any Play.
        Assert.Equal("", timeline.Step(4));
        timeline.Director.Time = 0.1;
        timeline.Director.Evaluate();
        // Going back is a jump too: b stops without a last picture.
        Assert.Equal("-b +a a", timeline.Take());
    }

    [Fact]
    public void A_failing_clip_does_not_keep_others_from_playing()
    {
        var timeline = new TestTimeline("a", "b");
        timeline.During('a', _ => throw new InvalidOperationException("a failed"));
        // The "a" is noted before the action throws, and b is still shown in the same frame. The
        // exception goes to the loop's failures instead of the caller.
        Assert.Equal("+a +b a b", timeline.Play());
        Assert.Equal("a failed", Assert.Single(_loop.TakeFailures()));
        timeline.Director.Stop();
    }

    [Fact]
    public void A_timeline_started_by_a_clip_is_seen_in_the_same_frame()
    {
        TestTimeline outer = new("a"), inner = new("b");
        outer.During('a', _ => inner.Director.Play());
        outer.Play();
        // Take adds no frame, so the note comes from the frame that played the outer timeline.
        Assert.Equal("+b b", inner.Take());
    }
}
