namespace Skarn.Client;

/// <summary>Logs in with what the program was started with.</summary>
public sealed record StartLogin(string Address, int Port, string NetType, bool Encrypt, string Account, string Token) : ILobbyEntry
{
    public void Enter(Action<string> onFailed)
    {
        if (!NetManager.Instance.EntryGame("", "", Account, Token, Address, Port, NetType, Encrypt, OnEntryGame)) onFailed("EntryGameFailed");

        void OnEntryGame(bool succeeded, string reason)
        {
            if (!succeeded) onFailed(reason != "" ? reason : "EntryGameFailed");
        }
    }
}
