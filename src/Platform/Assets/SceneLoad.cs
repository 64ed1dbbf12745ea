namespace Skarn.Platform;

/// <summary>A scene on its way in. When it is done the scene stands in place of the former one and its components are awake.</summary>
public sealed class SceneLoad : IWait
{
    public bool IsDone { get; internal set; }
    /// <summary>The scene was missing or broken: the former one still stands.</summary>
    public bool HasFailed { get; internal set; }
    public float Progress { get; internal set; }
}
