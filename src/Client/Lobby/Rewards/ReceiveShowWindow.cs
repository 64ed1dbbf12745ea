namespace Skarn.Client;

/// <summary>Shows what the player has got, one thing after another. It opens by <see cref="Show"/> and closes by itself.</summary>
public sealed class ReceiveShowWindow : Window
{
    sealed record Rewards(Queue<ReceiveRewardData?> Datas, Action? Callback);

    // Two gifts may come at once: the second follows the first.
    static readonly Queue<Rewards> m_Waiting = new();

    static ReceiveShowWindow() => Application.Ended += m_Waiting.Clear;

    readonly ReceiveShowWindowData m_Data = new();
    Routine? m_Playing;

    /// <summary>The callback is called after the last of these.</summary>
    public static void Show(IEnumerable<ReceiveRewardData?> datas, Action? callback)
    {
        m_Waiting.Enqueue(new(new(datas), callback));
        ShowWaiting();
    }

    /// <summary>Goes on with what another scene has cut short.</summary>
    public static void ShowWaiting()
    {
        if (m_Waiting.Count > 0) WindowDatabase.ShowWindow<ReceiveShowWindow>(static window => window.m_Playing ??= window.StartRoutine(window.PlayAll()));
    }

    protected override void OnInit() => BindableDataExtension.BindDataToGameObject(m_Data, Node);

    Steps PlayAll()
    {
        while (m_Waiting.TryPeek(out var rewards))
        {
            while (rewards.Datas.TryPeek(out var data))
            {
                if (data != null)
                {
                    m_Data.Set(data);
                    data.Play();
                    while (data.playing) yield return null;
                    data.Stop();
                }
                rewards.Datas.Dequeue();
            }
            m_Waiting.Dequeue();
            var isLast = m_Waiting.Count == 0;
            if (isLast)
            {
                m_Playing = null;
                Close();
            }
            rewards.Callback?.Invoke();
            // What the callback may show begins anew.
            if (isLast) yield break;
        }
    }

    /// <summary>Whoever waits for the end of a show goes with the scene. The gifts themselves are shown another time.</summary>
    protected override void OnShut()
    {
        var left = m_Waiting.Where(static rewards => rewards.Callback == null).ToList();
        m_Waiting.Clear();
        left.ForEach(m_Waiting.Enqueue);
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
