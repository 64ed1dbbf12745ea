namespace Skarn.Client;

public sealed class TimeMachineClip : TimelineClip
{
    public enum TimeMachineAction
    {
        /// <summary>Does nothing but be found by its label.</summary>
        Marker,
        JumpToTime,
        JumpToMarker,

        /// <summary>Holds the time until the timeline is stopped.</summary>
        Pause,

        /// <summary>Does nothing.</summary>
        Stop,
    }

    public enum Condition { Always, Never }

    public TimeMachineAction action;
    public Condition condition;

    /// <summary>Of two marks with one label the first counts.</summary>
    public string markerLabel = "";

    /// <summary>An unknown label is the beginning.</summary>
    public string markerToJumpTo = "";
    public float timeToJumpTo;
}
