using Skarn.Net;

namespace Skarn.Client;

/// <summary>A small panel with somebody whose portrait was touched, and what one can do with him.</summary>
[FindsControls]
public sealed class OtherPlayerInfoWindow : Component
{
    string srcUid = "", srcName = "";
    int iconIndex, level;

    public Label nameText = null!, levelText = null!;
    public Image iconImage = null!;
    public Button closeButton = null!, sendMessageButton = null!, addFriendButton = null!, addBlackListButton = null!, queryInfoButton = null!;

    protected override void OnCreated()
    {
        closeButton.onClick += Hide;
        sendMessageButton.onClick += SendMessage;
        addFriendButton.onClick += () => NetSociality.Instance.AddFriend(srcUid);
        addBlackListButton.onClick += () =>
        {
            NetSociality.Instance.AddBlackList(srcUid);
            Hide();
        };
        queryInfoButton.onClick += () => PlayerBattleInfoWindow.Show(srcUid);
    }

    void Hide() => Node.Active = false;

    void SendMessage()
    {
        Hide();
        ChatWindow.TalkTo(srcUid, srcName, iconIndex, level, PlayerState.online);
    }

    public void Show(string uid, string name, int icon, int playerLevel)
    {
        (srcUid, srcName, iconIndex, level) = (uid, name, icon, playerLevel);
        nameText.text = TextManager.WithoutTags(srcName);
        iconImage.sprite = PlayerIconDatabase.GetIcon(iconIndex);
        levelText.text = TextManager.GetText("PlayerLevel", level);
        var group = NetSociality.Instance.GetGroup(uid);
        addFriendButton.Node.Active = group != SocialityGroup.friends;
        addBlackListButton.interactable = sendMessageButton.interactable = group != SocialityGroup.blackList;
        Node.Active = true;
    }
}
