using Skarn.Net;

namespace Skarn.Client;

/// <summary>The aggregator's edition: players log in, log out and leave through whichever channel they have the game from.</summary>
public sealed class PluvoManager : Component, IChannelEdition, IPluvoListener
{
    ChannelLoginHandler? onLogin;

    /// <summary>The service. It must be there before the game starts.</summary>
    public static IPluvoKit kit { get; set; } = null!;

    public string channel => "pluvo";

    public string ChannelCode => $"{kit.ChannelType}";

    protected override void OnStarted()
    {
        Logger.Debug("PluvoManager.Start");
        kit.Init();
        kit.SetListener(this);
    }

    protected override void OnDestroyed() => kit.Exit();

    public void onInitSuccess() => Logger.Debug("PluvoManager.onInitSuccess");

    /// <summary>The login will fail as well, and tell the player.</summary>
    public void onInitFailed(string message) => Logger.Error("PluvoManager.onInitFailed, msg: " + message);

    public void Login(ChannelLoginHandler onLogin)
    {
        this.onLogin = onLogin;
        kit.Login();
    }

    public void onLoginSuccess(string uid, string userName, string token, string message)
    {
        Logger.Debug($"PluvoManager.onLoginSuccess, uid: {uid} ,username: {userName}, msg: {message}");
        onLogin?.Invoke(true, "", $"{uid}@{ChannelCode}", token);
    }

    public void onLoginFailed(string message)
    {
        Logger.Error("PluvoManager.onLoginFailed, msg: " + message);
        onLogin?.Invoke(false, message, "", "");
    }

    /// <summary>The game goes on with the former account until the service logs that one out.</summary>
    public void onSwitchAccountSuccess(string uid, string userName, string token, string message) =>
        Logger.Debug($"PluvoManager.onSwitchAccountSuccess, uid: {uid} ,username: {userName}, msg: {message}");

    public void Logout() => kit.Logout();

    public void onLogoutSuccess()
    {
        Logger.Debug("PluvoManager.onLogoutSuccess");
        NetManager.Instance.Disconnect();
    }

    /// <summary>False when the channel does not ask the player: then the game has to.</summary>
    public bool QuitGame()
    {
        if (!kit.HasExitDialog) return false;
        kit.Exit();
        return true;
    }

    public void onExitSuccess()
    {
        Logger.Debug("PluvoManager.onExitSuccess");
        kit.EndGame();
    }

    // ---- what the service hears of the player

    public void SyncCreatRole() => kit.CreateRole(GetRole());
    public void SyncEnterGame() => kit.EnterGame(GetRole() with { RoleBalance = "0" });
    public void SyncUpdateRoleInfo() => kit.UpdateRole(GetRole());

    static PluvoRole GetRole()
    {
        var lobby = NetManager.Instance;
        var player = lobby.netMainPlayer!;
        return new(lobby.ServerId, lobby.ServerName, lobby.AccUid, (string)player.QueryAttr(PlayerAttr.name), $"{(int)player.QueryAttr(PlayerAttr.level)}", (string)player.QueryAttr("guildName"));
    }
}
