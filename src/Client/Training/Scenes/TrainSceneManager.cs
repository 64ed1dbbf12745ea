namespace Skarn.Client;

/// <summary>Leads into training scenes and back into the lobby.</summary>
public sealed class TrainSceneManager : Component
{
    static TrainSceneManager? m_Current;

    TrainScene? m_TrainScene;

    static TrainSceneManager() => Application.Ended += static () => m_Current = null;

    /// <summary>Made when it is first asked for; it outlives all scenes.</summary>
    public static TrainSceneManager current
    {
        get
        {
            if (m_Current) return m_Current;
            var node = new Node("Train Scene Manager");
            node.KeepAcrossScenes();
            return m_Current = node.Add<TrainSceneManager>();
        }
    }

    public static bool IsTrainScene(string sceneName) => sceneName.Contains("Train");

    static bool m_TrainSceneLoading => GameManager.Instance.comingScene is { } scene && IsTrainScene(scene);

    /// <summary>Nothing while another one is there or on its way.</summary>
    public void EnterTrainScene(string key)
    {
        if (m_TrainScene || m_TrainSceneLoading) return;
        GameManager.Instance.LoadScene(key);
    }

    public void SetTrainScene(TrainScene? trainScene)
    {
        m_TrainScene = trainScene;
        m_TrainScene?.stopped += OnTrainScenePlayStop;
    }

    public void ExitTrainScenePlay()
    {
        if (m_TrainScene) m_TrainScene.Stop();
    }

    void OnTrainScenePlayStop()
    {
        m_TrainScene = null;
        // Else the scene of another state is on its way.
        if (GameManager.Instance.curState == GameState.Lobby) GameManager.Instance.LoadScene("Lobby");
    }
}
