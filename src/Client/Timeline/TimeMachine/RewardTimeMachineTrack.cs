namespace Skarn.Client;

/// <summary>Marks sections of a reward show. They do not hold its time: no buffer decides there.</summary>
public sealed class RewardTimeMachineTrack : TimelineTrack
{
    public override Type OutputType => typeof(ReceiveShowBehaviour);

    protected override TrackMixer CreateMixer(Director director) => new BufferTimeMachineMixerBehaviour();
}

public sealed class RewardTimeMachineClip : TimelineClip;
