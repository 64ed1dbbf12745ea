/*
 * Turns the rows of the room's two battle records into one CampLoadInfo for each uid and hands
 * them to the card list. OnShow builds the entries once; after that OnFixedStep has ReadProgress
 * update the same objects and mark them with SetDirt. If the own row says that the player had
 * finished loading before, his progress comes from continueProcess instead of the room, and
 * OnClose ends that subscription.
 */
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Before a battle of two camps: who plays on which side, and how far everybody is.</summary>
public sealed class LoadingWindow : BattleLoadingWindow
{
    readonly Dictionary<string, CampLoadInfo> infoList = [];
    ObjectRecord?[] m_records = [];
    CampLoadInfo? m_self;
    bool m_reconnect;
    float t;

    public CardList? cardList;

    /// <summary>Seconds from one look into the room to the next.</summary>
    public float time = 0.5f;

    protected override string Tips => "Loading";

    protected override void OnShow()
    {
        base.OnShow();
        if (NetManager.Instance.netClient.Receiver.GetGameObjByClassType(ObjectClass.room) is { } room)
        {
            m_records = [room.GetRecord(RoomRec.battle_rec), room.GetRecord(RoomRec.battle_ai_rec)];
            foreach (var (record, row) in Rows()) Add(record, row);
            // A loop of its own, as m_reconnect is certain only after the own row, which may be
            // the last.
            foreach (var info in infoList.Values) info.continueGame = m_reconnect;
        }
        // Before the cards get the entries, so that they begin with a real target instead of 0.
        ReadProgress();
        cardList?.Refresh([.. infoList.Values]);
    }

    protected override void OnClose()
    {
        if (m_reconnect) SimClientNetManager.Instance.continueProcess -= OnContinueProcess;
        base.OnClose();
    }

    IEnumerable<(ObjectRecord Record, int Row)> Rows()
    {
        // A missing record yields nothing, as a comparison with null is false.
        foreach (var record in m_records)
            for (var row = 0; row < record?.rows; row++) yield return (record, row);
    }

    static VarData Read(ObjectRecord record, int row, BattleRecColumn column) => record.GetGridValue(row, (int)column);

    void Add(ObjectRecord record, int row)
    {
        var uid = (string)Read(record, row, BattleRecColumn.uid);
        var info = infoList[uid] = new()
        {
            key = uid,
            playerName = (string)Read(record, row, BattleRecColumn.name),
            campType = (CampType)(int)Read(record, row, BattleRecColumn.group),
            playerIconIndex = (int)Read(record, row, BattleRecColumn.icon),
            heroIndex = (int)Read(record, row, BattleRecColumn.hero),
            skinIndex = (int)Read(record, row, BattleRecColumn.skin),
            isSelf = uid == NetManager.Instance.AccUid,
        };
        if (!info.isSelf) return;
        m_self = info;
        // LoadingCard sets FinishLoading when the bar has reached 100, so the end waits for what
        // is shown, not just for the number.
        info.finishLoading += loadingEnd.Raise;
        if (!(bool)Read(record, row, BattleRecColumn.finish)) return;
        // The player was there already. What counts now is how far the battle here is behind.
        m_reconnect = true;
        SimClientNetManager.Instance.continueProcess += OnContinueProcess;
    }

    void OnContinueProcess(float progress)
    {
        // Add sets m_self before it subscribes, so it is there. The fraction is cut to whole
        // percent: 0.425 becomes 42.
        m_self!.progress = (int)(progress * 100);
        m_self.SetDirt();
    }

    void ReadProgress()
    {
        // The room no longer hears of anybody's scene once it runs: all wait for this one.
        var isLate = !m_reconnect && NetBattleInfo.Instance.battleState == BattleState.running;
        foreach (var (record, row) in Rows())
        {
            // Rows without an entry are left out. So is the own row after a reconnect, or the
            // room's number would overwrite that of OnContinueProcess.
            if (!infoList.TryGetValue((string)Read(record, row, BattleRecColumn.uid), out var info) || (m_reconnect && info.isSelf)) continue;
            info.progress = isLate ? (int)(GameManager.Instance.sceneProgress * 100) : (int)Read(record, row, BattleRecColumn.progress);
            info.SetDirt();
        }
    }

    protected override void OnFixedStep()
    {
        if (!IsShow) return;
        t += Time.FixedDelta;
        if (t >= time)
        {
            t = 0;
            ReadProgress();
        }
        // Checked at each step while the window shows, not just when the room is read.
        CloseWhenPlaying();
    }
}
