namespace Skarn.Client;

public static partial class WindowDatabase
{
    /// <summary>Names of windows that shall be shown as soon as they are loaded, and where.</summary>
    static readonly HashSet<(GameState Place, string Name)> m_showRequestDict = [];

    /// <summary>The simple name of its class: that of its template, too.</summary>
    public static string GetWindowNameByType<T>() where T : Window => typeof(T).Name;

    // ---- without loading anything

    public static T? GetWindow<T>() where T : Window => GetWindowByName(GetWindowNameByType<T>()) as T;

    public static Window? GetWindowByName(string name) => name == "" ? null : Current.Windows.Find(window => window && window.Node.Name == name);

    public static void Do<T>(Action<T>? action) where T : Window
    {
        if (GetWindow<T>() is { } window) action?.Invoke(window);
    }

    // ---- showing and closing

    /// <summary>
    /// Shows the window, now or once it is loaded, and then hands it over. While it is being loaded, further calls are dropped.
    /// </summary>
    public static void ShowWindow<T>(Action<T>? action = null) where T : Window => ShowWindowByName(GetWindowNameByType<T>(), action);

    public static void ShowWindow(string name) => ShowWindowByName<Window>(name, null);

    public static void ShowWindowByName<T>(string name, Action<T>? action) where T : Window
    {
        if (GetWindowByName(name) is { } window) ShowThenDo(window, action);
        else LoadThenShow(name, action);
    }

    static void LoadThenShow<T>(string name, Action<T>? action) where T : Window
    {
        var request = (Place, name);
        if (!m_showRequestDict.Add(request)) return;
        WindowDoByName(name, window =>
        {
            // Somebody may have closed it before it was there.
            if (m_showRequestDict.Remove(request)) ShowThenDo(window, action);
        });
    }

    static void ShowThenDo<T>(Window window, Action<T>? action) where T : Window
    {
        // Something may have been opened over it since.
        if (window.IsShow) window.MoveToTop();
        else window.Show();
        // None when the template carries another class than its name says.
        action?.Invoke((window as T)!);
    }

    public static void CloseWindow<T>() where T : Window => CloseWindowByName(GetWindowNameByType<T>());
    public static void CloseWindow(string name) => CloseWindowByName(name);

    public static void CloseWindowByName(string name)
    {
        if (GetWindowByName(name) is { } window) window.Close();
        else m_showRequestDict.Remove((Place, name));
    }

    public static void SwitchShowCloseWindow<T>() where T : Window => SwitchShowCloseWindowByName(GetWindowNameByType<T>());

    public static void SwitchShowCloseWindowByName(string name)
    {
        if (GetWindowByName(name) is { } window) window.SwitchShowClose();
        else LoadThenShow<Window>(name, null);
    }

    // ---- screens

    public static void ShowScreen<T>() where T : Window => ShowScreen(GetWindowNameByType<T>());
    public static void ShowScreen(string name) => WindowDoByName(name, WindowScreenExtension.ShowScreen);
    public static void CloseScreen<T>() where T : Window => CloseScreen(GetWindowNameByType<T>());
    public static void CloseScreen(string name) => WindowDoByName(name, WindowScreenExtension.CloseScreen);
    public static void CloseAllScreen() => GetScreen().PopAll();
}
