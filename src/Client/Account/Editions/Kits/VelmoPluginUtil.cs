using System.Text.Json;

namespace Skarn.Client;

/// <summary>The app store's part of a phone. Its methods are called by name. It has no way to log out, so it asks each time.</summary>
sealed class VelmoPluginUtil
{
    const int Refused = -1, NotReady = -2, Cancelled = -12;

    readonly OutsideKit kit = new("velmo");

    public void VeInit(string appId, string appKey) => kit.app = $"{appId} {appKey}";

    public void VeLogin(string node)
    {
        if (kit.app == "")
        {
            Answer(node, new { errCode = NotReady });
            return;
        }
        kit.Forget();
        kit.Login(answer =>
        {
            if (answer.res == 0) Answer(node, new { uid = long.Parse(answer.uid), answer.session, errCode = 0 });
            else Answer(node, new { errCode = answer.msg == "" ? Cancelled : Refused });
        });
    }

    static void Answer(string node, object answer) => PhoneBridge.Answer(node, "OnLoginCallback", JsonSerializer.Serialize(answer));
}
