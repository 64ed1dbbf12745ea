using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>
/// Plays a timeline. Playing takes a snapshot of the asset at once; the first evaluation comes with the frame's turn of the
/// timelines. It ends when its node is switched off.
/// </summary>
public sealed partial class Director : Component
{
    /// <summary>
    /// Clips that hold the time ask whether it is past their start. Exactly at the start they would let go for one frame, and
    /// everything held would tremble.
    /// </summary>
    const double JustAfter = 1e-6;

    TimelineAsset? _timeline;
    TimelineRun? _run;
    double _time;
    bool _starts, _evaluating, _jumped, _stopAsked, _playAsked;
    Handlers<Action<Director>> _stopped = new();

    /// <summary>Another one takes away what was bound to the former. What plays goes on.</summary>
    public TimelineAsset? Timeline
    {
        get => _timeline;
        set
        {
            if (_timeline == value) return;
            _timeline = value;
            _bound.Clear();
            _referred.Clear();
        }
    }

    public DirectorWrap Wrap { get; set; }
    /// <summary>Plays whenever its node is switched on.</summary>
    public bool PlayOnActivation { get; set; } = true;
    /// <summary>Where each play begins, in seconds.</summary>
    public double InitialTime { get; set; }
    /// <summary>Its time stands still unless somebody sets it and calls <see cref="Evaluate"/>.</summary>
    public bool Manual { get; set; }

    /// <summary>Seconds. A new time counts from the next evaluation on, which shows exactly that time.</summary>
    [JsonIgnore]
    public double Time
    {
        get => _time;
        set
        {
            _time = _evaluating ? value + JustAfter : value;
            _jumped = true;
        }
    }

    public double Duration => _timeline?.Duration ?? 0;
    public bool IsPlaying => _run is not null ? !_stopAsked : _starts && PlayOnActivation && _timeline is not null;

    /// <summary>The evaluation that runs shows a time that was set, not one that was played to.</summary>
    internal bool HasJumped { get; private set; }
    internal bool Listed { get; set; }

    /// <summary>At its end and after <see cref="Stop"/>, once it can be played again. Handlers are called in the order in which they came.</summary>
    public event Action<Director>? Stopped { add => _stopped.Add(value); remove => _stopped.Remove(value); }

    /// <summary>From the initial time, also when it plays already; that is no stop.</summary>
    public void Play() => Play(InitialTime);

    void Play(double time)
    {
        if (_evaluating)
        {
            _playAsked = true;
            return;
        }
        End();
        if (this && Node.ActiveInTree && Enabled && Begin(time)) AnimationLoop.Current.Add(this);
    }

    /// <summary>Nothing when it does not play.</summary>
    public void Stop()
    {
        if (!IsPlaying) return;
        if (_evaluating)
        {
            (_stopAsked, _playAsked) = (true, false);
            return;
        }
        End();
        foreach (var handler in _stopped.All) GameLoop.Guard((handler, director: this), static call => call.handler(call.director));
    }

    /// <summary>Shows the present time now.</summary>
    public void Evaluate()
    {
        if (_evaluating || (_run is null && !Begin(_time))) return;
        _evaluating = true;
        Show(_time, jumped: true);
        Settle();
    }

    bool Begin(double time)
    {
        if (_timeline is null) return false;
        _run = new(this, _timeline);
        Time = time;
        _run.Start();
        return _run is not null;
    }

    void End()
    {
        var run = _run;
        _run = null;
        // What a clip asks for while it is being stopped comes too late.
        _evaluating = true;
        run?.Stop();
        _starts = _evaluating = _jumped = _stopAsked = _playAsked = false;
        _time = 0;
    }

    protected internal override void OnEnabled()
    {
        if (_run is not null) return;
        // Not yet: others that wake with it may still say what to play and from where, or not to play at all.
        _starts = true;
        _jumped = false;
        AnimationLoop.Current.Add(this);
    }

    protected internal override void OnDisabled() => Stop();

    /// <summary>The frame's turn.</summary>
    internal void Advance(double seconds)
    {
        if (_run is null && IsPlaying) Play(_jumped ? _time : InitialTime);
        _starts = false;
        if (_run is null || _evaluating) return;
        _evaluating = true;
        var undisturbed = _jumped ? Show(_time, jumped: true) : PlayOn(_time + seconds);
        if (undisturbed && _time >= _run.Length && Wrap == DirectorWrap.None) _stopAsked = true;
        Settle();
    }

    /// <summary>Follows the time of another director.</summary>
    internal void Follow(double time, bool jumped)
    {
        if (jumped || time < _time) Time = time;
        Advance(time - _time);
    }

    /// <summary>False when a clip has interfered.</summary>
    bool PlayOn(double time)
    {
        var length = _run!.Length;
        while (Show(_run.NextStop(_time, Math.Min(time, length)), jumped: false))
        {
            if (_time < Math.Min(time, length)) continue;
            if (_time < length || Wrap != DirectorWrap.Loop || length <= 0) return true;
            // Each round starts its clips anew, also one that fills it all.
            _run.StopClips();
            time -= length;
            _time = -JustAfter;
        }
        return false;
    }

    bool Show(double time, bool jumped)
    {
        _time = Math.Clamp(time, 0, _run!.Length);
        _jumped = false;
        HasJumped = jumped;
        _run.Show(_time, jumped, opensEnd: Manual || Wrap == DirectorWrap.Hold);
        return !_jumped && !_stopAsked && !_playAsked;
    }

    /// <summary>Does what clips have asked for during the evaluation.</summary>
    void Settle()
    {
        _evaluating = false;
        var playAsked = _playAsked;
        if (_stopAsked)
        {
            _stopAsked = false;
            Stop();
        }
        if (playAsked) Play();
    }
}
