/*
 * Leads from a chosen server to its connection: GetOuter asks the web API for the server's
 * address, and NetManager then starts the entry. The public EntryGame wraps the static one, adding
 * the reports and the memory of the last server, which SelectServerForm later reads through the
 * account.
 */
namespace Skarn.Client;

// From the login into the game.
public sealed partial class LoginManager : IGameEntry
{
    public string? GetLastServer(string accUid) => GetAccountInfoByAccUid(accUid)?.server;

    /// <summary>
    /// The text is built from the client's two versions alone; the world does not change it.
    /// </summary>
    public string DescribeVersion(GetWorldResponse.WorldInfo world) =>
        TextManager.GetText("curVersionString", $"{GameManager.Instance.clientVersion}({GameManager.Instance.clientResVersion})");

    /// <summary>The message may be empty: then the lobby's connection has told the player.</summary>
    public void EntryGame(string serverId, string serverName, string accUid, string token, ResultHandler onResult)
    {
        AnalyticsReporter.ReportEvent(ReportEvent.BeginLogin, accUid);
        EntryGame(serverId, serverName, accUid, token, onResult, () =>
        {
            // Runs once NetManager has taken on the entry, whatever its callback reports. An
            // account that is not remembered is passed over.
            if (GetAccountInfoByAccUid(accUid) is { } info)
            {
                info.server = serverId;
                SaveLoginInfo();
            }
            AnalyticsReporter.ReportEvent(ReportEvent.LoginSucceed, accUid);
        });
    }

    /// <summary>The same for accounts that others remember.</summary>
    internal static void EntryGame(string serverId, string serverName, string accUid, string token, ResultHandler onResult, Action? onBegun = null) => api.GetOuter(answer =>
    {
        // A success without an address is treated as a failure, since there is nothing to connect
        // to.
        if (answer.res != 0 || answer.outerAddress == "")
        {
            Logger.Error("GetOuter failed, " + answer.msg);
            onResult(false, Explain("EntryGameFailed", answer));
            return;
        }
        // False means the entry did not start, so the answer is given below; after true it is left
        // to the callback.
        if (!NetManager.Instance.EntryGame(
            serverId, serverName, accUid, token, answer.outerAddress, answer.outerPort, answer.netType, answer.encrypt, (ok, reason) => onResult(ok, reason)))
        {
            onResult(false, TextManager.GetText("EntryGameFailed"));
            return;
        }
        onBegun?.Invoke();
    }, serverId);

    /// <summary>None when they cannot be had.</summary>
    public void QueryCoverBroadCast(Action<List<string>?> onResult) =>
        api.QueryCoverBroadCast(answer => onResult(Fails(answer, "QueryCoverBroadCast") ? null : answer.items));
}
