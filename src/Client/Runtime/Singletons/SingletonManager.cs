namespace Skarn.Client;

/// <summary>Tells the singletons of the end, in the order in which they were made.</summary>
public sealed class SingletonManager : Component
{
    static SingletonManager? _instance;

    public static SingletonManager Instance => LastingComponent.Get(ref _instance);

    public event Action? shutCallbacks;

    protected override void OnDestroyed() => shutCallbacks?.Invoke();
}
