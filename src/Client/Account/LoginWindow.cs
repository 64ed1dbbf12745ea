namespace Skarn.Client;

/// <summary>
/// The way from the start into the lobby: news, the account of the last time or another one, the server. Each step is a form; this class
/// says which follows.
/// </summary>
public sealed class LoginWindow : Window
{
    bool first = true;
    int m_Attempt;

    /// <summary>For who has nothing to choose. The program's start puts it here.</summary>
    public static ILobbyEntry? lobbyEntry { get; set; }

    public LobbyEntryForm lobbyEntryForm = null!;
    public WaitLoadingForm waitLoadingForm = null!;
    public CoverBroadCastForm coverBroadCastForm = null!;
    public SelectLoginTypeForm selectLoginTypeForm = null!;
    public PhoneLoginForm phoneLoginForm = null!;
    public RegAccountForm phoneRegForm = null!;
    public EntryGameForm entryGameForm = null!;
    /// <summary>Begins the login anew when it takes too long.</summary>
    public Button? forceLoginButton;

    protected override void OnInit() => forceLoginButton?.onClick += AutoLogin;

    protected override void OnShow()
    {
        if (lobbyEntry != null)
        {
            lobbyEntryForm.Show(lobbyEntry);
            return;
        }
        AnalyticsReporter.ReportEvent(ReportEvent.Login, "");
        if (first) FirstLoad();
        else AutoLogin();
        first = false;
    }

    void FirstLoad()
    {
        forceLoginButton?.Node.Active = false;
        waitLoadingForm.Show(TextManager.GetText("refreshData"));
        WebGameApiManager.Instance.QuerySafeData(answer =>
        {
            if (answer.res == 0 && GameManager.Instance.RefreshSafeData(answer.msg ?? ""))
            {
                waitLoadingForm.Hide();
                coverBroadCastForm.Show(AutoLogin);
                return;
            }
            MessageBox.Show(result =>
            {
                if (result == DialogResult.Retry) FirstLoad();
                else GameManager.Quit();
            }, TextManager.GetText("Error"), TextManager.GetText("LoadSafeDataFailed"), MessageBoxButtons.RetryCancel);
        });
    }

    void AutoLogin()
    {
        var attempt = ++m_Attempt;
        waitLoadingForm.Show(TextManager.GetText("waitLoading"));
        forceLoginButton?.Node.Active = true;
        LoginManager.Instance.AutoLogin((ok, accUid, token) =>
        {
            if (attempt != m_Attempt) return;
            waitLoadingForm.Hide();
            if (ok) OnLogined(accUid!, token!);
            else SelectLoginType(GetFirstPhone());
        });
    }

    static string GetFirstPhone() => LoginManager.Instance.GetFirstPhone()?.phone ?? "";

    void SelectLoginType(string phone)
    {
        if (LoginManager.Instance.NeedChannelLogin()) AutoLogin();
        else selectLoginTypeForm.Show(phone, OnLogined, OnSelectLoginTypeNext, OnRegAccount);
    }

    void OnSelectLoginTypeNext(string phone) => phoneLoginForm.Show(phone, SelectLoginType, OnLogined);

    void OnRegAccount(string phone) => phoneRegForm.Show(phone, SelectLoginType, OnLogined);

    void OnLogined(string accUid, string token) => entryGameForm.Show(accUid, token, () => SelectLoginType(GetFirstPhone()));
}
