namespace Skarn.Platform;

/// <summary>The timelines' and animators' place in the frame: timelines first, for they tell animators what to do.</summary>
sealed class AnimationLoop
{
    static AnimationLoop? _current;

    readonly GameLoop _loop;
    readonly List<Director> _directors = [];
    readonly List<Animator> _animators = [];

    AnimationLoop(GameLoop loop)
    {
        _loop = loop;
        loop.Animating += Run;
    }

    public static AnimationLoop Current => _current?._loop == GameLoop.Current ? _current : _current = new(GameLoop.Current);

    /// <summary>Until it plays no longer.</summary>
    public void Add(Director director)
    {
        if (director.Listed) return;
        director.Listed = true;
        _directors.Add(director);
    }

    public void Add(Animator animator) => _animators.Add(animator);
    public void Remove(Animator animator) => _animators.Remove(animator);

    void Run(float seconds)
    {
        // What a timeline starts is seen in the same frame. What that starts in turn has to wait: it may go on for ever.
        var done = 0;
        for (var round = 0; round < 2; round++)
        {
            for (var count = _directors.Count; done < count; done++)
                if (_directors[done] is { Manual: false } director && director) director.Advance(seconds);
        }
        _directors.RemoveAll(static director => !(director.Listed = director.IsPlaying));

        for (var i = 0; i < _animators.Count; i++) GameLoop.Guard((animator: _animators[i], seconds), static call => call.animator.Update(call.seconds));
    }
}
