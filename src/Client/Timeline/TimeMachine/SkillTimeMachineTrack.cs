namespace Skarn.Client;

/// <summary>Holds the time at its clip, or plays the clip round and round, for as long as a skill of the model waits. Then the time goes on behind the clip.</summary>
public sealed class SkillTimeMachineTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);

    // One clip is enough: of several the last counts.
    protected override TrackMixer? CreateMixer(Director director) =>
        Clips.OfType<SkillTimeMachineClip>().LastOrDefault() is { key: not "" } clip ? new SkillTimeMachineMixerBehaviour(clip.key, clip.isLoop, clip.Start, clip.End, clip.loopEndTimeOffset) : null;

    sealed class SkillTimeMachineMixerBehaviour(string skillKey, bool isLoop, double waitTime, double waitOverTime, double loopEndTimeOffset) : TrackMixer
    {
        bool isWaiting = true;

        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            if (!isWaiting || (bound as Node)?.Get<ICheckSkillState>() is not { } skills) return;
            if (!skills.CheckIfSkillWait(skillKey))
            {
                isWaiting = false;
                Director.Time = waitOverTime;
            }
            else if (Director.Time >= (isLoop ? waitOverTime - loopEndTimeOffset : waitTime))
            {
                Director.Time = waitTime;
            }
        }
    }
}

public sealed class SkillTimeMachineClip : TimelineClip
{
    /// <summary>The skill's name.</summary>
    public string key = "";
    public bool isLoop;

    /// <summary>Seconds at the clip's end that the rounds leave out.</summary>
    public double loopEndTimeOffset = 0.1;
}

public interface ICheckSkillState
{
    /// <summary>The skill is being charged, or its release has not come yet.</summary>
    bool CheckIfSkillWait(string key);
}
