/*
 * Plays the activity that BriskoManager calls, with an OutsideKit doing the asking. Results go
 * back as JSON through PhoneBridge, addressed by node and method name. init must run first,
 * because login and logout answer to the names stored there, and the other answers need its node
 * too.
 */
using System.Text.Json;

namespace Skarn.Client;

/// <summary>The publisher's part of a phone. Its methods are called by name.</summary>
sealed class BriskoActivity
{
    const int Adult = 1;

    readonly OutsideKit kit = new("brisko");
    string node = "", loginCallback = "", logoutCallback = "";

    /// <summary>
    /// The property names of the answer become the JSON keys, so they must match those that
    /// BriskoManager reads.
    /// </summary>
    void Answer(string method, object answer) => PhoneBridge.Answer(node, method, JsonSerializer.Serialize(answer));

    public void init(string node, string initCallback, string loginCallback, string logoutCallback)
    {
        (this.node, this.loginCallback, this.logoutCallback) = (node, loginCallback, logoutCallback);
        Answer(initCallback, new { res = true });
    }

    /// <summary>
    /// A failure's text gets a line break in front, "abc" becoming "\nabc", but a cancelled login
    /// keeps its empty message.
    /// </summary>
    public void login() => kit.Login(answer => Answer(loginCallback, answer.res == 0
        ? (object)new { res = true, answer.uid, accessToken = answer.session, channel = "brisko", productId = "skarn", channelUid = answer.uid }
        : new { res = false, message = answer.msg == "" ? "" : "\n" + answer.msg }));

    public void logout() => kit.Logout(() => PhoneBridge.Answer(node, logoutCallback, ""));

    /// <summary>
    /// Only a yes is answered. After a no, exitCallback is not called at all.
    /// </summary>
    public void exit(string exitCallback) => kit.AskExit(() => Answer(exitCallback, new { res = true }));

    public void getRealName(string callback) => Answer(callback, new { adult = Adult });

    public void report(string action, string serverId, string serverName, string roleId, string roleName, string roleLevel) =>
        Logger.Debug($"brisko hears: {action}, {serverId}, {serverName}, {roleId}, {roleName}, {roleLevel}");

    /// <summary>
    /// Drops the session held here without logging it out at the service, as logout would.
    /// </summary>
    public void releaseResource() => kit.Forget();
}
