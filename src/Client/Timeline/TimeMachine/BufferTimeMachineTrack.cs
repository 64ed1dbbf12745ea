/*
 * Pauses or resumes the timeline by whether a clip's condition holds on the bound node. In each
 * frame the mixer takes the first clip that has weight, asks its ConditionMet with the node's
 * ICheckBufferState, and carries out trueAction or falseAction. The moment of a pause stays in
 * pauseTime from frame to frame until a Resume clears it.
 */
namespace Skarn.Client;

/// <summary>Holds the time while a buffer is, or is not, on the model.</summary>
public sealed class BufferTimeMachineTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);

    protected override TrackMixer CreateMixer(Director director) => new BufferTimeMachineMixerBehaviour();
}

sealed class BufferTimeMachineMixerBehaviour : TrackMixer
{
    double? pauseTime;

    protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
    {
        foreach (var playing in clips)
        {
            if (playing.Weight <= 0 || playing.Clip is not BufferTimeMachineClip clip) continue;
            HandleAction(clip.ConditionMet((bound as Node)?.Get<ICheckBufferState>()) ? clip.trueAction : clip.falseAction);
            return;
        }
    }

    void HandleAction(BufferTimeMachineClip.Action action)
    {
        // The first Pause stores the time, say 2.5, and the following ones set the director back
        // to 2.5. None neither holds the time nor forgets the stored one.
        if (action == BufferTimeMachineClip.Action.Resume) pauseTime = null;
        else if (action == BufferTimeMachineClip.Action.Pause) Director.Time = pauseTime ??= Director.Time;
    }
}

public sealed class BufferTimeMachineClip : TimelineClip
{
    public enum Condition { Always, Never, BufferAlive }

    public enum Action { None, Pause, Resume }

    public Condition condition;

    /// <summary>The buffer.</summary>
    public string key = "";
    public Action trueAction, falseAction;

    /// <summary>
    /// Without a checker BufferAlive counts as not met, so falseAction is taken.
    /// </summary>
    internal bool ConditionMet(ICheckBufferState? checker) =>
        condition == Condition.Always || (condition == Condition.BufferAlive && checker?.CheckBufferAlive(key) == true);
}

public interface ICheckBufferState
{
    /// <summary>The model carries the buffer.</summary>
    bool CheckBufferAlive(string key);
}
