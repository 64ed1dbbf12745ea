namespace Skarn.Client;

/// <summary>Tells the singletons of the end, in the order in which they were made.</summary>
public sealed class SingletonManager : Component
{
    static SingletonManager? _instance;

    public static SingletonManager Instance
    {
        get
        {
            if (_instance) return _instance!;
            _instance = new Node("SingletonManager").Add<SingletonManager>();
            _instance.Node.KeepAcrossScenes();
            return _instance;
        }
    }

    public event Action? shutCallbacks;

    protected override void OnDestroyed() => shutCallbacks?.Invoke();
}
