/*
 * Sends the player's praise and reports praise given in the room. The room's praise record holds a
 * source and a target per row, while the player's total is an attribute of the player's own
 * object. Entering the game hooks the attribute and the arrival of objects; when a room arrives,
 * its record is hooked as well. Rows added to it then come out as OnPraiseSucceed.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>After a battle its players praise each other.</summary>
public sealed class NetPraise
{
    static NetPraise() => Application.Ended += static () => Instance = null!;

    public delegate void BePraisedTimeChangeEvent(int count);
    public delegate void PraiseSucceedEvent(string source, string target);

    public NetPraise()
    {
        Instance = this;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetPraise Instance { get; private set; } = null!;

    /// <summary>
    /// Passes the new total, not the increase.
    /// </summary>
    public event BePraisedTimeChangeEvent? onBePraisedTimesChanged;
    /// <summary>
    /// Raised for praise between any two players of the room, not just for one's own.
    /// </summary>
    public event PraiseSucceedEvent? OnPraiseSucceed;

    static NetClient NetClient => NetManager.Instance.netClient;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    static QxObject? Room => NetClient.Receiver.GetGameObjByClassType(ObjectClass.room);

    /// <summary>By everybody, in all battles.</summary>
    public int bePraisedTimes => Player is { } player ? (int)player.QueryAttr(PlayerAttr.bePraisedTimes) : 0;

    public void Praise(string uid)
    {
        // While the count-down refuses, the call ends silently. After sending, nothing is returned
        // either: success shows later as a new row in the room's record.
        if (!NetCustomCountDownManager.HalfSecondsCountDown("Praise")) return;
        Logger.Debug("NetPraise.Praise:" + uid);
        NetClient.Sender.praise(uid);
    }

    /// <summary>In this battle.</summary>
    public bool IsPraised(string src_uid, string dst_uid) => Praises.Contains((src_uid, dst_uid));

    /// <summary>In this battle.</summary>
    public int GetBePraiseCount(string uid) => Praises.Count(praise => praise.Target == uid);

    /// <summary>
    /// Reads the record afresh at every enumeration. Without a room the range is empty, so PraiseAt
    /// is not reached and its Room is not null.
    /// </summary>
    static IEnumerable<(string Source, string Target)> Praises => Enumerable.Range(0, Room?.GetRecordRows(RoomRec.battle_praise_rec) ?? 0).Select(PraiseAt);

    static (string Source, string Target) PraiseAt(int row) =>
        ((string)Room!.QueryRecordGridValue(RoomRec.battle_praise_rec, row, (int)PraiseRecColumn.source),
            (string)Room.QueryRecordGridValue(RoomRec.battle_praise_rec, row, (int)PraiseRecColumn.target));

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        // Going from ingame to disconnecting unhooks; going from login to unknown touches nothing.
        if (newStatus == NetStatus.ingame)
        {
            Player?.AddAttrCallback(PlayerAttr.bePraisedTimes, BePraisedTimesCallback);
            NetClient.Receiver.OnAddGameObj += OnAddNetGameObj;
        }
        else if (oldStatus == NetStatus.ingame)
        {
            Player?.RemoveAttrCallback(PlayerAttr.bePraisedTimes, BePraisedTimesCallback);
            NetClient.Receiver.OnAddGameObj -= OnAddNetGameObj;
        }
    }

    void OnAddNetGameObj(object? sender, EventGameObjArgs e)
    {
        if (e.classType == ObjectClass.room) NetClient.Receiver.GetGameObj(e.uid)!.AddRecordCallback(RoomRec.battle_praise_rec, BattlePraiseRecCallback);
    }

    void BattlePraiseRecCallback(RecordOpPara para)
    {
        // Other changes of the record are no new praise.
        if (para is not RecordAddRowCallbackPara added) return;
        var (source, target) = PraiseAt(added.row);
        OnPraiseSucceed?.Invoke(source, target);
    }

    void BePraisedTimesCallback(AttrCallbackPara para) => onBePraisedTimesChanged?.Invoke((int)para.newValue);
}
