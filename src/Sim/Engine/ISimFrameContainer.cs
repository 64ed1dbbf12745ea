namespace Skarn.Sim;

/// <summary>Where the engine takes its input frames from. Called on the engine's thread while frames still arrive.</summary>
public interface ISimFrameContainer
{
    /// <summary>One more than the highest frame that has arrived; frames before it may be missing.</summary>
    int FrameCount { get; }

    /// <summary>The buffer that holds the frame's bytes, or none while the frame is missing.</summary>
    byte[]? GetFrame(int frame, out int start, out int length);
}
