/*
 * Turns the timeline's time into one clip's own time and weight, and hands both to its behaviour.
 * TimelineRun makes one for each clip of a play, sets the behaviour afterwards from the copied
 * clip, then calls Start, Show and Stop as the time enters, crosses and leaves the stretch. Active
 * is what it checks to decide which of these is due.
 */
namespace Skarn.Platform;

/// <summary>One clip in one play of a timeline.</summary>
public sealed class PlayingClip
{
    readonly double _fadeIn, _fadeOut;

    internal PlayingClip(TimelineClip clip, IReadOnlyList<TimelineClip> neighbours)
    {
        Clip = clip.Copy();
        if (!clip.Blends) return;
        (_fadeIn, _fadeOut) = (clip.FadeIn, clip.FadeOut);
        foreach (var other in neighbours)
        {
            // An overlap counts where it is longer than the authored fade: beside a clip from 0 to
            // 3, one from 2 to 5 fades in over 3 - 2 = 1 second. Clips that do not meet give a
            // negative length, which cannot win over a fade of 0. A clip lying wholly inside
            // another fails both tests, as does the clip itself.
            if (other.Start < clip.Start && other.End < clip.End) _fadeIn = Math.Max(_fadeIn, other.End - clip.Start);
            if (other.Start > clip.Start && other.End > clip.End) _fadeOut = Math.Max(_fadeOut, clip.End - other.Start);
        }
    }

    /// <summary>The clip as it was when the play began.</summary>
    public TimelineClip Clip { get; }
    public ClipBehaviour? Behaviour { get; internal set; }
    /// <summary>Seconds since its start.</summary>
    public double Time { get; private set; }
    public double Duration => Clip.Duration;
    /// <summary>From 0 to 1.</summary>
    public float Progress => Duration > 0 ? (float)Math.Clamp(Time / Duration, 0, 1) : 1;
    /// <summary>0 outside; 1 inside, less where it fades.</summary>
    public float Weight { get; private set; }

    internal bool Active { get; private set; }

    internal void Start()
    {
        Active = true;
        if (Behaviour is not null) GameLoop.Guard(Behaviour, static behaviour => behaviour.OnClipStarted());
    }

    internal void Show(double time, object? bound)
    {
        Time = time - Clip.Start;
        // The smaller share wins: half a second into a fade of one second gives 0.5. A fade
        // without length gives 1.
        Weight = (float)Math.Min(Share(Time, _fadeIn), Share(Duration - Time, _fadeOut));
        if (Behaviour is not null) GameLoop.Guard((clip: this, bound), static shown => shown.clip.Behaviour!.OnFrame(shown.bound, shown.clip));

        static double Share(double part, double whole) => whole > 0 ? Math.Clamp(part / whole, 0, 1) : 1;
    }

    internal void Stop()
    {
        Active = false;
        // Mixers also get clips that are not active, and Show is not called for those, so the
        // weight must drop here.
        Weight = 0;
        if (Behaviour is not null) GameLoop.Guard(Behaviour, static behaviour => behaviour.OnClipStopped());
    }
}
