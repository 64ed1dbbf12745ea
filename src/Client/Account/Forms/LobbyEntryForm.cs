namespace Skarn.Client;

/// <summary>Takes a player into the lobby who has nothing to choose. When that fails it says why and offers another try.</summary>
public sealed class LobbyEntryForm : LoginForm
{
    ILobbyEntry m_Entry = null!;

    public Label message = null!;
    public Button retry = null!;
    public Node busy = null!, sorry = null!;

    protected override void OnCreated() => retry.onClick += Enter;

    public void Show(ILobbyEntry entry)
    {
        m_Entry = entry;
        Node.Active = true;
        // Back from the lobby: perhaps the account plays on another machine now, and the two would throw each other out for ever.
        if (NetManager.Instance.AccUid != "") Tell("Disconnected", isBusy: false);
        else Enter();
    }

    void Enter()
    {
        Tell("waitLoading", isBusy: true);
        m_Entry.Enter(error => Tell(error, isBusy: false));
    }

    void Tell(string key, bool isBusy)
    {
        message.text = TextManager.GetText(key);
        busy.Active = isBusy;
        sorry.Active = retry.Node.Active = !isBusy;
    }
}
