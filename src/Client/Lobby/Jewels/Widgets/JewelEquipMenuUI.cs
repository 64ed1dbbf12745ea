namespace Skarn.Client;

/// <summary>The edited plan's name, and the ways to another name and another plan.</summary>
public sealed class JewelEquipMenuUI : JewelEquipBaseUI
{
    public Button renameButton = null!, selectButton = null!;

    public event Action<JewelEquip>? onRename;
    public event Action? onSelect;

    protected override void OnCreated()
    {
        renameButton.onClick += () => onRename?.Invoke(equip!);
        selectButton.onClick += () => onSelect?.Invoke();
    }
}
