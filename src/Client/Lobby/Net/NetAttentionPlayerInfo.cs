/*
 * Joins two records of the main player into one public picture of somebody: attention_rec holds
 * the live values of watched players, sociality_rec the relation and a text snapshot.
 * GetPlayerInfo chooses between them, or takes the player's own attributes for his own uid. While
 * the connection is in game, a callback on attention_rec turns new rows and changed cells into
 * onItemChanged. AddAttention and RemoveAttention only send requests; they change no record here.
 */
using System.Globalization;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>What is public of the players whom the server watches for this one, and of the player himself.</summary>
public sealed class NetAttentionPlayerInfo
{
    /// <summary>
    /// The parts of the text in otherInfo, in order: name, icon, level, rankLevel, rankScore,
    /// logoutTime. GetOtherInfo reads them by position, so this number and its indexes must change
    /// together.
    /// </summary>
    const int SnapshotFields = 6;

    static NetAttentionPlayerInfo() => Application.Ended += static () => Instance = null!;

    public sealed record Item(
        string uid, string name, string signature, int icon, int level, int rankLevel, int rankScore, int displayTitle, PlayerState state, DateTime logoutTime);

    /// <summary>Somebody as he was when one of the two did not want to hear of the other any more.</summary>
    public sealed record OtherInfo(string name, int icon, int level, int rankLevel, int rankScore, int displayTitle, DateTime logoutTime);

    public delegate void ItemChangeEvent(Item item);

    public NetAttentionPlayerInfo()
    {
        Instance = this;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetAttentionPlayerInfo Instance { get; private set; } = null!;

    public event ItemChangeEvent? onItemChanged;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        // Added on entering the game and removed on leaving it, with the same method both times,
        // so that each stay has one registration.
        if (newStatus == NetStatus.ingame) Player?.AddRecordCallback(PlayerRec.attention_rec, AttentionRecCallback);
        else if (oldStatus == NetStatus.ingame) Player?.RemoveRecordCallback(PlayerRec.attention_rec, AttentionRecCallback);
    }

    void AttentionRecCallback(RecordOpPara para)
    {
        // Other operations on the record give -1 and raise nothing. A changed cell leads to a
        // whole new Item, so a change of several cells can raise the event several times for one
        // player.
        var row = para switch
        {
            RecordAddRowCallbackPara added => added.row,
            RecordUpdateGridCallbackPara cell => cell.row,
            _ => -1,
        };
        if (row >= 0 && GetPlayerInfo((string)Player!.QueryRecordGridValue(PlayerRec.attention_rec, row, (int)AttentionRecColumn.uid)) is { } item) onItemChanged?.Invoke(item);
    }

    /// <summary>None for whom nobody watches.</summary>
    public Item? GetPlayerInfo(string _uid)
    {
        if (Player is not { } player) return null;
        if (_uid == NetManager.Instance.AccUid)
        {
            // The player needs no row in attention_rec. He counts as online, with the server's
            // present time as his logout time.
            return new(
                _uid, (string)player.QueryAttr(PlayerAttr.name), (string)player.QueryAttr(PlayerAttr.signature), (int)player.QueryAttr(PlayerAttr.iconIndex), (int)player.QueryAttr(PlayerAttr.level),
                (int)player.QueryAttr(PlayerAttr.rankLevel), (int)player.QueryAttr(PlayerAttr.rankScore), (int)player.QueryAttr(PlayerAttr.displayTitle), PlayerState.online, TimeUtility.ServerTime());
        }
        if (player.QueryRecordRowValues(PlayerRec.attention_rec, player.FindRecordRow(PlayerRec.attention_rec, (int)AttentionRecColumn.uid, _uid)) is not { } row) return null;

        // Either side may have blocked the other. If the other did, the state is forced to
        // offline; if only this player did, the state still comes from the live row. In both cases
        // the snapshot replaces name, icon, level and rank, and the title becomes 0, while the
        // signature stays live. Without a snapshot the live values are used, but the forced
        // offline remains.
        var isBlocked = false;
        OtherInfo? snapshot = null;
        if (FindRelation(player, _uid) is { } relation)
        {
            isBlocked = row.GetBoolean((int)AttentionRecColumn.inOtherBlackList);
            if (isBlocked || relation.GetInt32((int)SocialityRecColumn.group) == (int)SocialityGroup.blackList) snapshot = GetOtherInfo(_uid);
        }
        var signature = row.GetString((int)AttentionRecColumn.signature);
        var state = isBlocked ? PlayerState.offline : (PlayerState)Number(AttentionRecColumn.state);
        return snapshot != null
            ? new(_uid, snapshot.name, signature, snapshot.icon, snapshot.level, snapshot.rankLevel, snapshot.rankScore, 0, state, snapshot.logoutTime)
            : new(
                _uid, row.GetString((int)AttentionRecColumn.name), signature, Number(AttentionRecColumn.icon), Number(AttentionRecColumn.level),
                Number(AttentionRecColumn.rankLevel), Number(AttentionRecColumn.rankScore), Number(AttentionRecColumn.title), state,
                DateTime.FromOADate(row.GetDouble((int)AttentionRecColumn.logoutTime)));

        int Number(AttentionRecColumn column) => row.GetInt32((int)column);
    }

    static VarList? FindRelation(QxObject player, string uid) =>
        player.QueryRecordRowValues(PlayerRec.sociality_rec, player.FindRecordRow(PlayerRec.sociality_rec, (int)SocialityRecColumn.uid, uid));

    /// <summary>
    /// Null means that there is no room for a snapshot: no player, no relation or an empty text.
    /// For example "Ann,3,12,4,250,45000.5" gives icon 3, level 12, rank level 4, score 250 and a
    /// logout at noon of day 45000 in OLE dates. A text with 5 or 7 parts gives an empty name and
    /// zeros instead of null, so GetPlayerInfo then shows those and not the live row.
    /// </summary>
    public OtherInfo? GetOtherInfo(string uid)
    {
        if (Player is not { } player || FindRelation(player, uid) is not { } relation) return null;
        var text = relation.GetString((int)SocialityRecColumn.otherInfo);
        if (text == "") return null;
        var parts = text.Split(',');
        if (parts.Length != SnapshotFields) return new("", 0, 0, 0, 0, 0, DateTime.FromOADate(0));
        // The invariant culture keeps the point as decimal sign whatever the device's language. A
        // part that can't be read counts as 0.
        _ = double.TryParse(parts[5], CultureInfo.InvariantCulture, out var logoutTime);
        return new(parts[0], Number(1), Number(2), Number(3), Number(4), 0, DateTime.FromOADate(logoutTime));

        int Number(int part) => int.TryParse(parts[part], CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    // ---- whom to watch

    public void AddAttention(string uid) => AddAttention([uid]);

    /// <summary>Nothing is sent for players who are watched already.</summary>
    public void AddAttention(IEnumerable<string> uids)
    {
        if (Player is not { } player) return;
        // A negative row means not watched yet. Of three uids with one already in the record, two
        // are sent.
        var missing = uids.Where(uid => player.FindRecordRow(PlayerRec.attention_rec, (int)AttentionRecColumn.uid, uid) < 0).ToList();
        if (missing.Count > 0) Send("addAttention", missing);
    }

    public void RemoveAttention(IEnumerable<string> uids)
    {
        // The countdown is asked first, so a call with an empty list uses it up as well. A call
        // that it refuses is dropped, not sent later.
        if (NetCustomCountDownManager.HalfSecondsCountDown("RemoveAttention") && uids.ToList() is { Count: > 0 } listed) Send("removeAttention", listed);
    }

    static void Send(string command, List<string> uids) => NetManager.Instance.SendCustom(ClientCustom.playerInfo, [command, .. uids]);
}
