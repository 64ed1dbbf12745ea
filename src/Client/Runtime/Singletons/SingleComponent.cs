namespace Skarn.Client;

/// <summary>A component that the current scene has once: everybody finds it here while it lives.</summary>
public abstract class SingleComponent<T> : Component where T : SingleComponent<T>
{
    /// <summary>The one that was created last.</summary>
    public static T? Instance;

    public static bool HasInstance() => Instance;

    protected override void OnCreated() => Instance = (T)this;

    // The next scene's may be there already.
    protected override void OnDestroyed()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
