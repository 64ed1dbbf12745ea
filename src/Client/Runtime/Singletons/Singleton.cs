namespace Skarn.Client;

/// <summary>One plain object for the whole run, made when it is first asked for.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    static T? _instance;
    static readonly Lock _lock = new();

    static Singleton() => Application.Ended += static () => _instance = null;

    /// <summary>None from the moment in which the program ends. The first request of all comes from the main thread.</summary>
    public static T Instance => Application.IsRunning ? _instance ?? Create() : null!;

    public static bool HasInstance() => _instance != null;

    static T Create()
    {
        lock (_lock)
        {
            if (_instance != null) return _instance;
            // Known before Init: what Init calls may ask for this object.
            _instance = new T();
            SingletonManager.Instance.shutCallbacks += _instance.Shut;
            _instance.Init();
            return _instance;
        }
    }

    /// <summary>Once, right after it was made.</summary>
    protected virtual void Init() { }

    /// <summary>Once, when the program ends.</summary>
    protected virtual void Shut() { }
}
