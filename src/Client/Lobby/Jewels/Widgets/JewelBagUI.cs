/*
 * Shows the part of the container that fits the chosen type and level. The toggles lead to Choose,
 * which stores the pair and rebuilds the list through OnShow. A change of one jewel comes in
 * through Refresh and is dropped if the filter hides it. Without a container the list is empty.
 */
namespace Skarn.Client;

/// <summary>The bag, one level and one or all types at a time.</summary>
public sealed class JewelBagUI : JewelContainerUI
{
    const int AllTypes = -1;

    int m_curType = AllTypes, m_curLevel = 1;

    public List<TypePage> typePages = [];
    public List<LevelPage> levelPages = [];
    public Button batchSellButton = null!;

    public event Action? onBatchSell;

    /// <summary>-1 for all types.</summary>
    [Authored]
    public sealed class TypePage
    {
        public int type;
        public Toggle toggle = null!;
    }

    [Authored]
    public sealed class LevelPage
    {
        public int level;
        public Toggle toggle = null!;
    }

    public JewelContainer? container { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        batchSellButton.onClick += () => onBatchSell?.Invoke();
        // The other half of the pair is read when the toggle changes, not when it is hooked up, so
        // each row of toggles keeps the other's choice.
        foreach (var page in typePages) page.toggle.onChanged += on => Choose(on, page.type, m_curLevel);
        foreach (var page in levelPages) page.toggle.onChanged += on => Choose(on, m_curType, page.level);
    }

    void Choose(bool isChosen, int type, int level)
    {
        // A toggle also reports being switched off. Going from level 1 to 3 rebuilds once, for the
        // 3; the report of the 1 is ignored.
        if (!isChosen || (type, level) == (m_curType, m_curLevel)) return;
        (m_curType, m_curLevel) = (type, level);
        OnShow();
    }

    bool IsListed(Jewel jewel) => jewel.data.level == m_curLevel && (m_curType == AllTypes || (int)jewel.data.type == m_curType);

    protected override void OnShow() => Refresh(container?.GetJewels(IsListed));

    public override void Refresh(Jewel? jewel)
    {
        // The base would add a jewel that is not in the list yet, even one of another level or
        // type.
        if (jewel != null && IsListed(jewel)) base.Refresh(jewel);
    }
}
