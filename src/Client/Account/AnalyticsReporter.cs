/*
 * Sends one analytics event per call as a form-encoded POST, provided that a GameManager exists
 * and its build uses analytics. The event's details become one JSON object, which is wrapped in a
 * second one with account, device, time and event name. Nothing is kept between calls: the values
 * are read from GameManager and, where there is one, NetManager. The answer is only logged, so
 * callers do not learn whether it worked.
 */
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skarn.Client;

/// <summary>What is counted. Each is sent by its name.</summary>
public enum ReportEvent
{
    /// <summary>
    /// The report carries the member's name as text, so renaming one changes the event that the
    /// service receives.
    /// </summary>
    BeginLogin, ExecuteReg, ExecuteLogin, RegSucceed, RegFailed, LoginSucceed, LoginFailed, StartGame, OpenWindow, CloseWindow, Login, Lobby, SelectHero,
    Loading, InBattle, BattleResult, EnrollReady, EnrollConfirm, StartTrain, CompleteTrain, SkipTrain, Fps, Ping, QueueAgain, Count,
}

/// <summary>Tells an analytics service how far players come, if the build wants it. Nobody waits for its answers.</summary>
public static class AnalyticsReporter
{
    /// <summary>The account is empty before the login.</summary>
    public static void ReportEvent(ReportEvent reportEvent, string accUid, params ReadOnlySpan<(string Key, object Value)> properties)
    {
        if (!GameManager.HasInstance()) return;
        var game = GameManager.Instance;
        if (!game.useAnalytics)
        {
            Logger.Debug("Analytics is off");
            return;
        }

        var device = Utils.GetIdentifier();
        // Events from before there is a NetManager still go out, only without serverId and #ip.
        var lobby = Singleton<NetManager>.HasInstance() ? NetManager.Instance : null;
        var details = new JsonObject { ["identify"] = device, ["accUid"] = accUid, ["channel"] = game.channel, ["channelTag"] = game.channelTag };
        if (game.pluvoManager) details["channelCode"] = game.pluvoManager.ChannelCode;
        if (lobby != null) details["serverId"] = lobby.ServerId;
        // Written last, so a caller's key such as "channel" replaces the value set above.
        foreach (var (key, value) in properties) details[key] = JsonSerializer.SerializeToNode(value);

        var report = new JsonObject { ["#account_id"] = accUid, ["#distinct_id"] = device, ["#time"] = $"{DateTime.Now:yyyy-MM-dd HH:mm:ss}" };
        if (lobby?.netClient.Net is { } connection) report["#ip"] = connection.LocalAddress;
        report["#type"] = "track";
        report["#event_name"] = $"{reportEvent}";
        report["properties"] = details;

        // The JSON has to be URL-encoded, because an & inside a value would otherwise end the data
        // field early.
        WebManager.Post(
            static (ok, _) => Logger.Debug("Analytics answered " + ok),
            game.analyticsUrl,
            $"appid={game.analyticsAppId}&data={WebUtility.UrlEncode(report.ToJsonString(Utils.Compact))}",
            "application/x-www-form-urlencoded");
    }
}
