/*
 * Holds a timeline at a clip's start until the clip's Objective completes, then jumps to the
 * clip's end. The objective's node is switched off when the graph starts and on when the clip
 * starts. Completion only clears a flag, which the next frame acts on.
 */
namespace Skarn.Client;

/// <summary>Its clips hold the scene's timeline until a task is done.</summary>
public sealed class ObjectivePlayableTrack : TimelineTrack;

public sealed class ObjectiveWaitCompleteClip : TimelineClip
{
    /// <summary>The reference that leads to the task.</summary>
    public string objectiveRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        director.Resolve<Objective>(objectiveRef) is { } objective ? new ObjectiveWaitCompleteBehaviour(objective, Start, End) : null;

    sealed class ObjectiveWaitCompleteBehaviour(Objective objective, double start, double end) : ClipBehaviour
    {
        bool m_Waiting = true, m_Playing = true;

        // Its conditions start when it is switched on.
        protected override void OnGraphStarted() => objective.Node.Active = false;

        protected override void OnClipStarted()
        {
            m_Waiting = m_Playing = true;
            // Reset before the node goes on, since ObjectiveKillEnemies ignores kills while this
            // is set.
            objective.isCompleted = false;
            objective.onCompleted += OnCompleted;
            objective.Node.Active = true;
        }

        void OnCompleted(Objective completed) => m_Waiting = false;

        protected override void OnFrame(object? bound, PlayingClip clip)
        {
            if (!m_Playing) return;
            if (!m_Waiting)
            {
                Director.Time = end;
                m_Playing = false;
            }
            else if (Director.Time >= start)
            {
                // With a clip from 4 to 6, a time of 4.02 is put back to 4 while waiting.
                Director.Time = start;
            }
        }

        protected override void OnClipStopped() => objective.onCompleted -= OnCompleted;
    }
}
