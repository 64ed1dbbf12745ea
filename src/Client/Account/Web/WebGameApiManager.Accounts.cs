/*
 * Lists the requests about who the player is: the accounts a device knows, codes by SMS,
 * registering, the ways to log in, and changes of password or phone. Methods here only name an
 * operation and its values; Query puts gameId before them and the time after them, signs and posts
 * the whole, and later calls the handler, which may be null. The signature joins the bare values
 * in the order given, so reordering parameters changes it, and renaming one changes the body.
 */
namespace Skarn.Client;

// Who the player is. Passwords come as digests, codes as they were typed.
public sealed partial class WebGameApiManager
{
    /// <summary>What a code is for. It is sent by its name.</summary>
    public enum SmsCodePurpose { login, reg, editpassword, editphone1, editphone2, bindphone }

    static UrlPara identify => new("identify", Utils.GetIdentifier());
    /// <summary>
    /// A property, not a field, so that GameManager is asked at each request and not when this
    /// class is first used, when its instance may not exist yet.
    /// </summary>
    static UrlPara package => new("package", PackageName);
    static UrlPara channel => new("channel", Channel);

    /// <summary>The settings of the editions, as JSON in the answer's text.</summary>
    public void QuerySafeData(Action<BaseResponse>? action) => Query(action, "QuerySafeData", identify, package, channel);

    public void QueryAdChannel(Action<BaseResponse>? action) => Query(action, "QueryAdChannel", identify, package, channel);

    /// <summary>What everybody should read before the login.</summary>
    public void QueryCoverBroadCast(Action<QueryCoverBroadCastResponse>? action) => Query(action, "QueryCoverBroadCast");

    /// <summary>The accounts that this device has used.</summary>
    public void CheckIdentify(Action<CheckIdentifyResponse>? action, string sysInfo) => Query(action, "CheckIdentify", identify, new("sysInfo", sysInfo));

    /// <summary>
    /// The type is spelled out because a lone new(...) would be taken for the whole params span
    /// instead of its one element.
    /// </summary>
    public void CheckPhone(Action<CheckPhoneResponse>? action, string phone) => Query(action, "CheckPhone", new UrlPara("phone", phone));

    public void GetTouristAccount(Action<GetTouristResponse>? action) => Query(action, "GetTouristAccount", identify, channel);

    /// <summary>
    /// The enum becomes text both in the body and in the signature: phone 5550100 with login is
    /// sent as phone=5550100&amp;purpose=login and signed as 5550100login, between gameId and time.
    /// Renaming a member of the enum therefore changes both.
    /// </summary>
    public void GetSmsCode(Action<BaseResponse>? action, string phone, SmsCodePurpose purpose) =>
        Query(action, "GetSmsCode", new("phone", phone), new("purpose", purpose));

    /// <summary>
    /// Answers as a login does, with the accUid and token that TokenLogin takes.
    /// </summary>
    public void PhoneReg(Action<LoginResponse>? action, string phone, string sms_code, string password) =>
        Query(action, "PhoneReg", new("phone", phone), new("smscode", sms_code), new("password", password), identify, channel);

    public void Login(Action<LoginResponse>? action, string account, string password) =>
        Query(action, "Login", new("account", account), new("password", password), identify, channel);

    public void TokenLogin(Action<LoginResponse>? action, string acc_uid, string token) =>
        Query(action, "TokenLogin", identify, new("accUid", acc_uid), new("token", token), channel);

    public void TouristLogin(Action<LoginResponse>? action, string account) => Query(action, "TouristLogin", new("account", account), identify, channel);

    public void PhoneLogin(Action<LoginResponse>? action, string phone, string password) =>
        Query(action, "PhoneLogin", new("phone", phone), new("password", password), identify, channel);

    public void SmsCodeLogin(Action<LoginResponse>? action, string phone, string smscode) =>
        Query(action, "SmsCodeLogin", new("phone", phone), new("smscode", smscode), identify, channel);

    /// <summary>With what another service says of the player.</summary>
    public void ChannelLogin(Action<LoginResponse>? action, string para1, string para2) =>
        Query(action, "ChannelLogin", identify, package, channel, new("para1", para1), new("para2", para2));

    public void TezarLogin(string ticket, Action<LoginResponse>? action) => Query(action, "TezarLogin", identify, channel, package, new("ticket", ticket));

    /// <summary>
    /// Sends the same values as TezarLogin; only the operation at the end of the URL tells the two
    /// apart.
    /// </summary>
    public void TezarReg(string ticket, Action<LoginResponse>? action) => Query(action, "TezarReg", identify, channel, package, new("ticket", ticket));

    /// <summary>All other devices are logged out. Servers expect no device among these values, so it goes beside them.</summary>
    public void SetPassword(Action<BaseResponse>? action, string phone, string smscode, string password) =>
        QueryAs(Utils.GetIdentifier(), action, "SetPassword", new("phone", phone), new("smscode", smscode), new("password", password));

    public void EditPhoneFst(Action<BaseResponse>? action, string phone, string smscode) =>
        Query(action, "EditPhoneFst", new("phone", phone), new("smscode", smscode));

    /// <summary>
    /// Takes both numbers and both codes in one request, so the caller must still have the old pair
    /// from EditPhoneFst.
    /// </summary>
    public void EditPhoneSnd(Action<BaseResponse>? action, string old_phone, string new_phone, string old_smscode, string new_smscode) =>
        Query(action, "EditPhoneSnd", new("oldPhone", old_phone), new("newPhone", new_phone), new("oldSmscode", old_smscode), new("newSmscode", new_smscode));

    public void BindPhone(Action<BaseResponse>? action, string acc_uid, string token, string phone, string smscode, string password) => Query(
        action, "BindPhone", identify, new("accUid", acc_uid), new("token", token), new("phone", phone), new("smscode", smscode), new("password", password));

    public void CheckIdCard(Action<BaseResponse>? action, string acc_uid, string no, string name) =>
        Query(action, "CheckIdCard", new("accUid", acc_uid), new("idCardNo", no), new("idCardName", name));
}
