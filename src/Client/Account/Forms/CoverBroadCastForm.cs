/*
 * Fetches the operators' texts into a queue and shows them singly, each press of btnNext taking
 * the next. When the queue is empty the form hides and calls OnFinish, which lets the login go on.
 */
namespace Skarn.Client;

/// <summary>What the operators have to say, one text after the other, before anybody logs in.</summary>
public sealed class CoverBroadCastForm : LoginForm
{
    readonly Queue<string> coverBroadCastItems = [];
    Action OnFinish = null!;

    public Label? textContent;
    public Button btnNext = null!;

    protected override void OnCreated() => btnNext.onClick += ShowContent;

    public void Show(Action onFinish)
    {
        OnFinish = onFinish;
        manager.QueryCoverBroadCast(items =>
        {
            coverBroadCastItems.Clear();
            // A null list counts as empty, so a failed query does not hold up the player.
            foreach (var item in items ?? []) coverBroadCastItems.Enqueue(item);
            ShowContent();
        });
    }

    void ShowContent()
    {
        // With two texts, the first press shows the second and the next press finishes. With none,
        // OnFinish runs at once.
        var hasMore = coverBroadCastItems.TryDequeue(out var item);
        Node.Active = hasMore;
        if (hasMore) textContent?.text = item!;
        else OnFinish();
    }
}
