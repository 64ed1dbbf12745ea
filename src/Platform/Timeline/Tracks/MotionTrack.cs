namespace Skarn.Platform;

/// <summary>
/// Lets a piece of UI move, turn, grow and fade. Only its looks do: layout, touches and its own fields stay as they are, and
/// when the timeline ends all is as before.
/// </summary>
public sealed class MotionTrack : TimelineTrack
{
    public override Type OutputType => typeof(Rect);

    protected internal override TrackMixer CreateMixer(Director director) => new Mixer();

    sealed class Mixer : TrackMixer
    {
        ElementMotion? _motion;

        protected internal override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            var node = (bound as Rect)?.Node;
            if (_motion?.Node != node)
            {
                LetGo();
                _motion = node?.Add<ElementMotion>();
            }
            _motion?.Show(clips, Director.Time);
        }

        protected internal override void OnGraphStopped() => LetGo();

        void LetGo()
        {
            // The destruction comes after this frame is drawn.
            _motion?.Enabled = false;
            _motion?.Destroy();
        }
    }
}

/// <summary>
/// How a piece of UI looks over the time of the clip. What a clip says holds before it and after it, until another clip of
/// the track says something else about the same.
/// </summary>
public sealed class MotionClip : TimelineClip
{
    public Curve? Alpha { get; set; }
    /// <summary>Multiplies the colours of the element and of all below it.</summary>
    public Gradient? Color { get; set; }
    public Curve? Scale { get; set; }
    /// <summary>Scale across alone, as of a card that is turned over.</summary>
    public Curve? Width { get; set; }
    /// <summary>Distance from its place in canvas units, y up.</summary>
    public Curve? X { get; set; }
    public Curve? Y { get; set; }
    /// <summary>Degrees, to the left.</summary>
    public Curve? Turn { get; set; }
}
