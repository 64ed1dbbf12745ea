using System.Numerics;

namespace Skarn.Client;

/// <summary>A strip over which texts pass from right to left, one after the other.</summary>
public sealed class RollText : Component
{
    readonly List<RollTextItem> m_itemList = [];
    readonly Queue<Label> emptyTextQueue = [];
    readonly Queue<Label> runTextQueue = [];
    Label? m_newest;

    /// <summary>Units a second.</summary>
    public float rollSpeed = 10;
    /// <summary>Before the strip's right end, where texts begin.</summary>
    public float addSpace = 10;
    public Label? template;
    public Rect content = null!;
    /// <summary>Seen while texts pass.</summary>
    public Node? background;

    /// <summary>A text that waits. When it has passed often enough its place is free for another.</summary>
    sealed class RollTextItem
    {
        public int priority, count;
        public string text = "";
    }

    public void AddItem(int priority, string text, int count)
    {
        if (m_itemList.Find(item => item.count > 0 && item.priority == priority && item.text == text) is { } same)
        {
            same.count += count;
            return;
        }
        var free = m_itemList.Find(static item => item.count == 0);
        if (free == null) m_itemList.Add(free = new());
        (free.priority, free.text, free.count) = (priority, text, count);
    }

    public void Clear()
    {
        m_itemList.Clear();
        while (runTextQueue.Count > 0) Release();
    }

    void Release()
    {
        var label = runTextQueue.Dequeue();
        label.Node.Active = false;
        emptyTextQueue.Enqueue(label);
    }

    protected override void OnCreated() => template?.Node.Active = false;

    protected override void OnFrame()
    {
        background?.Active = runTextQueue.Count > 0;
        foreach (var label in runTextQueue) label.rect.anchoredPosition -= new Vector2(rollSpeed * Time.Delta, 0);
        if (runTextQueue.TryPeek(out var oldest) && oldest.rect.anchoredPosition.X <= -oldest.rect.width) Release();
        if (HasRoom && GetNextItem() is { } next) OnStartNewItemShow(next);
    }

    /// <summary>The last text has come in as a whole.</summary>
    bool HasRoom => runTextQueue.Count == 0 || m_newest!.rect.anchoredPosition.X <= content.width - m_newest.rect.width;

    RollTextItem? GetNextItem() => m_itemList.Where(static item => item.count > 0).MaxBy(static item => item.priority);

    void OnStartNewItemShow(RollTextItem item)
    {
        item.count--;
        if (!emptyTextQueue.TryDequeue(out var label))
        {
            if (template == null) return;
            label = template.Node.Clone(content.Node).Get<Label>()!;
            label.Node.Name = "Item";
        }
        label.text = item.text;
        label.rect.width = label.PreferredWidth;
        label.rect.anchoredPosition = new(content.width + addSpace, 0);
        label.Node.Active = true;
        runTextQueue.Enqueue(m_newest = label);
    }
}
