namespace Skarn.Client;

/// <summary>
/// Lets a window follow attributes of the player: its handler is called at the beginning and after each change. A reconnect brings a new
/// object for the player, which is followed from then on.
/// </summary>
public sealed class PlayerWatch(Action<QxObject> show, params string[] attributes)
{
    QxObject? m_Player;

    public void Begin()
    {
        if (!NetManager.HasInstance()) return;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
        Follow(NetManager.Instance.netMainPlayer);
    }

    public void End()
    {
        if (NetManager.HasInstance()) NetManager.Instance.onNetStatusChanged -= OnNetStatusChanged;
        Follow(null);
    }

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame) Follow(NetManager.Instance.netMainPlayer);
    }

    void Follow(QxObject? player)
    {
        foreach (var attribute in attributes) m_Player?.RemoveAttrCallback(attribute, OnAttrChanged);
        m_Player = player;
        foreach (var attribute in attributes) m_Player?.AddAttrCallback(attribute, OnAttrChanged);
        if (m_Player != null) show(m_Player);
    }

    void OnAttrChanged(AttrCallbackPara para) => show(m_Player!);
}
