/*
 * Holds what is known of one player in the choice and draws it on a card. Bind sets the name and
 * the ring, then calls Refresh, which repaints the portrait, the frame and the ready state from
 * the same data.
 */
namespace Skarn.Client;

/// <summary>Somebody of the own side in the choice before a battle: enabled when ready.</summary>
public sealed class SelectRoleInfo : BaseCardData
{
    public string playerName = "";
    /// <summary>-1 for none yet.</summary>
    public int roleIndex = -1, skinIndex = -1;
    public bool isSelf;
}

public sealed class SelectRoleCard : LinkDataCard<SelectRoleInfo>
{
    public Image iconImage = null!, frameImage = null!;
    public Label nameText = null!;
    /// <summary>Round the portrait of the player himself.</summary>
    public Node ownRing = null!;
    public Color otherReadyColor, selfReadyColor, otherNormalColor, selfNormalColor, selfNameColor;

    protected override void Bind()
    {
        Node.GetOrAdd<UIComponent>().SetRuntimeKey($"selectRole{data!.roleIndex}_btn");
        nameText.text = TextManager.WithoutTags(data.playerName);
        if (data.isSelf) nameText.color = selfNameColor;
        ownRing.Active = data.isSelf;
        Refresh();
    }

    protected override void UnBind() { }

    protected override void Refresh()
    {
        // While no hero is chosen (-1), or when no icon is found, the picture stays as it is. A
        // skin below 1 is drawn as skin 1, so hero 4 with skin -1 shows the head of skin 1.
        if (data!.roleIndex >= 0 && RoleIconDatabase.GetHeadIcon(data.roleIndex, Math.Max(1, data.skinIndex)) is { } icon) iconImage.sprite = icon;
        // The frame tells two things at once, readiness and whose card it is, hence four colours.
        frameImage.color = (data.enable, data.isSelf) switch
        {
            (true, true) => selfReadyColor,
            (true, false) => otherReadyColor,
            (false, true) => selfNormalColor,
            (false, false) => otherNormalColor,
        };
        (data.enable ? onEnabled : onDisabled).Raise();
    }
}
