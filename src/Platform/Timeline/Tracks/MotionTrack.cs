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
