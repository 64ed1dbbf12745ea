using System.Text.Json;

namespace Skarn.Client;

/// <summary>The app store's edition: players log in through its service, which begins to work when the web API has said as which app.</summary>
public sealed class VelmoManager : AndroidManager, IChannelEdition
{
    static readonly JsonSerializerOptions Answers = new() { IncludeFields = true };

    ChannelLoginHandler? onLogin;

    /// <summary>What the service says to a login. Players read of all but success by the text key "VelmoErrorCode" with the number.</summary>
    public static class VeErrorCode
    {
        public const int VE_VELMO_GAMECENTER_SUCCESS = 0;
    }

    public sealed class LoginResult
    {
        public long uid;
        public string session = "";
        public int errCode;
    }

    public string channel => "velmo";

    public override string javaClassName => "com.Tezar.Skarn.ve.VelmoPluginUtil";

    public void Init(string appId, string appKey)
    {
        Instance = this;
        Logger.Debug("VelmoManager.Awake, VeInit");
        CallStaticMethod("VeInit", appId, appKey);
    }

    public void Login(ChannelLoginHandler onLogin)
    {
        this.onLogin = onLogin;
        Logger.Debug("VelmoManager.Login, VeLogin");
        CallStaticMethod("VeLogin", Node.Name);
    }

    public void OnLoginCallback(string args)
    {
        var answer = JsonSerializer.Deserialize<LoginResult>(args, Answers)!;
        Logger.Debug($"VelmoManager.OnLoginCallback, {answer.uid} {answer.errCode}");
        if (answer.errCode == VeErrorCode.VE_VELMO_GAMECENTER_SUCCESS) onLogin?.Invoke(true, "", $"{answer.uid}", answer.session);
        else onLogin?.Invoke(false, TextManager.GetText($"VelmoErrorCode{answer.errCode}"), "", "");
    }
}
