namespace Skarn.Client;

/// <summary>Turns a running game loop into this game.</summary>
public static class ClientStart
{
    static ClientStart()
    {
        AssetTypes.AddFrom(typeof(ClientStart).Assembly);
        StartUp.Add(LODManager.Initialize, ObjectPoolDatabase.Init, AudioDatabase.Init, VisualManager.Init, RoleVisualDatabase.Init, SkinVisualDatabase.Init,
            StageManager.Init, RoleShowManager.Init, ActionManager.Init,
            SimpleEffectDatabase.Init, BulletVisualConfig.Init, BattleLoadingWindow.Initialize,
            TrainLoadingWindow.Initialize);
    }

    /// <summary>Brings in the scene with which everything begins. It stands alone: the way to other content opens in it. Throws a <see cref="StartFault"/> without it.</summary>
    public static void Run()
    {
        const string name = "scenes/start";
        // Only the console hears it until the scene opens the log file.
        Logger.SetLogger(CustomLogger.LoggerHandler);
        var file = Path.Combine(AppFolders.Content, name);
        if (!File.Exists(file) || new BundleSet().Open(name, File.ReadAllBytes(file)) is not { } start) throw StartFault.Content(file);
        start.LoadScene("Start");
    }
}
