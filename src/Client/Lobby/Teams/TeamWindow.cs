/*
 * Shows the team as NetTeamInfo knows it and sends the player's wishes there. OnShow attaches the
 * handlers and UpdateContent draws everything once; afterwards each event redraws what depends on
 * it. Clicks on the ready button only send requests, and the display follows when the team or the
 * queue reports a change. Free places are rows with an empty key, which fill the list up to the
 * size of the team. OnClose detaches the handlers and leaves the team unless a queue or battle is
 * under way.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The team before its battle: who is in it, and whom the player can invite (<c>TeamWindow.Players.cs</c>). The captain begins when all others are
/// ready. Closing it means leaving the team.
/// </summary>
public sealed partial class TeamWindow : Window
{
    const int MiniPlaces = 2, NormalPlaces = 3;

    public string miniTeamSpriteKey = "", normalTeamSpriteKey = "";
    public Label titleText = null!;
    public Image? teamTypeBackgroudImage;
    public ListView memberListView = null!;
    public SimpleChatContent? chatContent;
    public Button readyButton = null!, descriptionButton = null!;
    public Label readyButtonText = null!;
    public EventList miniTeamEvent = new(), normalTeamEvent = new();

    static NetTeamInfo Team => NetTeamInfo.Instance;

    /// <summary>How the texts of the team's type end; none for a kind without teams.</summary>
    static string? TypeName => Team.GetTeamType() switch
    {
        NetTeamInfo.TeamType.mini => "Double",
        NetTeamInfo.TeamType.normal => "Camp",
        _ => null,
    };

    protected override void OnInit()
    {
        readyButton.onClick += OnReadyButtonClicked;
        descriptionButton.onClick += static () =>
        {
            if (TypeName is { } type) DescriptionWindow.Show(TextManager.GetText("TeamWindowTitle" + type), TextManager.GetText("TeamWindowDesc" + type));
        };
        chatContent?.onClick += static () => WindowDatabase.ShowWindow<ChatWindow>(
            static chat => chat.Show([NetChatInfo.ShowCategoryType.team, NetChatInfo.ShowCategoryType.friends], NetChatInfo.ShowCategoryType.team));
        InitPlayers();
    }

    protected override void OnShow()
    {
        // Without a team there is nothing to show, so it ends before any handler is attached.
        if (!Team.InTeam())
        {
            Close();
            return;
        }
        NetQueueInfo.Instance.onQueueStateChanged += OnQueueStateChanged;
        Team.OnAdd += OnTeamAdd;
        Team.OnRemove += OnTeamRemove;
        Team.OnCaptainChanged += OnTeamCaptainChanged;
        Team.OnReadyChanged += OnTeamReadyChanged;
        // Handlers come before UpdateContent, so that a change during the drawing is not lost.
        FollowPlayers();
        chatContent?.Init();
        UpdateContent();
    }

    protected override void OnClose()
    {
        chatContent?.Shut();
        NetQueueInfo.Instance.onQueueStateChanged -= OnQueueStateChanged;
        Team.OnAdd -= OnTeamAdd;
        Team.OnRemove -= OnTeamRemove;
        Team.OnCaptainChanged -= OnTeamCaptainChanged;
        Team.OnReadyChanged -= OnTeamReadyChanged;
        ForgetPlayers();
        // When the program ends the server notices by itself.
        if (Application.IsRunning && NetQueueInfo.Instance.queueState == QueueState.none && Team.InTeam()) Team.LeaveTeam();
    }

    void UpdateContent()
    {
        // A kind without teams changes neither title nor picture, and RefreshTeamMembers leaves
        // its list empty.
        if (TypeName is { } type) titleText.text = TextManager.GetText("TeamWindowTitle" + type);
        switch (Team.GetTeamType())
        {
            case NetTeamInfo.TeamType.normal:
                SpriteAssetManager.GetSpriteAsset(normalTeamSpriteKey, teamTypeBackgroudImage);
                normalTeamEvent.Raise();
                break;
            case NetTeamInfo.TeamType.mini:
                SpriteAssetManager.GetSpriteAsset(miniTeamSpriteKey, teamTypeBackgroudImage);
                miniTeamEvent.Raise();
                break;
        }
        RefreshTeamMembers();
        RefreshReadyButton();
        RefreshPlayerList();
    }

    // ---- the team

    void RefreshTeamMembers()
    {
        memberListView.Clear();
        if (TypeName == null) return;
        // A uid that comes twice gets one row.
        foreach (var member in Team.GetItems())
            if (memberListView.GetItem(member.uid) == null) AddMember(member.uid);
        // Free places fill the rest: a normal team of one gets two of them, a mini team of two
        // gets none. The list must therefore take the empty key more than once, or the loop below
        // would not end.
        var places = Team.GetTeamType() == NetTeamInfo.TeamType.mini ? MiniPlaces : NormalPlaces;
        while (memberListView.viewItemList.Count < places) AddMember("");
    }

    void AddMember(string uid) => (memberListView.AddItem(uid) as TeamMemberViewItem)?.RefreshContent();

    TeamMemberViewItem? FindMember(string uid) => memberListView.GetItem(uid) as TeamMemberViewItem;

    void OnTeamAdd(string uid)
    {
        // All: else who comes back to a place that was left would stand elsewhere on his own screen.
        RefreshTeamMembers();
        // Who has joined can no longer be invited.
        OnSocialityRemove(uid);
        // For the captain a new member changes whether all are ready; for the player himself his
        // own joining sets the text. Others see no difference.
        if (Team.IsTeamCaptain() || uid == NetManager.Instance.AccUid) RefreshReadyButton();
    }

    void OnTeamRemove(string uid)
    {
        if (memberListView.GetItem(uid) is { } item)
        {
            if (item is TeamMemberViewItem member)
            {
                // The row is emptied rather than removed, so the others keep their places and the
                // number of rows stays the same.
                member.key = "";
                member.RefreshContent();
            }
            else
            {
                Logger.Error("TeamWindow.OnTeamRemove, not found listviewItem");
            }
        }
        // This works only if the team has dropped him before it raises the event, as
        // OnSocialityAdd turns team mates away.
        OnSocialityAdd(uid);
        if (Team.IsTeamCaptain()) RefreshReadyButton();
    }

    void OnTeamCaptainChanged(string newUid, string oldUid)
    {
        // All: with the captain's place the right to remove others goes on, too.
        foreach (var item in memberListView.viewItemList) (item as TeamMemberViewItem)?.RefreshContent();
        // The old and the new captain need another text, and pressing it follows other rules.
        RefreshReadyButton();
    }

    void OnTeamReadyChanged(string uid)
    {
        if (FindMember(uid) is { } member) member.RefreshContent();
        else Logger.Error("OnTeamReadyChanged viewItem is null!!!!!!");
        // Another's readiness matters only to the captain, who may begin once all are ready; a
        // member's button depends on his own.
        if (Team.IsTeamCaptain() || uid == NetManager.Instance.AccUid) RefreshReadyButton();
    }

    // ---- ready

    void RefreshReadyButton()
    {
        var isCaptain = Team.IsTeamCaptain();
        readyButtonText.text = TextManager.GetText(isCaptain ? "TeamStartQueue" : Team.IsReady() ? "TeamCancelReady" : "TeamReady");
        // A member can take his readiness back at any time, while the captain has to wait for the
        // others.
        readyButton.interactable = !isCaptain || Team.IsAllReady();
    }

    void OnReadyButtonClicked()
    {
        // Sends the opposite of the present state; the text changes only with OnTeamReadyChanged.
        // The captain's condition is checked again at the click.
        if (!Team.IsTeamCaptain()) Team.TeamReady(!Team.IsReady());
        else if (Team.IsAllReady()) NetQueueInfo.Instance.QueueBattle(Team.GetTeamBattleType());
    }

    void OnQueueStateChanged(QueueState state)
    {
        // Any state but none locks the button for captain and members alike; when the queue ends,
        // text and lock are worked out anew.
        if (state == QueueState.none) RefreshReadyButton();
        else readyButton.interactable = false;
    }
}
