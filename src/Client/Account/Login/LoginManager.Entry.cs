namespace Skarn.Client;

// From the login into the game.
public sealed partial class LoginManager
{
    /// <summary>The message may be empty: then the lobby's connection has told the player.</summary>
    public void EntryGame(string serverId, string serverName, string accUid, string token, ResultHandler onResult)
    {
        AnalyticsReporter.ReportEvent(ReportEvent.BeginLogin, accUid);
        api.GetOuter(answer =>
        {
            if (answer.res != 0 || answer.outerAddress == "")
            {
                Logger.Error("GetOuter failed, " + answer.msg);
                onResult(false, Explain("EntryGameFailed", answer));
                return;
            }
            if (!NetManager.Instance.EntryGame(
                serverId, serverName, accUid, token, answer.outerAddress, answer.outerPort, answer.netType, answer.encrypt, (ok, reason) => onResult(ok, reason)))
            {
                onResult(false, TextManager.GetText("EntryGameFailed"));
                return;
            }
            if (GetAccountInfoByAccUid(accUid) is { } info)
            {
                info.server = serverId;
                SaveLoginInfo();
            }
            AnalyticsReporter.ReportEvent(ReportEvent.LoginSucceed, accUid);
        }, serverId);
    }

    /// <summary>None when they cannot be had.</summary>
    public void QueryCoverBroadCast(Action<List<string>?> onResult) =>
        api.QueryCoverBroadCast(answer => onResult(Fails(answer, "QueryCoverBroadCast") ? null : answer.items));
}
