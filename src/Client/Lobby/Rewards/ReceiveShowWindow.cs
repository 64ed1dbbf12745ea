namespace Skarn.Client;

/// <summary>Shows what the player has got, one thing after another. It opens by <see cref="Show"/> and closes by itself.</summary>
public sealed class ReceiveShowWindow : Window
{
    /// <summary>What comes together. It is looked at when its turn has come: nothing is known of any item before the first visit to the lobby.</summary>
    sealed class Rewards(IEnumerable<ReceiveRewardData?> datas, Action? callback)
    {
        public Queue<ReceiveRewardData?> Datas => field ??= new(datas);
        public Action? Callback => callback;
    }

    // Two gifts may come at once, or in the middle of a battle.
    static readonly Queue<Rewards> m_Waiting = new();

    static ReceiveShowWindow()
    {
        Application.Ended += static () =>
        {
            m_Waiting.Clear();
            isHeld = false;
        };
        SceneLoadManager.sceneLoadFinish += OnSceneLoadFinish;
    }

    readonly ReceiveShowWindowData m_Data = new();

    /// <summary>The party behind the rewards. Those who stand on the stage have a scene of their own.</summary>
    public Node back = null!;

    Routine? m_Playing;
    ReceiveRewardData? m_Shown;
    bool m_HasEnded;

    /// <summary>Lets gifts wait while something else is to be seen first.</summary>
    public static bool isHeld
    {
        get;
        set
        {
            field = value;
            ShowWaiting();
        }
    }

    /// <summary>Something is being shown, or waits for it.</summary>
    public static bool isBusy => m_Waiting.Count > 0 || WindowDatabase.GetWindow<ReceiveShowWindow>();

    /// <summary>At home; after a battle only when the result waits for it.</summary>
    static bool CanShow => !isHeld && SceneLoadManager.IsDone && SceneLoadManager.ActiveSceneName switch
    {
        "Lobby" => true,
        "Result" => m_Waiting.Any(static rewards => rewards.Callback != null),
        _ => false,
    };

    /// <summary>After whatever is being shown. The callback is called when the last of these has ended.</summary>
    public static void Show(IEnumerable<ReceiveRewardData?> datas, Action? callback)
    {
        m_Waiting.Enqueue(new(datas, callback));
        ShowWaiting();
    }

    static void ShowWaiting()
    {
        if (m_Waiting.Count > 0 && CanShow) WindowDatabase.ShowWindow<ReceiveShowWindow>(static window => window.Begin());
    }

    static void OnSceneLoadFinish(string sceneName)
    {
        // The next one to log in may be somebody else.
        if (sceneName == "Login") m_Waiting.Clear();
        ShowWaiting();
    }

    protected override void OnInit() => m_Data.BindDataToGameObject(Node);

    /// <summary>It may have been loaded too late.</summary>
    protected override bool OnPreShow() => CanShow;

    void Begin()
    {
        if (IsShow && !m_HasEnded) m_Playing ??= StartRoutine(PlayAll());
    }

    Steps PlayAll()
    {
        while (m_Waiting.TryPeek(out var rewards))
        {
            while (rewards.Datas.TryPeek(out m_Shown))
            {
                if (m_Shown != null)
                {
                    m_Data.Set(m_Shown);
                    m_Shown.Play();
                    while (m_Shown.playing) yield return null;
                    m_Shown.Stop();
                }
                rewards.Datas.Dequeue();
            }
            m_Waiting.Dequeue();
            m_HasEnded = m_Waiting.Count == 0;
            if (m_HasEnded) Close();
            rewards.Callback?.Invoke();
            if (m_HasEnded) yield break;
        }
    }

    protected override void OnShut()
    {
        if (!m_HasEnded)
        {
            // Another scene has cut it short. Whoever waits for the end has gone as well, but gifts are shown another time.
            m_Shown?.Stop();
            var gifts = m_Waiting.Where(static rewards => rewards.Callback == null).ToList();
            m_Waiting.Clear();
            gifts.ForEach(m_Waiting.Enqueue);
        }
        // What has come while it closed.
        ShowWaiting();
    }
}

/// <summary>Hands the view the thing that is shown now.</summary>
public sealed class ReceiveShowWindowData : BindableDataProvider
{
    ReceiveRewardData? m_Data;

    public void Set(ReceiveRewardData data)
    {
        m_Data = data;
        SetChanged("Data");
    }

    public override IBindableDataProvider? GetData(string key) => key == "Data" ? m_Data : null;
}
