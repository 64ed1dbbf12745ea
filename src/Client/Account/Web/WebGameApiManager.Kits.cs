namespace Skarn.Client;

// The login services of other makers, whose part the game's own server plays as well.
public sealed partial class WebGameApiManager
{
    /// <summary>A name that nobody has yet becomes the player's.</summary>
    public void KitLogin(Action<KitResponse>? action, string kit, string app, string name, string password) =>
        Query(action, "KitLogin", new("kit", kit), new("app", app), new("name", name), new("password", password));

    /// <summary>Another session for who is still logged in.</summary>
    public void KitSession(Action<KitResponse>? action, string kit, string uid, string key) =>
        Query(action, "KitSession", new("kit", kit), new("uid", uid), new("key", key));

    public void KitLogout(Action<BaseResponse>? action, string kit, string uid, string key) =>
        Query(action, "KitLogout", new("kit", kit), new("uid", uid), new("key", key));
}

public sealed class KitResponse : BaseResponse
{
    /// <summary>The player's number there.</summary>
    public string uid = "";
    /// <summary>Keeps him logged in there.</summary>
    public string key = "";
    /// <summary>Proves to the game, once, who he is.</summary>
    public string session = "";
}
