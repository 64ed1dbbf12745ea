namespace Skarn.Client;

/// <summary>Covers the screen while a training scene loads.</summary>
public sealed class TrainLoadingWindow : Window
{
    /// <summary>Seconds after which the scene comes without it.</summary>
    const float Patience = 3;

    /// <summary>Once in a process, before its first scene.</summary>
    public static void Initialize()
    {
        SceneLoadManager.sceneLoadStart += OnSceneLoadStart;
        SceneLoadManager.sceneLoadFinish += OnSceneLoadEnd;
        SceneLoadManager.sceneLoadFail += OnSceneLoadEnd;
    }

    static void OnSceneLoadStart(string sceneName)
    {
        if (!TrainSceneManager.IsTrainScene(sceneName)) return;
        SceneLoadManager.SetStartWaiting(true);
        CoroutineHandler.StartStaticCoroutine(GoOn(sceneName));
        WindowDatabase.ShowWindow<TrainLoadingWindow>(static _ =>
        {
            SceneLoadManager.SetStartWaiting(false);
            // The lobby's windows would stand over the training ground.
            WindowDatabase.CloseAllScreen();
        });
    }

    /// <summary>The window may never come, such as when the game's state changes meanwhile.</summary>
    static Steps GoOn(string sceneName)
    {
        yield return Wait.Seconds(Patience);
        if (!SceneLoadManager.IsDone && SceneLoadManager.ActiveSceneName == sceneName) SceneLoadManager.SetStartWaiting(false);
    }

    static void OnSceneLoadEnd(string sceneName)
    {
        if (TrainSceneManager.IsTrainScene(sceneName)) WindowDatabase.CloseWindow<TrainLoadingWindow>();
    }
}
