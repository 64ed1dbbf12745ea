namespace Skarn.Client;

/// <summary>A hero in the choice before a battle: enabled when the player owns him, selected when he is the one for the battle.</summary>
public sealed class SkinIconInfo : BaseCardData
{
    public int roleIndex;
    public int skinIndex;
}

public sealed class SkinIconCard : LinkDataCard<SkinIconInfo>
{
    public Image iconImage = null!;

    protected override void Bind() => Refresh();

    // The key is lost whenever the page of the heroes is left.
    protected override void OnEnabled()
    {
        if (data != null) SetKey();
    }

    protected override void UnBind() { }

    protected override void Refresh()
    {
        iconImage.sprite = RoleIconDatabase.GetHeadIcon(data!.roleIndex, data.skinIndex);
        (data.selected ? onSelected : onUnselected).Raise();
        (data.enable ? onEnabled : onDisabled).Raise();
        Node.Active = RoleOpenDatabase.CheckRoleIsOpen(data.roleIndex);
        if (Node.ActiveInTree) SetKey();
    }

    /// <summary>Guides point at the hero, whatever he wears.</summary>
    void SetKey() => Node.GetOrAdd<UIComponent>().SetRuntimeKey($"selectRole{data!.roleIndex}_1_btn");
}
