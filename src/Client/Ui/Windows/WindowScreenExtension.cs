namespace Skarn.Client;

public static class WindowScreenExtension
{
    public static void ShowScreen(Window window)
    {
        window.isScreen = true;
        WindowDatabase.GetScreen().Push(window);
    }

    /// <summary>Nothing when another screen covers it.</summary>
    public static void CloseScreen(Window window) => WindowDatabase.GetScreen().Close(window);
}
