namespace Skarn.Client;

/// <summary>Asks for another name of a plan. It stays until the server has taken it.</summary>
public sealed class JewelEquipRenameUI : JewelEquipBaseUI
{
    public InputField renameInput = null!;
    public Button sureButton = null!, cancelButton = null!;

    public event Action<JewelEquip, string>? onRename;

    protected override void OnCreated()
    {
        cancelButton.onClick += Close;
        sureButton.onClick += () => onRename?.Invoke(equip!, renameInput.text);
    }

    public override void Refresh(JewelEquip? equip)
    {
        base.Refresh(equip);
        renameInput.text = equip?.name ?? "";
    }
}
