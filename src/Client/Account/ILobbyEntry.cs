namespace Skarn.Client;

/// <summary>The way from the login into the lobby.</summary>
public interface ILobbyEntry
{
    /// <summary>Either the game moves on to the lobby, or the player is told what went wrong.</summary>
    void Enter(Action<string> onFailed);
}
