namespace Skarn.Client;

/// <summary>What the operators have to say, one text after the other, before the first login.</summary>
public sealed class TezarCoverBroadCastWindow : Window
{
    readonly Queue<string> coverBroadCastItems = [];
    Action OnFinish = null!;

    /// <summary>Shown when there is something to read.</summary>
    public Node frame = null!;
    public Label? textContent;
    public Button btnNext = null!;

    protected override void OnInit() => btnNext.onClick += ShowContent;

    public void Show(Action on_finish)
    {
        OnFinish = on_finish;
        WebGameApiManager.Instance.QueryCoverBroadCast(answer =>
        {
            if (answer.res != 0)
            {
                // The template says so.
                Logger.Error("QueryCoverBroadCast failed, " + answer.msg);
                frame.Active = true;
                return;
            }
            foreach (var item in answer.items) coverBroadCastItems.Enqueue(item);
            ShowContent();
        });
    }

    void ShowContent()
    {
        if (coverBroadCastItems.TryDequeue(out var item))
        {
            frame.Active = true;
            textContent?.text = item;
            return;
        }
        Close();
        OnFinish();
    }
}
