/*
 * Lets a tap jump the director to the end of a playing clip. The mixer reads the tap from the
 * bound ReceiveShowBehaviour and resets it when it is used, so that one tap ends one clip.
 */
namespace Skarn.Client;

/// <summary>Its clips end with a tap.</summary>
public sealed class ReceiveTimeMachineTrack : TimelineTrack
{
    public override Type OutputType => typeof(ReceiveShowBehaviour);

    protected override TrackMixer CreateMixer(Director director) => new Mixer();

    sealed class Mixer : TrackMixer
    {
        TimelineClip? m_Skipped;

        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            foreach (var playing in clips)
            {
                if (playing.Weight <= 0 || playing.Clip is not ReceiveTimeMachineClip clip || clip == m_Skipped || bound is not ReceiveShowBehaviour show) continue;
                if (show.canSkipPlaying)
                {
                    show.ResetSkip();
                    // Without this the same clip, if still listed at its end, could use up the
                    // next tap.
                    m_Skipped = clip;
                    Director.Time = clip.End;
                }
                else if (clip.stopOnStart && Director.Time > clip.Start)
                {
                    // With a start of 2, a time of 2.03 goes back to 2 in each frame until the
                    // tap.
                    Director.Time = clip.Start;
                }
            }
        }
    }
}

public sealed class ReceiveTimeMachineClip : TimelineClip
{
    /// <summary>Nothing moves on before the tap. Without it a tap only cuts the clip short.</summary>
    public bool stopOnStart;
}
