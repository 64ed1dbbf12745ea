namespace Skarn.Client;

/// <summary>Turns a running game loop into this game.</summary>
public static class ClientStart
{
    static ClientStart()
    {
        AssetTypes.AddFrom(typeof(ClientStart).Assembly);
        StartUp.Add(ObjectPoolDatabase.Init, VisualManager.Init);
    }

    /// <summary>Brings in the scene with which everything begins. It stands alone: the way to other content opens in it.</summary>
    public static void Run()
    {
        const string name = "scenes/start";
        new BundleSet().Open(name, File.ReadAllBytes(Path.Combine(AppFolders.Content, name)))!.LoadScene("Start");
    }
}
