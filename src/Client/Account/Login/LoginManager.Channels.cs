/*
 * Logs players in through an outside service and trades its session for an account of the game.
 * ChannelLogin picks the route by the configured channel, and the three routes share the private
 * Login, which finds the edition beside the GameManager, asks it for a session and sends that to
 * the web API. Any failure ends in a message box whose closing starts ChannelLogin anew, so the
 * loop goes on until a login succeeds or the program stops.
 */
namespace Skarn.Client;

// Editions whose players log in through an outside service.
public sealed partial class LoginManager
{
    static bool IsChannel(string name) => name.Equals(WebGameApiManager.Channel, StringComparison.OrdinalIgnoreCase);

    public bool NeedChannelLogin() => IsChannel("velmo") || IsChannel("pluvo") || IsChannel("brisko");

    /// <summary>The handler only hears of success: after a failure the player is told, and it begins again.</summary>
    public void ChannelLogin(TokenHandler onLogin)
    {
        if (IsChannel("brisko")) BriskoLogin(onLogin);
        else if (IsChannel("velmo")) VelmoLogin(onLogin);
        else if (IsChannel("pluvo")) PluvoLogin(onLogin);
        else Logger.Error("channelLogin failed, illegal channel.");
    }

    public void BriskoLogin(TokenHandler onLogin)
    {
        Logger.Debug("start BriskoLogin");
        // An empty message or the word "null" adds nothing to the general text; "timeout" would
        // give that text followed by ":timeout".
        Login("brisko", "BriskoLogin", "NotFoundBriskoManager", onLogin, static message =>
            TextManager.GetText("ChannelLoginFailed") + (message == "" || message.Equals("null", StringComparison.OrdinalIgnoreCase) ? "" : ":" + message));
    }

    public void VelmoLogin(TokenHandler onLogin) => Login("velmo", "VelmoLogin", "NotFoundVelmoManager", onLogin, static message => message);

    public void PluvoLogin(TokenHandler onLogin) => Login("pluvo", "PluvoLogin", "NotFoundVelmoManager", onLogin, static message => message);

    void Login(string channel, string nameKey, string missingKey, TokenHandler onLogin, Func<string, string> describe)
    {
        // The component must be there and stand for this very channel; an edition for another one
        // counts as missing.
        if (GameManager.Instance.Node.Get<IChannelEdition>() is not { } edition || !edition.channel.Equals(channel, StringComparison.OrdinalIgnoreCase))
        {
            Logger.Error($"{nameKey}: the edition is missing");
            TryAgain($"{TextManager.GetText(nameKey)}\r\n{TextManager.GetText(missingKey)}");
            return;
        }
        // The edition may answer more than once, and each success sends a new login to the web
        // API.
        edition.Login((ok, message, channelUid, session) =>
        {
            if (ok) api.ChannelLogin(answer => OnAnswer(answer, channelUid), channelUid, session);
            else TryAgain(describe(message));
        });

        void OnAnswer(LoginResponse answer, string channelUid)
        {
            // nameKey serves twice: as the name of the operation and as the key of the text that
            // explains the failure.
            if (Fails(answer, nameKey))
            {
                TryAgain(Explain(nameKey, answer));
                return;
            }
            UpdateChannelAccountInfo(channelUid, answer.accUid, answer.token);
            onLogin(true, answer.accUid, answer.token);
        }

        void TryAgain(string message) => MessageBox.Show(_ =>
        {
            // The box also closes with the program.
            if (Application.IsRunning) ChannelLogin(onLogin);
        }, TextManager.GetText("Tips"), message);
    }

    public void UpdateChannelAccountInfo(string channelUid, string accUid, string token)
    {
        loginInfo.loginType = LoginType.channel;
        // The service's id finds the remembered account or names a new one, while accUid and token
        // are the game's own.
        Record(GetAccountInfoByAccount(channelUid) ?? new() { account = channelUid }, new() { accUid = accUid, token = token });
    }
}
