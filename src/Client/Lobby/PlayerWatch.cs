namespace Skarn.Client;

/// <summary>
/// Lets a window follow attributes and records of the player: its handler is called at the beginning and after each change. A reconnect brings a new
/// object for the player, which is followed from then on.
/// </summary>
public sealed class PlayerWatch(Action<QxObject> show, params string[] attributes)
{
    // Kept, as nobody can ask for it any more while the program ends.
    NetManager? m_Net;
    QxObject? m_Player;

    public string[] records { get; init; } = [];

    public void Begin()
    {
        if (!NetManager.HasInstance()) return;
        m_Net = NetManager.Instance;
        m_Net.onNetStatusChanged += OnNetStatusChanged;
        Follow(m_Net.netMainPlayer);
    }

    public void End()
    {
        m_Net?.onNetStatusChanged -= OnNetStatusChanged;
        var player = m_Player;
        Follow(null);
        // Else the window would stay in memory until each of them changes next, and some never do.
        player?.TrimCallbacks();
    }

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame) Follow(m_Net!.netMainPlayer);
    }

    void Follow(QxObject? player)
    {
        foreach (var attribute in attributes) m_Player?.RemoveAttrCallback(attribute, OnAttrChanged);
        foreach (var record in records) m_Player?.RemoveRecordCallback(record, OnRecordChanged);
        m_Player = player;
        foreach (var attribute in attributes) m_Player?.AddAttrCallback(attribute, OnAttrChanged);
        foreach (var record in records) m_Player?.AddRecordCallback(record, OnRecordChanged);
        if (m_Player != null) show(m_Player);
    }

    void OnAttrChanged(AttrCallbackPara para) => show(m_Player!);

    void OnRecordChanged(RecordOpPara para) => show(m_Player!);
}
