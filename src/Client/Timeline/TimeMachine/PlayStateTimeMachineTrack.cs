/*
 * Jumps in its first bound frame to the clip whose state the bound PlayStateBehaviour holds, and
 * stops the director once that clip is over. The mixer gathers start and end by state when it is
 * made; of several clips with one state the last counts.
 */
namespace Skarn.Client;

/// <summary>Plays only the clip of the state that is set; all of the timeline when no clip has that state.</summary>
public sealed class PlayStateTimeMachineTrack : TimelineTrack
{
    public override Type OutputType => typeof(PlayStateBehaviour);

    protected override TrackMixer CreateMixer(Director director) => new PlayStateTimeMachineMixerBehaviour(this);

    sealed class PlayStateTimeMachineMixerBehaviour(PlayStateTimeMachineTrack track) : TrackMixer
    {
        readonly Dictionary<int, (double Start, double Over)> stateTimes = track.Clips.OfType<PlayStateTimeMachineClip>()
            .GroupBy(static clip => clip.state).ToDictionary(static clips => clips.Key, static clips => (clips.Last().Start, clips.Last().End));

        bool firstFrame = true;

        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            if (bound is not PlayStateBehaviour { director: { } director } behaviour) return;
            // A state without a clip gives 0 for both: the timeline starts at 0, and as over is
            // not above 0 it is not stopped here.
            var (start, over) = stateTimes.GetValueOrDefault(behaviour.state);
            if (firstFrame) director.Time = start;
            else if (over > 0 && director.Time >= over) director.Stop();
            firstFrame = false;
        }
    }
}

public sealed class PlayStateTimeMachineClip : TimelineClip
{
    public int state;
}
