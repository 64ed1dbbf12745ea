/*
 * Turns three records of the main player object into queries and events about friends, strangers,
 * blocked players and friend points. While the status is ingame, the handlers attached in
 * OnNetStatusChanged translate record operations into events that mostly carry a uid, and
 * TellGroup adds a tip for a new friend or blocked player. Queries read the records afresh at the
 * call, so before there is a player object they give empty results; what is kept here is the
 * invite times and two flags for the new mark. Commands leave through Send without a result, and
 * their effect shows when a record changes. GenShowData joins a row with what
 * NetAttentionPlayerInfo knows of that player.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// Whom the player knows: friends, strangers whom he has met, and those of whom he does not want to hear. The server keeps it; its changes come
/// back as events.
/// </summary>
public sealed class NetSociality
{
    static NetSociality() => Application.Ended += static () => Instance = null!;

    /// <summary>
    /// A copy of one row of sociality_rec, made by ItemOf; later changes of the record do not reach
    /// it, so ask again after an event.
    /// </summary>
    public sealed record Item(string uid, SocialityGroup group, string comment, DateTime addTime, string otherInfo, bool friendPoint);

    /// <summary>A player as lists show him.</summary>
    public sealed record ShowItem(
        string uid, string name, string comment, DateTime addTime, int icon, int level, int rankLevel, int rankScore, int displayTitle,
        bool friendPoint, bool friendPointSended, PlayerState state, DateTime logoutTime);

    public delegate void SocialityEvent(string uid);

    // When the player last asked somebody to be friends.
    readonly Dictionary<string, double> inviteTimeDic = [];
    /// <summary>
    /// Kept as one list so that attaching and detaching go through the same pairs; a record added
    /// here is covered both ways.
    /// </summary>
    readonly (string Record, Action<RecordOpPara> Handler)[] m_Handlers;
    /// <summary>
    /// Both start false, and !false || false is true: the new mark shows until ConfirmedInviter has
    /// been set to true once, even if no row has arrived.
    /// </summary>
    bool m_confirmedInviter, m_haveNewInviter;

    public NetSociality()
    {
        Instance = this;
        m_Handlers = [(PlayerRec.sociality_rec, SocialityRecCallback), (PlayerRec.sociality_inviter_rec, InviterRecCallback), (PlayerRec.send_friendpoint_rec, SentPointsRecCallback)];
        // NetManager.Instance must exist by now. The record handlers are attached on the change to
        // ingame, so this has to be subscribed before that change to hear of it.
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetSociality Instance { get; private set; } = null!;

    public event SocialityEvent? onAdd;
    public event SocialityEvent? onRemove;
    /// <summary>Somebody is in another group now.</summary>
    public event SocialityEvent? onChanged;
    public event SocialityEvent? onAddInviter;
    public event SocialityEvent? onRemoveInviter;
    public event Action? onConfirmedInviter;
    /// <summary>
    /// Serves both directions: the friendpoint cell of a row in sociality_rec has changed, or a uid
    /// has been added to send_friendpoint_rec.
    /// </summary>
    public event SocialityEvent? onFriendPointChanged;
    /// <summary>A new day: points can be sent again.</summary>
    public event Action? onSendFriendPointClear;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    // ---- what the server changes

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (Player is not { } player) return;
        // From login to ingame the three handlers go on, from ingame to disconnecting they come
        // off; a step such as connected to login touches nothing.
        if (newStatus == NetStatus.ingame)
            foreach (var (record, handler) in m_Handlers) player.AddRecordCallback(record, handler);
        else if (oldStatus == NetStatus.ingame)
            foreach (var (record, handler) in m_Handlers) player.RemoveRecordCallback(record, handler);
    }

    void SocialityRecCallback(RecordOpPara para)
    {
        switch (para)
        {
            case RecordAddRowCallbackPara { rowValues: var row }:
                // The scope of these two variables is the whole switch block, which is why the
                // case for a changed group assigns them instead of declaring its own.
                var (uid, group) = (row.GetString((int)SocialityRecColumn.uid), (SocialityGroup)row.GetInt32((int)SocialityRecColumn.group));
                onAdd?.Invoke(uid);
                TellGroup(uid, group);
                break;
            case RecordRemoveRowCallbackPara { oldValue: var row }:
                onRemove?.Invoke(row.GetString((int)SocialityRecColumn.uid));
                break;
            // Moving somebody to another group keeps his row and changes one cell. Such an
            // operation brings the row's index and the new value, so the uid has to be looked up.
            // Changes to other columns, such as memo, raise no event.
            case RecordUpdateGridCallbackPara { col: (int)SocialityRecColumn.group } cell:
                (uid, group) = (UidOf(cell), (SocialityGroup)(int)cell.newValue);
                onChanged?.Invoke(uid);
                TellGroup(uid, group);
                break;
            case RecordUpdateGridCallbackPara { col: (int)SocialityRecColumn.friendpoint } cell:
                onFriendPointChanged?.Invoke(UidOf(cell));
                break;
        }

        static string UidOf(RecordUpdateGridCallbackPara cell) => (string)Player!.QueryRecordGridValue(PlayerRec.sociality_rec, cell.row, (int)SocialityRecColumn.uid);
    }

    static void TellGroup(string uid, SocialityGroup group)
    {
        // Strangers get no tip, as their group maps to null and the coroutine is not started.
        var key = group switch
        {
            SocialityGroup.friends => "socialityAddFriend",
            SocialityGroup.blackList => "socialityAddBlackList",
            _ => null,
        };
        if (key != null) CoroutineHandler.StartStaticCoroutine(PopTips(key, uid));
    }

    /// <summary>A new friend's name may come after him.</summary>
    static Steps PopTips(string key, string uid)
    {
        // Looks again after each frame, with no limit in time, so the tip depends on the player's
        // info arriving at some point.
        NetAttentionPlayerInfo.Item? player;
        while ((player = NetAttentionPlayerInfo.Instance.GetPlayerInfo(uid)) == null) yield return Wait.EndOfFrame;
        PopInfoWindow.ShowInfo(TextManager.GetText(key, TextManager.WithoutTags(player.name)));
    }

    void InviterRecCallback(RecordOpPara para)
    {
        switch (para)
        {
            case RecordAddRowCallbackPara added:
                // Set before the event, so that a listener who reads CanShowSocialityNewMark
                // already gets true. Removing an inviter leaves the flag alone; confirming takes
                // it back.
                m_haveNewInviter = true;
                onAddInviter?.Invoke(added.rowValues.GetString(0));
                break;
            case RecordRemoveRowCallbackPara removed:
                onRemoveInviter?.Invoke(removed.oldValue.GetString(0));
                break;
        }
    }

    void SentPointsRecCallback(RecordOpPara para)
    {
        switch (para)
        {
            case RecordAddRowCallbackPara added:
                onFriendPointChanged?.Invoke(added.rowValues.GetString(0));
                break;
            // The record is emptied as a whole, so there is no single uid to report, and listeners
            // must refresh everybody they show.
            case RecordClearCallbackPara:
                onSendFriendPointClear?.Invoke();
                break;
        }
    }

    // ---- whom he knows

    static int FindRow(string uid) => Player?.FindRecordRow(PlayerRec.sociality_rec, (int)SocialityRecColumn.uid, uid) ?? -1;

    /// <summary>None for somebody unknown.</summary>
    public SocialityGroup GetGroup(string uid) =>
        FindRow(uid) is >= 0 and var row ? (SocialityGroup)(int)Player!.QueryRecordGridValue(PlayerRec.sociality_rec, row, (int)SocialityRecColumn.group) : SocialityGroup.none;

    /// <summary>
    /// A uid without a row, or a missing player object, counts as group none, so this and
    /// IsInBlackList are then false.
    /// </summary>
    public bool IsFriend(string uid) => GetGroup(uid) == SocialityGroup.friends;

    public bool IsInBlackList(string uid) => GetGroup(uid) == SocialityGroup.blackList;

    public int GetGroupMaxPlayers(SocialityGroup group)
    {
        var limit = group switch
        {
            SocialityGroup.friends => PlayerAttr.MaxPlayersFriendGroup,
            SocialityGroup.stranger => PlayerAttr.MaxPlayersStrangerGroup,
            SocialityGroup.blackList => PlayerAttr.MaxPlayersBlackListGroup,
            _ => null,
        };
        // 0 stands both for a group without a limit, such as none, and for a player object that is
        // not there yet.
        return limit != null && Player is { } player ? (int)player.QueryAttr(limit) : 0;
    }

    public int GetCurGroupPlayersCount(SocialityGroup group) =>
        Player?.QueryRecordColValues(PlayerRec.sociality_rec, (int)SocialityRecColumn.group)?.Count(value => (int)value == (int)group) ?? 0;

    public List<Item> GetItems(SocialityGroup group)
    {
        var items = new List<Item>();
        // Without a player the row count is 0 and the body is not entered, which is what makes
        // Player! hold there. "is var item" matches whatever comes and merely names the result for
        // the test of its group.
        for (var row = 0; row < (Player?.GetRecordRows(PlayerRec.sociality_rec) ?? 0); row++)
            if (ItemOf(Player!.QueryRecordRowValues(PlayerRec.sociality_rec, row)!) is var item && item.group == group) items.Add(item);
        return items;
    }

    public Item? GetItem(string uid) => FindRow(uid) is >= 0 and var row ? ItemOf(Player!.QueryRecordRowValues(PlayerRec.sociality_rec, row)!) : null;

    /// <summary>
    /// The time is stored as a count of days whose fraction is the time of day, so .5 means noon.
    /// FromOADate throws if the number is outside the range of DateTime.
    /// </summary>
    static Item ItemOf(VarList row) => new(
        row.GetString((int)SocialityRecColumn.uid), (SocialityGroup)row.GetInt32((int)SocialityRecColumn.group), row.GetString((int)SocialityRecColumn.memo).Trim(),
        DateTime.FromOADate(row.GetDouble((int)SocialityRecColumn.addTime)), row.GetString((int)SocialityRecColumn.otherInfo),
        row.GetBoolean((int)SocialityRecColumn.friendpoint));

    /// <summary>Who has asked the player to be friends, and waits for an answer.</summary>
    public List<string> GetInviters() => Player?.QueryRecordColValues(PlayerRec.sociality_inviter_rec, 0)?.ConvertAll(static uid => (string)uid) ?? [];

    /// <summary>
    /// Without a player the count is null, and null &gt; 0 is false; FriendPointSended relies on
    /// the same rule with &gt;= 0.
    /// </summary>
    public bool HasInviter() => Player?.GetRecordRows(PlayerRec.sociality_inviter_rec) > 0;

    /// <summary>Whether the player has sent points to somebody today.</summary>
    public bool FriendPointSended(string uid) => Player?.FindRecordRow(PlayerRec.send_friendpoint_rec, 0, uid) >= 0;

    /// <summary>In game time, as the device's clock may be set back.</summary>
    public double GetInviteTime(string uid) => inviteTimeDic.GetValueOrDefault(uid, double.MinValue);

    /// <summary>The player has seen who asks him.</summary>
    public bool ConfirmedInviter
    {
        set
        {
            // Setting false brings the mark back without an event. Setting true clears the flag
            // for new inviters first, so that listeners to onConfirmedInviter already find the
            // mark gone.
            m_confirmedInviter = value;
            if (!value) return;
            m_haveNewInviter = false;
            onConfirmedInviter?.Invoke();
        }
    }

    /// <summary>Whether invitations may wait that the player has not seen.</summary>
    public bool CanShowSocialityNewMark => !m_confirmedInviter || m_haveNewInviter;

    public static ShowItem GenShowData(Item sociality) =>
        GenShowData(sociality.uid, sociality.comment, sociality.addTime, sociality.friendPoint, Instance.FriendPointSended(sociality.uid));

    /// <summary>
    /// Somebody without a row can still be listed: he gets an empty comment, the earliest date and
    /// no points either way.
    /// </summary>
    public static ShowItem GenShowData(string uid) =>
        Instance.GetItem(uid) is { } item ? GenShowData(item) : GenShowData(uid, "", DateTime.MinValue, friendPoint: false, isSent: false);

    /// <summary>
    /// While the player's info is missing he appears without a name, with icon -1 and level 0,
    /// offline since the present server time. Callers can thus list him at once and generate the
    /// item again later.
    /// </summary>
    static ShowItem GenShowData(string uid, string comment, DateTime addTime, bool friendPoint, bool isSent) =>
        NetAttentionPlayerInfo.Instance.GetPlayerInfo(uid) is { } info
            ? new(
                uid, info.name, comment, addTime, info.icon, info.level, info.rankLevel, info.rankScore, info.displayTitle, friendPoint, isSent, info.state,
                info.logoutTime)
            : new(uid, "", comment, addTime, -1, 0, 0, 0, 0, friendPoint, isSent, PlayerState.offline, TimeUtility.ServerTime());

    // ---- what the player wants; what comes too fast is dropped without an answer

    public void AddFriend(string uid)
    {
        inviteTimeDic[uid] = Time.Now;
        // Tested before the countdown, so that a refusal for an existing friend does not use it
        // up.
        if (IsFriend(uid)) PopInfoWindow.ShowInfo(TextManager.GetText("socialityFailedExists"));
        else if (NetCustomCountDownManager.HalfSecondsCountDown("AddFriend")) Send("invite", uid, 0, "");
    }

    /// <summary>Answers "yes" or "no".</summary>
    public void ResponseInvite(string uid, string answer)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("ResponseInvite")) Send("response", uid, answer);
    }

    /// <summary>Whoever asks for it knows the name of somebody who is not watched.</summary>
    public void AddBlackList(string uid, string strangerName = "") => AskAndSend("SocialityAddBlackListQuestion", "blackList", uid, strangerName);

    public void Remove(string uid) => AskAndSend("SocialityRemoveQuestion", "remove", uid);

    static void AskAndSend(string question, string command, string uid, string strangerName = "")
    {
        // The name from the watched players wins over the one the caller gives; if neither is
        // known, the question is asked with an empty name.
        var name = TextManager.WithoutTags(NetAttentionPlayerInfo.Instance.GetPlayerInfo(uid)?.name ?? strangerName);
        MessageBox.Show(answer =>
        {
            // The command leaves when the dialog is answered with Yes, so the methods that come
            // through here return before anything is sent.
            if (answer == DialogResult.Yes) Send(command, uid);
        }, TextManager.GetText("Tips"), TextManager.GetText(question, name), MessageBoxButtons.YesNo);
    }

    public void ChangeComment(string uid, string new_comment)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("ChangeComment")) Send("changeComment", uid, new_comment);
    }

    /// <summary>Collects what somebody has sent.</summary>
    public void GetFriendPoint(string uid)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("GetFriendPoint")) Send("getFriendPoint", uid);
    }

    /// <summary>
    /// Has no countdown, unlike collecting, so calls for several friends in a row are all passed
    /// on.
    /// </summary>
    public void SendFriendPoint(string uid) => Send("sendFriendPoint", uid);

    /// <summary>
    /// The first value is the command's name, the others its arguments; their order is part of what
    /// the server expects.
    /// </summary>
    static void Send(params ReadOnlySpan<VarData> args) => NetManager.Instance.SendCustom(ClientCustom.sociality, args);
}
