namespace Skarn.Client;

/// <summary>One kind of jewels: a cell of a list, or a panel that tells of it and has buttons.</summary>
[FindsControls]
public class JewelUI : BaseEffectIconUI, IPointerClick
{
    static readonly Color Pale = new(1, 1, 1, 0.5f);

    bool m_selected;

    public Label? nameText, propText, amountText;
    /// <summary>Shown while the cell is the chosen one of its list.</summary>
    public Node? chosen;
    public Button? closeButton;

    /// <summary>One for each level, after the one for kinds that the player lacks.</summary>
    public Image? frameImage;
    public Sprite?[] frames = [];

    // Keys of texts.
    [TextKey] public string propActiveString = "jewelItemDescriptionInfo";      // {0} is the name of a property, {1} its value.
    [TextKey] public string amountFormatString = "JewelAmount";                 // {0} is how many are free.
    [TextKey] public string emptyString = "JewelNone";

    public Color haveColor = Color.Black, emptyColor = Color.Black;

    public event Action<JewelUI>? onClick;
    public event Action? clickCloseBtn;

    public Jewel? jewel { get; private set; }

    public bool Selected
    {
        get => m_selected;
        set
        {
            m_selected = value;
            chosen?.Active = value;
        }
    }

    protected override void OnCreated()
    {
        closeButton?.onClick += () =>
        {
            Close();
            clickCloseBtn?.Invoke();
        };
    }

    public void Show() => Node.Active = true;

    public void Close() => Node.Active = false;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (jewel != null) onClick?.Invoke(this);
    }

    public virtual void Refresh(Jewel? jewel)
    {
        if (jewel == null) return;
        this.jewel = jewel;
        var data = jewel.data;
        var isOwned = jewel.amount > 0;
        // By this the guide finds the cell.
        Node.GetOrAdd<UIComponent>().SetRuntimeKey($"{Node.Name}_{data.ID}_button");
        SetIcon(data.icon, JewelDatabase.GetJewelMaterial(data.ID));
        if (!isOwned) CloseEffect();
        scrollImage?.color = isOwned ? Color.White : Pale;
        frameImage?.sprite = frames.ElementAtOrDefault(isOwned ? data.level : 0);
        nameText?.text = data.GetTitleText();
        foreach (var label in (Label?[])[nameText, amountText]) label?.color = isOwned ? haveColor : emptyColor;
        propText?.text = data.GetPropertyLines(propActiveString);
        amountText?.text = isOwned ? TextManager.GetText(amountFormatString, jewel.freeAmount) : TextManager.GetText(emptyString);
    }
}
