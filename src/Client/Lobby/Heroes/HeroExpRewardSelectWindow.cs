namespace Skarn.Client;

/// <summary>Asks which hero gets an experience that the player has won. Open it by <see cref="ShowSelect"/>.</summary>
public sealed class HeroExpRewardSelectWindow : Window
{
    sealed record Question(string Id, int Amount, Action<int> Callback);

    /// <summary>The first is being asked. Each is answered once.</summary>
    static readonly Queue<Question> m_Waiting = new();

    readonly HeroExpRewardSelectWindowData m_Data = new();

    static HeroExpRewardSelectWindow() => Application.Ended += m_Waiting.Clear;

    public HeroExpRewardSelectWindowData data => m_Data;

    /// <summary>Calls back with the hero's number, or -1 when the player chose none.</summary>
    public static void ShowSelect(string id, int amount, Action<int> callback)
    {
        m_Waiting.Enqueue(new(id, amount, callback));
        if (m_Waiting.Count == 1) CoroutineHandler.StartStaticCoroutine(Ask());
    }

    static Steps Ask()
    {
        while (m_Waiting.TryPeek(out var question))
        {
            // Loaded first: so it is there at once, or cannot be had.
            yield return CoroutineHandler.StartStaticCoroutine(WindowDatabase.LoadWindowPrefab<HeroExpRewardSelectWindow>(static _ => { }));
            HeroExpRewardSelectWindow? window = null;
            if (WindowDatabase.GetPrefab(nameof(HeroExpRewardSelectWindow))) WindowDatabase.ShowWindow<HeroExpRewardSelectWindow>(shown => window = shown);
            if (window) window.data.Refresh(question.Id, question.Amount, question.Callback);
            else question.Callback(-1);
            while (window) yield return null;
            m_Waiting.TryDequeue(out _);
        }
    }

    protected override void OnInit()
    {
        m_Data.onSure += Close;
        m_Data.BindDataToGameObject(Node);
    }

    protected override void OnClose() => m_Data.OnClose();
}
