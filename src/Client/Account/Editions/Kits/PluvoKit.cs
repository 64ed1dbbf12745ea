namespace Skarn.Client;

/// <summary>The aggregator's service, with the one channel that this program can play.</summary>
sealed class PluvoKit : IPluvoKit
{
    readonly OutsideKit kit = new("pluvo");
    IPluvoListener listener = null!;

    public int ChannelType => 1;
    public bool HasExitDialog => true;

    public void Init() { }

    public void SetListener(IPluvoListener listener)
    {
        this.listener = listener;
        listener.onInitSuccess();
    }

    public void Login()
    {
        // Else nobody could change to another account before he is in the game.
        kit.Forget();
        kit.Login(answer =>
        {
            if (answer.res == 0) listener.onLoginSuccess(answer.uid, "", answer.session, "");
            else listener.onLoginFailed(answer.msg is { Length: > 0 } reason ? reason : TextManager.GetText("KitCancelled"));
        });
    }

    public void Logout() => kit.Logout(listener.onLogoutSuccess);
    public void Exit() => kit.AskExit(listener.onExitSuccess);
    public void EndGame() => GameManager.Quit();

    public void CreateRole(PluvoRole role) => Tell(role);
    public void EnterGame(PluvoRole role) => Tell(role);
    public void UpdateRole(PluvoRole role) => Tell(role);

    static void Tell(PluvoRole role) => Logger.Debug($"pluvo hears: {role}");
}
