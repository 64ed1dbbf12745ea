/*
 * Shows one player who may be invited and decides whether a click on him counts. RefreshContent
 * takes over his data and judges state and level, then RefreshInviteButton adds whether an
 * invitation still waits for its answer. A click that passes the checks raises the events, through
 * which the owner of the list sends the invitation, and starts a pause. The button's colour
 * depends on state, level, waiting and pause together, so a change to one method must be checked
 * against the others.
 */
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Somebody who can be invited into the team. Its key is the uid.</summary>
public sealed class TeamPlayerListViewItem : ListViewItem
{
    /// <summary>
    /// Indexed by the number of the PlayerState, so the order here must match that of the enum.
    /// </summary>
    static readonly string[] stateTexts = ["Offline", "Online", "InTeam", "InQueue", "InBattle"];

    InviteButton curInviteBtnState;
    /// <summary>
    /// Set while the pause after an invitation runs; clicks and colours are judged by whether it is
    /// null.
    /// </summary>
    Routine? waitClick;
    string uid = "";

    public Label nameText = null!, levelText = null!, onlineStateText = null!;
    public Image iconImage = null!;
    /// <summary>A dot in the colour of the state.</summary>
    public Image? stateImage;
    public Button inviteButton = null!;
    /// <summary>What of the button shows whether it can be pressed.</summary>
    public Image inviteImage = null!;
    /// <summary>Hidden for those who cannot be invited at all.</summary>
    public Node invite = null!;
    public Node? waitBtnEffect;
    /// <summary>Seconds between two invitations.</summary>
    public float countDown = 10;
    public Color countDownColor = new(0.5f, 0.5f, 0.5f, 1);
    /// <summary>For each state.</summary>
    public Color[] stateColor = [];
    public EventList onInviteButtonClicked = new();

    enum InviteButton
    {
        normal, levelNotReached, waitReply,
    }

    public PlayerState State { get; private set; }

    public override void Init() => inviteButton.onClick += OnInviteClick;

    protected override void OnEnabled()
    {
        // Before the first RefreshContent there is no uid to ask about.
        if (uid != "") RefreshInviteButton(NetTeamInfo.Instance.QueryIsWaitInvite(uid));
    }

    /// <summary>Routines end with a row that hides.</summary>
    protected override void OnDisabled() => waitClick = null;

    public void RefreshContent(NetSociality.ShowItem player)
    {
        uid = player.uid;
        State = player.state;
        nameText.text = TextManager.WithoutTags(player.comment != "" ? player.comment : player.name);
        iconImage.sprite = PlayerIconDatabase.GetIcon(player.icon);
        levelText.text = $"{player.level}";
        onlineStateText.text = TextManager.GetText(stateTexts.ElementAtOrDefault((int)State));
        // A state beyond the end of the array leaves the colours as they are.
        if ((int)State < stateColor.Length)
        {
            onlineStateText.color = stateColor[(int)State];
            stateImage?.color = stateColor[(int)State];
        }

        invite.Active = State != PlayerState.offline;
        var battleType = NetTeamInfo.Instance.GetTeamType() switch
        {
            NetTeamInfo.TeamType.mini => BattleType.VantriDouble,
            NetTeamInfo.TeamType.normal => BattleType.VantriCamp,
            _ => BattleType.Vantri,
        };
        // Who is offline, or seems so until his data come, has no level yet to judge by.
        if (State != PlayerState.offline && !NetQueueInfo.Instance.CheckCanOpenBattle(battleType, player.level)) curInviteBtnState = InviteButton.levelNotReached;
        // With a pause still running for an online player the colour is left to
        // RefreshInviteButton, which is called last and has the final word.
        if (State != PlayerState.online || curInviteBtnState == InviteButton.levelNotReached) inviteImage.color = countDownColor;
        else if (waitClick == null) inviteImage.color = Color.White;
        RefreshInviteButton(NetTeamInfo.Instance.QueryIsWaitInvite(uid));
    }

    public void RefreshInviteButton(bool waiting)
    {
        // A level that is too low outlasts this call, so a waiting invitation cannot hide that
        // reason for refusal.
        if (curInviteBtnState != InviteButton.levelNotReached) curInviteBtnState = waiting ? InviteButton.waitReply : InviteButton.normal;
        waitBtnEffect?.Active = waiting;
        // Waiting shows white even during the pause; if the answer comes before the pause ends,
        // the button turns grey for the rest of it.
        if (waiting) inviteImage.color = Color.White;
        else if (waitClick != null) inviteImage.color = countDownColor;
    }

    void OnInviteClick()
    {
        // The first case that fits wins: an online player who has not answered yet gives
        // "pleaseWait", even if the pause runs as well.
        var refusal = curInviteBtnState switch
        {
            InviteButton.waitReply => TextManager.GetText("pleaseWait"),
            InviteButton.levelNotReached => TextManager.GetText("levelNotReached"),
            _ when State != PlayerState.online => TextManager.GetText("playerIsBusying", TextManager.GetText(State.ToString())),
            _ when waitClick != null => TextManager.GetText("inviteButtonInCd"),
            _ => null,
        };
        if (refusal != null)
        {
            PopInfoWindow.ShowInfo(refusal);
            return;
        }
        onClick.Raise();
        onInviteButtonClicked.Raise();
        waitClick = StartRoutine(WaitClick());
    }

    Steps WaitClick()
    {
        // With 10 seconds, an invitation refused after 3 can be repeated only 7 seconds later.
        yield return Wait.Seconds(countDown);
        waitClick = null;
        // Who has become busy or gone offline meanwhile keeps the grey that RefreshContent gave
        // him.
        if (State == PlayerState.online) inviteImage.color = Color.White;
    }
}
