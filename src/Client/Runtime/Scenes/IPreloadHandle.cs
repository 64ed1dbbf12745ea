namespace Skarn.Client;

/// <summary>A component of a new scene that has something to prepare before anybody sees it.</summary>
public interface IPreloadHandle
{
    /// <summary>Calls <see cref="PreloadManager.Add"/>; the component does so when it wakes.</summary>
    void Register();
    Steps Preload();
    /// <summary>From 0 to 1.</summary>
    float Progress { get; }
}
