namespace Skarn.Client;

/// <summary>A component of which one, the first, stays for the whole run.</summary>
public abstract class SingletonDontDestroy<T> : Component where T : SingletonDontDestroy<T>
{
    static T? instance;

    /// <summary>None, with an error in the log, before a scene has brought it.</summary>
    public static T Instance
    {
        get
        {
            if (HasInstance()) return instance!;
            Logger.Error("单件不存在" + typeof(T).FullName);
            return null!;
        }
    }

    public static bool HasInstance() => instance;

    protected sealed override void OnCreated()
    {
        if (HasInstance())
        {
            Logger.Error("单件有多个实例： " + Node.Name);
            return;
        }
        instance = (T)this;
        Node.KeepAcrossScenes();
    }
}
