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
        renameInput.submit = sureButton;
        sureButton.onClick += () =>
        {
            // The name that a plan has at first could not be given to it.
            if (renameInput.text == equip!.name) Close();
            else onRename?.Invoke(equip, renameInput.text);
        };
    }

    public override void Refresh(JewelEquip? equip)
    {
        base.Refresh(equip);
        renameInput.text = equip?.name ?? "";
        renameInput.Activate();
        renameInput.SelectAll();
    }
}
