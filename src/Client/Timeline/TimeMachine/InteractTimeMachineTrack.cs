/*
 * Moves the director between a Wait clip and an Interact clip by what the bound InteractUser
 * reports. The mixer reads the times of both clips once, when it is made, and keeps its state
 * between frames. It stays Empty until the time reaches the wait clip, then in Wait until a touch,
 * then in Interact until that clip is nearly over, and then goes back to Wait.
 */
namespace Skarn.Client;

/// <summary>Waits in one clip until a player touches the thing, then plays another one and waits again.</summary>
public sealed class InteractTimeMachineTrack : TimelineTrack
{
    public override Type OutputType => typeof(InteractUser);

    /// <summary>
    /// Both a clip to wait in and one to play are needed, so with fewer than two there is no mixer.
    /// </summary>
    protected override TrackMixer? CreateMixer(Director director) => Clips.Count >= 2 ? new InteractTimeMachineMixerBehaviour(this) : null;

    sealed class InteractTimeMachineMixerBehaviour : TrackMixer
    {
        /// <summary>Turns back a little before the end: at the end something else may begin.</summary>
        const float PlayedShare = 0.99f;

        readonly double m_waitStartTime, m_waitEndTime, m_interactStartTime, m_interactEndTime;
        readonly bool m_waitLoop;
        InteractTimeMachineClip.State m_curState;

        public InteractTimeMachineMixerBehaviour(InteractTimeMachineTrack track)
        {
            foreach (var clip in track.Clips.OfType<InteractTimeMachineClip>())
            {
                // A clip from 4 to 6 seconds counts as over at 4 + 2 * 0.99 = 5.98.
                var end = clip.Start + clip.Duration * PlayedShare;
                // Of two clips with the same state the later one in the list counts.
                if (clip.state == InteractTimeMachineClip.State.Wait) (m_waitStartTime, m_waitEndTime, m_waitLoop) = (clip.Start, end, clip.loop);
                else if (clip.state == InteractTimeMachineClip.State.Interact) (m_interactStartTime, m_interactEndTime) = (clip.Start, end);
            }
        }

        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            if (bound is not InteractUser user) return;
            var time = Director.Time;
            switch (m_curState)
            {
                case InteractTimeMachineClip.State.Interact when time >= m_interactEndTime:
                    Enter(InteractTimeMachineClip.State.Wait, m_waitStartTime);
                    break;
                // Stands before the check for the end of the wait, so a touch wins when both fall
                // in one frame. The touch is reset here because it would otherwise start another
                // round as soon as Wait returns.
                case InteractTimeMachineClip.State.Wait when user.CheckIfInteract():
                    Enter(InteractTimeMachineClip.State.Interact, m_interactStartTime);
                    user.ResetInteract();
                    break;
                case InteractTimeMachineClip.State.Wait when time >= m_waitEndTime:
                    Director.Time = m_waitLoop ? m_waitStartTime : m_waitEndTime;
                    break;
                // Only the state changes here: the time already runs inside the wait clip or past
                // its start.
                case InteractTimeMachineClip.State.Empty when time >= m_waitStartTime:
                    m_curState = InteractTimeMachineClip.State.Wait;
                    break;
            }
        }

        void Enter(InteractTimeMachineClip.State state, double time) => (m_curState, Director.Time) = (state, time);
    }
}

public sealed class InteractTimeMachineClip : TimelineClip
{
    public enum State { Empty, Wait, Interact }

    public State state;

    /// <summary>Waits in rounds; else at the clip's end.</summary>
    public bool loop;
}
