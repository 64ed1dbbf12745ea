namespace Skarn.Client;

/// <summary>
/// The login of the edition "tezar", whose players have accounts at the maker's own service. This file says which step follows which and remembers
/// the player; <c>Requests</c> asks the service.
/// </summary>
public sealed partial class TezarLoginHelper : Singleton<TezarLoginHelper>, IGameEntry
{
    public enum LoginType { unknown, smscode, password }

    public sealed class LoginInfo
    {
        /// <summary>The way of the last time.</summary>
        public LoginType loginType;
        public string? accUid, token, account, phone;
        /// <summary>The one entered last.</summary>
        public string? server;
    }

    bool first = true, inEntryGame;
    string gameId = "";

    public LoginInfo loginInfo { get; private set; } = null!;

    static WebGameApiManager api => WebGameApiManager.Instance;

    /// <summary>With the name that the account service has for this game.</summary>
    public void Init(string gameId)
    {
        this.gameId = gameId;
        LoadLoginInfo();
    }

    public void LoadLoginInfo()
    {
        loginInfo = SavedLogin.Read<LoginInfo>() ?? loginInfo;
        if (loginInfo != null) return;
        loginInfo = new();
        // Only to tell which device has come.
        api.CheckIdentify(null, Utils.GetSysInfo());
    }

    public void SaveLoginInfo() => SavedLogin.Write(loginInfo);

    // ---- the way into the game

    public void Login()
    {
        if (first) FirstLoad();
        else AutoLogin();
        first = false;
    }

    public void FirstLoad()
    {
        var box = WaitingBox.Show(TextManager.GetText("refreshData"));
        api.QuerySafeData(answer =>
        {
            if (box) box.Close();
            if (answer.res == 0 && GameManager.Instance.RefreshSafeData(answer.msg ?? ""))
            {
                WindowDatabase.ShowWindow<TezarCoverBroadCastWindow>(window => window.Show(AutoLogin));
                return;
            }
            MessageBox.Show(result =>
            {
                if (result == DialogResult.Retry) FirstLoad();
                else GameManager.Quit();
            }, TextManager.GetText("Error"), TextManager.GetText("LoadSafeDataFailed"), MessageBoxButtons.RetryCancel);
        });
    }

    /// <summary>With the account of the last time, if it left a token.</summary>
    public void AutoLogin()
    {
        if (loginInfo is not { accUid: { Length: > 0 } accUid, token: { Length: > 0 } token })
        {
            ShowLoginWindow();
            return;
        }
        var box = WaitingBox.Show("");
        api.TokenLogin(answer =>
        {
            if (box) box.Close();
            if (answer.res != 0)
            {
                Logger.Error("TokenLogin failed, " + answer.msg);
                ShowLoginWindow();
                return;
            }
            loginInfo.token = answer.token;
            SaveLoginInfo();
            OnLogined();
        }, accUid, token);
    }

    public void ShowLoginWindow() => WindowDatabase.ShowWindow<TezarLoginWindow>(window => window.Show(OnLogined, ShowRegisterWindow, ShowChangePasswordWindow));

    public void ShowRegisterWindow() => WindowDatabase.ShowWindow<TezarRegWindow>(window => window.Show(OnLogined, ShowLoginWindow));

    public void ShowChangePasswordWindow() => WindowDatabase.ShowWindow<TezarEditPasswordWindow>(window => window.Show(ShowLoginWindow));

    public void OnLogined() => WindowDatabase.ShowWindow<TezarEntryGameWindow>(window => window.Show(loginInfo.accUid!, loginInfo.token!, ShowLoginWindow));

    // ---- the server

    public string? GetLastServer(string accUid) => loginInfo.server;

    public string DescribeVersion(GetWorldResponse.WorldInfo world) => TextManager.GetText("NeedVersion", world.needVersion, GameManager.Instance.clientVersion);

    /// <summary>Nothing while an entry is under way.</summary>
    public void EntryGame(string serverId, string serverName, string accUid, string token, ResultHandler onResult)
    {
        if (inEntryGame) return;
        inEntryGame = true;
        LoginManager.EntryGame(serverId, serverName, accUid, token, (ok, message) =>
        {
            inEntryGame = false;
            if (ok)
            {
                loginInfo.server = serverId;
                SaveLoginInfo();
                AnalyticsReporter.ReportEvent(ReportEvent.LoginSucceed, accUid);
            }
            onResult(ok, message);
        });
    }
}
