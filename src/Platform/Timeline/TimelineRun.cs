namespace Skarn.Platform;

/// <summary>One play of a timeline: everything it needs, taken from the asset when it began.</summary>
sealed class TimelineRun
{
    sealed class Track(TimelineTrack source, TrackMixer? mixer)
    {
        public TimelineTrack Source => source;
        public TrackMixer? Mixer => mixer;
        public PlayingClip[] Clips { get; set; } = [];
    }

    readonly Director _director;
    readonly Track[] _tracks;

    public TimelineRun(Director director, TimelineAsset timeline)
    {
        _director = director;
        // Mixers may change clips of their track: behaviours are made from what they leave.
        _tracks = [.. timeline.Tracks.Select(track => new Track(track, Make(() => track.CreateMixer(director))))];
        foreach (var track in _tracks)
        {
            track.Clips = [.. track.Source.Clips.Select(clip => new PlayingClip(clip, track.Source.Clips))];
            foreach (var clip in track.Clips) clip.Behaviour = Make(() => clip.Clip.CreateBehaviour(director));
        }
        Length = timeline.Duration;
    }

    T? Make<T>(Func<T?> create) where T : PlayingPart
    {
        T? part = null;
        GameLoop.Guard(create, create => part = create());
        part?.Director = _director;
        return part;
    }

    public double Length { get; }

    public void Start() => ForAllParts(static part => part.OnGraphStarted());

    /// <summary>
    /// Where to look next on the way from one time to another: at the first clip that lies wholly between them, so that a
    /// long frame passes over none.
    /// </summary>
    public double NextStop(double from, double to)
    {
        var stop = to;
        foreach (var track in _tracks)
        {
            foreach (var clip in track.Clips)
                if (clip.Clip.Start > from && clip.Clip.Start < stop && clip.Clip.End <= to) stop = clip.Clip.Start;
        }
        return stop;
    }

    /// <summary>
    /// Brings all clips to a time: first those that it leaves, then those that it enters, then everything inside. After a jump
    /// clips are left without having been played to their end. Clips that end with the timeline are entered there only when
    /// the end stays in sight.
    /// </summary>
    public void Show(double time, bool jumped, bool opensEnd)
    {
        foreach (var track in _tracks)
        {
            foreach (var clip in track.Clips)
            {
                if (!clip.Active || Contains(clip, time)) continue;
                if (!jumped) clip.Show(clip.Clip.End, _director.BoundTo(track.Source));
                clip.Stop();
            }
        }
        foreach (var track in _tracks)
        {
            foreach (var clip in track.Clips)
                if (!clip.Active && Contains(clip, time) && (time < clip.Clip.End || opensEnd)) clip.Start();
        }
        foreach (var track in _tracks)
        {
            var bound = _director.BoundTo(track.Source);
            foreach (var clip in track.Clips)
                if (clip.Active) clip.Show(time, bound);
            if (track.Mixer is not null) GameLoop.Guard((track, bound), static shown => shown.track.Mixer!.OnFrame(shown.bound, shown.track.Clips));
        }
    }

    /// <summary>The end belongs to a clip only at the end of the timeline, where nothing follows.</summary>
    bool Contains(PlayingClip clip, double time) => time >= clip.Clip.Start && (time < clip.Clip.End || clip.Clip.End >= Length);

    public void StopClips()
    {
        foreach (var track in _tracks)
        {
            foreach (var clip in track.Clips)
                if (clip.Active) clip.Stop();
        }
    }

    public void Stop()
    {
        StopClips();
        ForAllParts(static part => part.OnGraphStopped());
    }

    void ForAllParts(Action<PlayingPart> call)
    {
        foreach (var track in _tracks)
        {
            foreach (var clip in track.Clips)
                if (clip.Behaviour is not null) GameLoop.Guard<PlayingPart>(clip.Behaviour, call);
            if (track.Mixer is not null) GameLoop.Guard<PlayingPart>(track.Mixer, call);
        }
    }
}
