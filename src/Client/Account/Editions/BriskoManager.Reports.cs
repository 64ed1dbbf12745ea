/*
 * Reports the player's progress to the phone's activity. Init hooks the status and creation
 * handlers to NetManager; entering the game sends a report and starts listening to the main
 * player's level, and leaving it stops that. The private Report gathers the player's values and
 * hands them to the public one, which adds the server.
 */
using Skarn.Net;

namespace Skarn.Client;

// What the service hears of the player.
public sealed partial class BriskoManager
{
    public const string ACTION_ENTER_SERVER = "1", ACTION_LEVEL_UP = "2", ACTION_CREATE_ROLE = "3";

    public void Report(string action, string roleUid, string roleName, string roleLevel)
    {
        Logger.Debug("BriskoManager.Report");
        var lobby = NetManager.Instance;
        // A role without a name goes by its uid: uid "77" with name "" is reported as "77", "77".
        CallCurrentActivityMethod("report", action, lobby.ServerId, lobby.ServerName, roleUid, roleName == "" ? roleUid : roleName, roleLevel);
    }

    /// <summary>
    /// A level change passes its new value; otherwise the level is read from the player. Without a
    /// main player nothing is sent.
    /// </summary>
    void Report(string action, VarData? level = null)
    {
        if (NetManager.Instance.netMainPlayer is { } player)
            Report(action, NetManager.Instance.AccUid, (string)player.QueryAttr(PlayerAttr.name), $"{(int)(level ?? player.QueryAttr(PlayerAttr.level))}");
    }

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame)
        {
            Report(ACTION_ENTER_SERVER);
            NetManager.Instance.netMainPlayer?.AddAttrCallback(PlayerAttr.level, OnMainPlayerLevelChanged);
        }
        else if (oldStatus == NetStatus.ingame)
        {
            NetManager.Instance.netMainPlayer?.RemoveAttrCallback(PlayerAttr.level, OnMainPlayerLevelChanged);
        }
    }

    void OnCreatePlayer() => Report(ACTION_CREATE_ROLE);

    void OnMainPlayerLevelChanged(AttrCallbackPara para) => Report(ACTION_LEVEL_UP, para.newValue);
}
