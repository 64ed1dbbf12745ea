namespace Skarn.Client;

public static partial class WindowDatabase
{
    public const string AssetBundlePath = "windows/";

    /// <summary>
    /// Hands over the window, which stays hidden if it has to be loaded first. Nothing when there is none of that name, or when the player has gone
    /// elsewhere meanwhile: a window of a battle must not follow him home.
    /// </summary>
    public static void WindowDoByName(string name, Action<Window>? action)
    {
        if (GetWindowByName(name) is { } window)
        {
            action?.Invoke(window);
            return;
        }
        var place = Place;
        CoroutineHandler.StartStaticCoroutine(LoadWindowPrefab(name, template =>
        {
            if (Place == place) Take(name, template, action);
        }));
    }

    /// <summary>Hands over the window in whatever state the game is by then.</summary>
    public static Steps LoadWindow(string name, Action<Window>? callback) => LoadWindowPrefab(name, template => Take(name, template, callback));

    static void Take(string name, Window template, Action<Window>? callback)
    {
        // Another load may have been faster.
        var window = GetWindowByName(name) ?? CreateWindow<Window>(template);
        if (window) callback?.Invoke(window);
    }

    public static Steps LoadWindowPrefab<T>(Action<Window> callback) where T : Window => LoadWindowPrefab(GetWindowNameByType<T>(), callback);

    public static Steps LoadWindowPrefab(string name, Action<Window> callback)
    {
        if (GetPrefab(name) is { } known)
        {
            callback(known);
            yield break;
        }
        var bundle = AssetBundlePath + name.ToLowerInvariant();
        var load = AssetBundleManager.LoadAssetAsync(bundle, name, typeof(Template));
        yield return load;
        var template = load.GetAsset<Template>()?.Root.Get<Window>();
        AssetBundleManager.UnloadAssetBundle(bundle);
        if (template == null) yield break;
        // By this name its copies are found.
        template.Node.Name = name;
        AddPrefab(name, template);
        callback(template);
    }

    public static Window? GetPrefab(string name) => Current.Prefabs.GetValueOrDefault(name);

    public static void AddPrefab(string name, Window? template)
    {
        if (name != "" && template) Current.Prefabs[name] = template;
    }

    /// <summary>A hidden copy on the game state's canvas for its order, or on a canvas that the template brings along.</summary>
    public static T? CreateWindow<T>(Window? template) where T : Window
    {
        if (!template) return null;
        if (GetWindow<T>() is { } living) return living;
        if (template.Node.Get<Canvas>()) return Copy<T>(template, GetRoot(), null);
        var canvas = CanvasOf(template.orderInLayer);
        return Copy<T>(template, canvas.Node, canvas);
    }

    public static T? CreateWindow<T>(Window? template, Canvas canvas) where T : Window =>
        template ? GetWindow<T>() ?? Copy<T>(template, canvas.Node, canvas) : null;

    static T? Copy<T>(Window template, Node parent, Canvas? canvas) where T : Window
    {
        var copy = template.Node.Clone(parent).Get<Window>()!;
        if (canvas == null) SyncCanvasValue(copy.canvas);
        else copy.canvas = canvas;
        return copy as T;
    }

    /// <summary>For windows that came with a scene.</summary>
    public static void MoveWindowInUIRoot(Window window)
    {
        if (window.Node.Get<Canvas>() is { } own)
        {
            window.Node.SetParent(GetRoot());
            SyncCanvasValue(own);
        }
        else
        {
            window.canvas = CanvasOf(window.orderInLayer);
            window.Node.SetParent(window.canvas.Node);
        }
    }
}
