namespace Skarn.Client;

/// <summary>Short notices that come and go by themselves: so many at once, the others wait, and none stands there twice.</summary>
public sealed class PopItemControl : Component
{
    readonly Queue<Item> m_waitItemQueue = new();
    readonly List<Item> m_popItems = [];
    readonly Queue<Node> m_emptyItemControlQueue = new();

    public int showItemCount = 1;
    /// <summary>Seconds that an item stays.</summary>
    public float existTime = 1;
    /// <summary>An item stays as long as the timeline on its control lasts.</summary>
    public bool itemControlExistTime;
    /// <summary>A new item takes the place of the old one at once.</summary>
    public bool isReplace;
    public Node? template;
    public Rect? content;
    public EventList onPopItemResponse = new();

    sealed record Item(object Context, Func<Node, object, bool> PopFunc, Func<object, object, bool>? EqualFunc)
    {
        public Node Control = null!;
        public double ExistTime, OverTime;

        public bool Shows(object context) => EqualFunc?.Invoke(Context, context) == true;
        public void Restart() => OverTime = Time.Now + ExistTime;
    }

    public bool canPopItem => template && m_waitItemQueue.Count > 0 && m_emptyItemControlQueue.Count > 0;
    public bool canUpdateItem => m_popItems.Count > 0;

    protected override void OnCreated()
    {
        if (template) template.Active = false;
        CreateEmptyItemControls();
    }

    public void CreateEmptyItemControls()
    {
        if (!template) return;
        if (isReplace) showItemCount = 1;
        for (var i = 0; i < showItemCount; i++)
        {
            var control = template!.Clone(content ? content!.Node : Node);
            control.Name = "Item";
            m_emptyItemControlQueue.Enqueue(control);
        }
    }

    /// <param name="context">What the notice says.</param>
    /// <param name="popFunc">Puts it into a control; false drops the notice.</param>
    /// <param name="equalFunc">Whether two say the same: then the first one just stays longer.</param>
    public void AddItem(object? context, Func<Node, object, bool>? popFunc, Func<object, object, bool>? equalFunc = null)
    {
        if (context == null || popFunc == null) return;
        if (m_popItems.Find(item => item.Shows(context)) is { } shown)
        {
            // Off and on again: its timeline starts over.
            shown.Control.Active = false;
            shown.Control.Active = true;
            shown.Restart();
            return;
        }
        if (m_waitItemQueue.Any(item => item.Shows(context))) return;
        m_waitItemQueue.Enqueue(new(context, popFunc, equalFunc));
        if (!isReplace) return;
        if (canUpdateItem) TakeOff(m_popItems[0]);
        if (canPopItem) PopItem();
    }

    protected override void OnFrame()
    {
        if (canPopItem) PopItem();
        if (canUpdateItem) UpdateItem();
    }

    public void PopItem()
    {
        var item = m_waitItemQueue.Dequeue();
        item.Control = m_emptyItemControlQueue.Dequeue();
        item.ExistTime = itemControlExistTime && item.Control.Get<Director>() is { } director ? director.Duration : existTime;
        item.Restart();
        if (!item.PopFunc(item.Control, item.Context))
        {
            Free(item.Control);
            return;
        }
        m_popItems.Add(item);
        item.Control.Active = true;
        onPopItemResponse.Raise();
    }

    public void UpdateItem()
    {
        for (var i = m_popItems.Count - 1; i >= 0; i--)
            if (Time.Now >= m_popItems[i].OverTime) TakeOff(m_popItems[i]);
    }

    void TakeOff(Item item)
    {
        m_popItems.Remove(item);
        // Behind its neighbours: so all stand in the order in which they came.
        item.Control.MoveToLast();
        Free(item.Control);
    }

    void Free(Node control)
    {
        control.Active = false;
        m_emptyItemControlQueue.Enqueue(control);
    }

    public void Clear()
    {
        m_waitItemQueue.Clear();
        while (canUpdateItem) TakeOff(m_popItems[0]);
    }
}
