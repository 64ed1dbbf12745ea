namespace Skarn.Platform;

/// <summary>
/// What a routine can wait for: <c>yield return null</c> waits for the next frame, anything else until it is done.
/// </summary>
public interface IWait
{
    bool IsDone { get; }
}
