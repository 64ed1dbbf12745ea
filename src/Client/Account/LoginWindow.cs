namespace Skarn.Client;

/// <summary>Takes the player into the lobby. When that fails it says why and offers another try.</summary>
public sealed class LoginWindow : Window
{
    /// <summary>The program's start puts it here.</summary>
    public static ILobbyEntry? lobbyEntry { get; set; }

    public Label message = null!;
    public Button retry = null!;
    public Node busy = null!, sorry = null!;

    protected override void OnInit() => retry.onClick += Enter;

    protected override void OnShow()
    {
        // Back from the lobby: perhaps the account plays on another machine now, and the two would throw each other out for ever.
        if (NetManager.Instance.AccUid != "") Tell("Disconnected", isBusy: false);
        else Enter();
    }

    void Enter()
    {
        Tell("waitLoading", isBusy: true);
        if (lobbyEntry != null)
        {
            lobbyEntry.Enter(error => Tell(error, isBusy: false));
            return;
        }
        LoginManager.Instance.AutoLogin((ok, accUid, token) =>
        {
            if (ok) OnLogined(true, "", accUid!, token!);
            else LoginManager.Instance.TouristLogin(OnLogined);
        });
    }

    void OnLogined(bool ok, string message, string accUid, string token)
    {
        if (!ok)
        {
            Tell(message, isBusy: false);
            return;
        }
        LoginManager.Instance.EntryGame("1", "", accUid, token, (entered, reason) =>
        {
            if (!entered) Tell(reason != "" ? reason : "EntryGameFailed", isBusy: false);
        });
    }

    void Tell(string key, bool isBusy)
    {
        message.text = TextManager.GetText(key);
        busy.Active = isBusy;
        sorry.Active = retry.Node.Active = !isBusy;
    }
}
