namespace Skarn.Client;

/// <summary>Finds pieces of UI by key: for timelines, the guide and whoever else has no reference to them.</summary>
public static class RuntimeUIManager
{
    static readonly OrderedDictionary<string, UIComponent> m_componentDict = [];
    static Action<string, UIComponent>? m_onUIComponentAdd;

    static RuntimeUIManager() => Application.Ended += static () =>
    {
        m_componentDict.Clear();
        (m_onUIComponentAdd, onUIComponentRemove) = (null, null);
    };

    /// <summary>A new handler first hears of all that are there already.</summary>
    public static event Action<string, UIComponent>? onUIComponentAdd
    {
        add
        {
            foreach (var (key, component) in m_componentDict.ToArray()) value?.Invoke(key, component);
            m_onUIComponentAdd += value;
        }
        remove => m_onUIComponentAdd -= value;
    }

    /// <summary>Also for one whose key another takes.</summary>
    public static event Action<string, UIComponent>? onUIComponentRemove;

    public static UIComponent? GetUIComponent(string key)
    {
        if (!m_componentDict.TryGetValue(key, out var component)) return null;
        if (component) return component;
        m_componentDict.Remove(key);
        return null;
    }

    public static T? GetUIComponent<T>(string key) where T : class => GetUIComponent(key)?.Get<T>();

    public static void AddUIComponent(string key, UIComponent? component)
    {
        if (key == "" || !component) return;
        if (m_componentDict.TryGetValue(key, out var former) && former) Listeners.Call(onUIComponentRemove, listener => listener(key, former));
        m_componentDict[key] = component;
        Listeners.Call(m_onUIComponentAdd, listener => listener(key, component));
    }

    /// <summary>Nothing when the key belongs to another by now.</summary>
    public static void RemoveUIComponent(string key, UIComponent component)
    {
        if (!m_componentDict.TryGetValue(key, out var known) || known && known != component) return;
        m_componentDict.Remove(key);
        Listeners.Call(onUIComponentRemove, listener => listener(key, component));
    }

    public static void Play(string key, string playableName) => GetUIComponent(key)?.Play(playableName);
    public static void Stop(string key, string playableName) => GetUIComponent(key)?.Stop(playableName);
}
