/*
 * Shows one player in a list row and turns clicks on its buttons into calls to NetSociality. Data
 * comes in through the RefreshContent methods, which store state and leaveTime; the texts are
 * drawn from these two, both at once and later by a routine. Init ties every button below the row
 * to OnButtonClick, where the button's type and the row's viewType together decide what happens.
 * The uid is the list key, so the key must be set before anything here asks about the player.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Another player, and what one can do with him. The key is his uid.</summary>
public sealed class SocialityPlayerListViewItem : ListViewItem
{
    public enum ViewType { friends, stranger, invite, searchResult, blackList, count }

    /// <summary>
    /// Seconds between two refreshes of the state text. The time since the last logout grows
    /// without any event, so it can lag by about this much.
    /// </summary>
    const float Pause = 15;

    public Image? headImage, frameImage, stateImage;
    public Label? titleText, levelText, nameText, onLineText, timeText;
    [TextKey] public string levelStringKey = "PlayerLevel";
    /// <summary>Seconds until the same player can be asked again.</summary>
    public float btnCooldown = 5;
    /// <summary>Further buttons, which hide themselves when the player touches something else.</summary>
    public Node? otherBtnRoot;
    /// <summary>
    /// The kind of list the row stands in. It changes what removing and blacklisting do, and
    /// whether invitations can be answered; unless set, it is friends.
    /// </summary>
    public ViewType viewType;

    DateTime leaveTime;

    public PlayerState state { get; private set; }

    string uid => (string)key!;

    /// <summary>Rows are filled before they wake when their page is just being opened.</summary>
    List<SocialityButton> buttonList => field ??= Node.GetAllBelow<SocialityButton>(includeInactive: true);

    SocialityButton? Find(SocialityButton.Type type) => buttonList.Find(button => button.type == type);

    /// <summary>
    /// Meant to run once for a row: handlers are added and not taken off, so a second run would
    /// make one click act twice.
    /// </summary>
    public override void Init()
    {
        foreach (var button in buttonList) button.button.onClick += () => OnButtonClick(button);
    }

    protected override void OnEnabled()
    {
        otherBtnRoot?.Active = false;
        StartRoutine(UpdateLeaveTime());
    }

    Steps UpdateLeaveTime()
    {
        while (true)
        {
            // Waits first, because ShowState has already written the text when the data came.
            yield return Wait.Seconds(Pause);
            RefreshStateText();
        }
    }

    // ---- what it shows

    public void RefreshContent(NetSociality.ShowItem item)
    {
        ShowIcon(item.icon);
        titleText?.text = TitleDatabase.GetTitleName(item.displayTitle);
        levelText?.text = TextManager.GetText(levelStringKey, item.level);
        // A comment, if there is one, takes the place of the player's name.
        nameText?.text = TextManager.WithoutTags(item.comment != "" ? item.comment : item.name);
        ShowState(item.state, item.logoutTime);
    }

    /// <summary>Only what changes while somebody plays.</summary>
    public void RefreshContent(NetAttentionPlayerInfo.Item info)
    {
        if (info.uid != uid) return;
        ShowIcon(info.icon);
        levelText?.text = TextManager.GetText(levelStringKey, info.level);
        ShowState(info.state, info.logoutTime);
    }

    void ShowIcon(int icon)
    {
        // An icon without a sprite leaves the former picture standing.
        if (PlayerIconDatabase.GetIcon(icon) is { } sprite) headImage?.sprite = sprite;
    }

    void ShowState(PlayerState newState, DateTime logoutTime)
    {
        (state, leaveTime) = (newState, logoutTime);
        RefreshStateText();
    }

    void RefreshStateText()
    {
        // A state without an entry leaves texts, colour and frame as they were.
        if (SocialityData.GetPlayerStateInfo(state) is not { } info) return;
        onLineText?.text = TextManager.GetText(info.stringKey);
        stateImage?.color = info.color;
        frameImage?.sprite = info.frame;
        // Emptied for everyone who is not offline, so that an old time disappears when he comes
        // back.
        timeText?.text = state == PlayerState.offline ? SocialityData.GetLastLoginTimeString(leaveTime) : "";
    }

    /// <summary>
    /// Without an argument the current data is fetched by uid. A point waiting to be collected goes
    /// before one already sent: if both are true, the button offers canGet, and only after
    /// collecting does it fall to none.
    /// </summary>
    public void RefreshFriendShipButton(NetSociality.ShowItem? item = null)
    {
        if (Find(SocialityButton.Type.friendship) is not SocialityFriendShipButton button) return;
        item ??= NetSociality.GenShowData(uid);
        button.friendPointType = item.friendPoint ? SocialityFriendShipButton.FriendPointType.canGet
            : item.friendPointSended ? SocialityFriendShipButton.FriendPointType.none
            : SocialityFriendShipButton.FriendPointType.canSend;
    }

    public void RefreshInviteBtn(NetSociality.ShowItem item) => Find(SocialityButton.Type.invite)?.Node.Active = !NetSociality.Instance.IsFriend(item.uid);

    /// <summary>
    /// The time of the last invitation is asked of NetSociality and not kept in the row. With a
    /// cooldown of 5, an invitation at 100 allows the next from 105 on.
    /// </summary>
    bool CanInvite => Time.Now - NetSociality.Instance.GetInviteTime(uid) >= btnCooldown;

    public override void UpdateRefresh()
    {
        if (Find(SocialityButton.Type.invite) is not { } invite) return;
        // Only switches the button on again; OnButtonClick switches it off when an invitation is
        // sent.
        if (CanInvite) invite.button.interactable = true;
        invite.Node.Active = !NetSociality.Instance.IsFriend(uid);
    }

    // ---- what the player does

    void OnButtonClick(SocialityButton button)
    {
        var sociality = NetSociality.Instance;
        switch (button.type)
        {
            // During the cooldown the guard fails, no other case matches, and the click does
            // nothing.
            case SocialityButton.Type.invite when CanInvite:
                sociality.AddFriend(uid);
                button.button.interactable = false;
                break;
            case SocialityButton.Type.addBlackList:
                sociality.AddBlackList(uid);
                // Among the invitations, his open request is also answered, with a refusal.
                if (viewType == ViewType.invite) sociality.ResponseInvite(uid, "no");
                otherBtnRoot?.Active = false;
                break;
            case SocialityButton.Type.remove:
                // What is removed depends on the list: an invitation is refused, a search result
                // changes no relation, and in the other lists the relation itself is removed. The
                // further buttons close in each case.
                if (viewType == ViewType.invite) sociality.ResponseInvite(uid, "no");
                else if (viewType != ViewType.searchResult) sociality.Remove(uid);
                otherBtnRoot?.Active = false;
                break;
            // Acts on the type that RefreshFriendShipButton set last; with none the click does
            // nothing.
            case SocialityButton.Type.friendship when button is SocialityFriendShipButton { friendPointType: var points }:
                if (points == SocialityFriendShipButton.FriendPointType.canSend) sociality.SendFriendPoint(uid);
                else if (points == SocialityFriendShipButton.FriendPointType.canGet) sociality.GetFriendPoint(uid);
                break;
            case SocialityButton.Type.acceptInvite when viewType == ViewType.invite:
                sociality.ResponseInvite(uid, "yes");
                break;
            case SocialityButton.Type.refuseInvite when viewType == ViewType.invite:
                sociality.ResponseInvite(uid, "no");
                break;
            case SocialityButton.Type.whisper:
                ChatWindow.TalkTo(uid);
                break;
            case SocialityButton.Type.other:
                otherBtnRoot?.Active = true;
                break;
        }
    }
}
