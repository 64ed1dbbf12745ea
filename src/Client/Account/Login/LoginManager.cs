namespace Skarn.Client;

/// <summary>
/// The player's accounts on this device, and every way to log in. This file remembers them; the others log in (<c>Routes</c>, <c>Channels</c>),
/// change an account (<c>Changes</c>) and go on into the game (<c>Entry</c>).
/// </summary>
public sealed partial class LoginManager : Singleton<LoginManager>
{
    /// <summary>Stands for any password: none is ever stored.</summary>
    const string HasPassword = "*";

    public enum LoginType { unknown, smscode, password, tourist, channel }

    public sealed class AccountInfo
    {
        public string? accUid, account, phone, password, token, server;
    }

    /// <summary>The account that was logged in last is the last of its list.</summary>
    public sealed class LoginInfo
    {
        public LoginType loginType;
        public string? touristAccount, phone;
        public List<AccountInfo> accounInfoList = [];
    }

    public LoginInfo loginInfo { get; private set; } = new();

    static WebGameApiManager api => WebGameApiManager.Instance;

    protected override void Init() => LoadLoginInfo();

    public void LoadLoginInfo()
    {
        if (SavedLogin.Read<LoginInfo>() is { } known)
        {
            loginInfo = known;
            return;
        }
        var info = loginInfo = new();
        api.CheckIdentify(answer =>
        {
            if (Fails(answer, "CheckIdentify")) return;
            foreach (var item in answer.items)
            {
                var password = item.existPassword ? HasPassword : "";
                info.accounInfoList.Add(new() { accUid = item.accUid, account = item.account, phone = item.phone, server = item.server, password = password });
            }
            SaveLoginInfo();
        }, Utils.GetSysInfo());
    }

    public void SaveLoginInfo() => SavedLogin.Write(loginInfo);

    public AccountInfo? GetFirstPhone() => loginInfo.accounInfoList.FindLast(static info => !string.IsNullOrEmpty(info.phone));

    public AccountInfo? GetTouristAccount() =>
        loginInfo.accounInfoList.FindLast(static info => string.IsNullOrEmpty(info.phone) && string.IsNullOrEmpty(info.password));

    public AccountInfo? GetAccountInfoByPhone(string? phone) => loginInfo.accounInfoList.Find(info => info.phone == phone);
    public AccountInfo? GetAccountInfoByAccount(string? account) => loginInfo.accounInfoList.Find(info => info.account == account);
    public AccountInfo? GetAccountInfoByAccUid(string? accUid) => loginInfo.accounInfoList.Find(info => info.accUid == accUid);

    /// <summary>Puts what a login has brought at the end of the list.</summary>
    void Record(AccountInfo info, LoginResponse answer)
    {
        (info.accUid, info.token) = (answer.accUid, answer.token);
        loginInfo.accounInfoList.Remove(info);
        loginInfo.accounInfoList.Add(info);
        SaveLoginInfo();
    }

    /// <summary>Whether the web API refuses something. The log says why.</summary>
    static bool Fails(BaseResponse answer, string operation)
    {
        if (answer.res == 0) return false;
        Logger.Error($"{operation} failed, {answer.msg}");
        return true;
    }

    /// <summary>What the player reads then.</summary>
    static string Explain(string key, BaseResponse answer) => $"{TextManager.GetText(key)}\r\n{TextManager.GetText(answer.msg ?? "")}";
}
