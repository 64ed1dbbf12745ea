namespace Skarn.Client;

/// <summary>One plan in the list of all. Pressing it tells what its jewels give together.</summary>
public sealed class JewelEquipSelectItemUI : JewelEquipBaseUI, IDescribable, IPointerDown
{
    public Button changeNameBtn = null!, editorBtn = null!;
    public Node stateText = null!;

    public event Action<JewelEquip>? onEditorBtnClick;
    public event Action<JewelEquip>? onChangeNameClick;

    /// <summary>Whether it is the plan that the window shows.</summary>
    public bool Editoring
    {
        set
        {
            editorBtn.Node.Active = !value;
            stateText.Active = value;
        }
    }

    protected override void OnCreated()
    {
        changeNameBtn.onClick += () => onChangeNameClick?.Invoke(equip!);
        editorBtn.onClick += () => onEditorBtnClick?.Invoke(equip!);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (equip is { allJewelProperties.Count: > 0 }) TipWindow.ShowTip("item", Node, this);
    }

    public string GetTitle() => TextManager.WithoutTags(equip!.name);

    public Sprite? GetIcon() => null;

    public string GetDescription() => JewelData.GetPropertyLines("jewelItemDescriptionInfo", JewelType.None, [.. equip!.allJewelProperties]);
}
