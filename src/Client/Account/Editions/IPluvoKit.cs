namespace Skarn.Client;

/// <summary>The aggregator's service: many channels behind one, of which a player sees only his own.</summary>
public interface IPluvoKit
{
    /// <summary>The number of the channel.</summary>
    int ChannelType { get; }

    /// <summary>Whether the channel asks by itself if the player wants to leave.</summary>
    bool HasExitDialog { get; }

    void Init();
    void SetListener(IPluvoListener listener);
    void Login();
    void Logout();
    void Exit();
    void EndGame();

    void CreateRole(PluvoRole role);
    void EnterGame(PluvoRole role);
    void UpdateRole(PluvoRole role);
}

/// <summary>What it answers, on the main thread.</summary>
public interface IPluvoListener
{
    void onInitSuccess();
    void onInitFailed(string message);
    void onLoginSuccess(string uid, string userName, string token, string message);
    void onSwitchAccountSuccess(string uid, string userName, string token, string message);
    void onLoginFailed(string message);
    void onLogoutSuccess();
    void onExitSuccess();
}

/// <summary>A player as the service knows him. What this game does not have is "0" or empty.</summary>
public sealed record PluvoRole(string ServerId, string ServerName, string RoleId, string RoleName, string RoleLevel, string PartyName)
{
    public string? RoleBalance { get; init; }
    public string VipLevel => "0";
    public string RolePower => "0";
    public string PartyId => "0";
    public string ProfessionId => "0";
    public string RoleGender => "男";
    public string RoleCreateTime => "";
    public string Profession => "";
    public string PartyRoleId => "";
    public string PartyRoleName => "";
    public string FriendList => "";
}
