namespace Skarn.Client;

/// <summary>One plan in the list of all.</summary>
public sealed class JewelEquipSelectItemUI : JewelEquipBaseUI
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
}
