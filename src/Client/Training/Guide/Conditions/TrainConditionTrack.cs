namespace Skarn.Client;

/// <summary>Says when a guide can begin: all of its clips must hold. It plays nothing.</summary>
public sealed class TrainConditionTrack : TimelineTrack;

/// <summary>One condition under which a guide begins. Its place on the timeline means nothing.</summary>
public abstract class TrainConditionAsset : TimelineClip
{
    public abstract bool Check();

    protected static QxObject? Player => NetManager.Instance.netMainPlayer;
}
