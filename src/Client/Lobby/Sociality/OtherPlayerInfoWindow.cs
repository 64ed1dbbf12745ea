/*
 * Show fills the panel with one player and switches its node on; the buttons then act on the uid,
 * name, icon and level kept from that call. While the panel is enabled it listens to NetSociality,
 * and a changed relation to that player sets the buttons anew. Hiding only switches the node off,
 * so the same component serves the next player.
 */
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
        addFriendButton.onClick += () =>
        {
            NetSociality.Instance.AddFriend(srcUid);
            // The other one may take his time.
            addFriendButton.interactable = false;
        };
        addBlackListButton.onClick += () =>
        {
            NetSociality.Instance.AddBlackList(srcUid, srcName);
            Hide();
        };
        queryInfoButton.onClick += () => PlayerBattleInfoWindow.Show(srcUid);
    }

    protected override void OnEnabled()
    {
        NetSociality.Instance.onAdd += OnRelationChanged;
        NetSociality.Instance.onChanged += OnRelationChanged;
        NetSociality.Instance.onRemove += OnRelationChanged;
    }

    protected override void OnDisabled()
    {
        // When the program ends the instance may be gone already, and its events with it.
        if (NetSociality.Instance is not { } sociality) return;
        sociality.onAdd -= OnRelationChanged;
        sociality.onChanged -= OnRelationChanged;
        sociality.onRemove -= OnRelationChanged;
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
        // Only the label loses the tags: srcName goes on to the chat and the blacklist as it came.
        nameText.text = TextManager.WithoutTags(srcName);
        iconImage.sprite = PlayerIconDatabase.GetIcon(iconIndex);
        levelText.text = TextManager.GetText("PlayerLevel", level);
        // Takes back the lock that a request to the player shown before has left.
        addFriendButton.interactable = true;
        RefreshButtons();
        Node.Active = true;
    }

    void OnRelationChanged(string uid)
    {
        if (uid == srcUid) RefreshButtons();
    }

    void RefreshButtons()
    {
        var group = NetSociality.Instance.GetGroup(srcUid);
        // A friend has no button to be added at all, while a blacklisted player still has one.
        addFriendButton.Node.Active = group != SocialityGroup.friends;
        addBlackListButton.interactable = sendMessageButton.interactable = group != SocialityGroup.blackList;
    }
}
