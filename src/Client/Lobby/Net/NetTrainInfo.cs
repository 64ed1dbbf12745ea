using Skarn.Net;

namespace Skarn.Client;

/// <summary>Which guides the player has completed. Each is known by the key of its timeline.</summary>
public sealed class NetTrainInfo
{
    static NetTrainInfo() => Application.Ended += static () => Instance = null!;

    // Until the server has noted them.
    readonly HashSet<string> localCompleteRecords = [];

    /// <summary>The lobby connection makes the one service, as all those beside it.</summary>
    public NetTrainInfo()
    {
        Instance = this;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetTrainInfo Instance { get; private set; } = null!;

    public event Action? OnTrainChanged;

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        var player = NetManager.Instance.netMainPlayer;
        if (newStatus == NetStatus.ingame)
        {
            localCompleteRecords.Clear();
            player?.AddRecordCallback(PlayerRec.player_guide_rec, OnTrainRecord);
        }
        else if (oldStatus == NetStatus.ingame)
        {
            player?.RemoveRecordCallback(PlayerRec.player_guide_rec, OnTrainRecord);
        }
    }

    void OnTrainRecord(RecordOpPara para) => OnTrainChanged?.Invoke();

    /// <summary>Whether the server tells what the player has completed. Else he would begin anew each time.</summary>
    public bool IsRecorded => NetManager.Instance.netMainPlayer?.ExistsRecord(PlayerRec.player_guide_rec) == true;

    public bool IsTrainComplete(string key) =>
        NetManager.Instance.netMainPlayer is { } player && (localCompleteRecords.Contains(key) || player.FindRecordRow(PlayerRec.player_guide_rec, 0, key) >= 0);

    public void StartTrain(string key)
    {
        NetManager.Instance.SendCustom(ClientCustom.guide, key, 0);
        Report(ReportEvent.StartTrain, key);
    }

    public void CompleteTrain(string key)
    {
        localCompleteRecords.Add(key);
        NetManager.Instance.SendCustom(ClientCustom.guide, key, 1);
        Report(ReportEvent.CompleteTrain, key);
    }

    static void Report(ReportEvent reportEvent, string key) => AnalyticsReporter.ReportEvent(reportEvent, NetManager.Instance.AccUid, ("trainKey", key));

    // ---- for developers

    public void ClearAllTrainsRecord()
    {
        localCompleteRecords.Clear();
        NetManager.Instance.SendCustom(ClientCustom.GMInput, "player", "record", "clear", PlayerRec.player_guide_rec);
    }

    public void ResetTrainRecord(string key)
    {
        localCompleteRecords.Remove(key);
        if (NetManager.Instance.netMainPlayer?.FindRecordRow(PlayerRec.player_guide_rec, 0, key) is >= 0 and var row)
            NetManager.Instance.SendCustom(ClientCustom.GMInput, "player", "record", "remove", PlayerRec.player_guide_rec, row);
    }
}
