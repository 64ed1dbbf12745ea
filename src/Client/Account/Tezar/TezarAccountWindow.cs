using static Skarn.Client.TezarLoginHelper;

namespace Skarn.Client;

/// <summary>A window of the maker's account service, with a page for accounts and one for phone numbers.</summary>
public abstract class TezarAccountWindow : Window
{
    public PageContainer pageContainer = null!;

    protected static TezarLoginHelper helper => TezarLoginHelper.Instance;

    protected override void OnInit() => pageContainer.onCurrentPageChanged += static page => page?.control?.Node.Get<TezarForm>()?.Begin();

    /// <summary>The player goes on where he was the last time.</summary>
    protected void ShowPage() => pageContainer.currentPageIndex = helper.loginInfo.loginType == LoginType.smscode ? 1 : 0;

    protected void GoOn(Action way)
    {
        way();
        Close();
    }

    /// <summary>Remembers who has logged in. What failed can be put right here.</summary>
    protected LoginHandler OnAnswer(LoginType type, string? account, string? phone, Action onLogin) => LoginForm.Waiting((ok, message, accUid, token) =>
    {
        if (!ok)
        {
            LoginForm.Tell(message);
            return;
        }
        var info = helper.loginInfo;
        (info.loginType, info.accUid, info.token) = (type, accUid, token);
        (info.account, info.phone) = (account ?? info.account, phone ?? info.phone);
        helper.SaveLoginInfo();
        GoOn(onLogin);
    });
}
