namespace Skarn.Client;

/// <summary>A list of jewels, of which one can be chosen. Its cells are used again.</summary>
[FindsControls]
public class JewelContainerUI : Component
{
    readonly List<JewelUI> m_items = [];
    readonly Queue<JewelUI> m_poolItems = [];
    JewelUI? m_cur;

    public JewelUI template = null!;
    public Rect itemRoot = null!;
    public Button? closeButton;
    /// <summary>Whether kinds without a free jewel are listed.</summary>
    public bool emptyIsShow = true;
    /// <summary>Shown in place of an empty list.</summary>
    public Node? nothing;

    public event Action? clickCloseBtn;
    public event Action<Jewel>? onSelect;

    public int itemCount => m_items.Count;

    protected override void OnCreated()
    {
        closeButton?.onClick += () =>
        {
            Close();
            clickCloseBtn?.Invoke();
        };
    }

    public void Show()
    {
        // What is made in a hidden list would lose its keys.
        Node.Active = true;
        OnShow();
    }

    public void Close() => Node.Active = false;

    protected virtual void OnShow() { }

    /// <summary>High levels first, then those of which the player has most.</summary>
    public void Refresh(IEnumerable<Jewel>? jewels) =>
        RefreshNoSort((jewels ?? []).OrderByDescending(static jewel => jewel.data.level).ThenByDescending(static jewel => jewel.amount));

    public void RefreshNoSort(IEnumerable<Jewel> jewels)
    {
        foreach (var item in m_items) Release(item);
        m_items.Clear();
        m_cur = null;
        foreach (var jewel in jewels)
            if (IsShown(jewel)) AddItem(jewel);
        nothing?.Active = itemCount == 0;
    }

    /// <summary>One kind has changed.</summary>
    public virtual void Refresh(Jewel? jewel)
    {
        if (jewel == null) return;
        var item = m_items.Find(item => item.jewel == jewel);
        if (IsShown(jewel))
        {
            if (item == null) AddItem(jewel);
            else item.Refresh(jewel);
        }
        else if (item != null)
        {
            Release(item);
            m_items.Remove(item);
            if (m_cur == item) m_cur = null;
        }
        nothing?.Active = itemCount == 0;
    }

    bool IsShown(Jewel jewel) => emptyIsShow || jewel.freeAmount > 0;

    void AddItem(Jewel jewel)
    {
        if (!m_poolItems.TryDequeue(out var item))
        {
            item = template.Node.Clone(itemRoot.Node).Get<JewelUI>()!;
            item.onClick += OnClickItem;
        }
        m_items.Add(item);
        item.Selected = false;
        item.Show();
        item.Node.MoveToLast();
        item.Refresh(jewel);
    }

    void Release(JewelUI item)
    {
        item.Close();
        m_poolItems.Enqueue(item);
    }

    void OnClickItem(JewelUI item)
    {
        m_cur?.Selected = false;
        m_cur = item;
        item.Selected = true;
        onSelect?.Invoke(item.jewel!);
    }
}
