namespace Skarn.Client;

/// <summary>How far the connection to the lobby has come.</summary>
public enum NetStatus
{
    unknown = 0,
    connecting = 1,
    connected = 2,
    login = 3,
    ingame = 4,
    disconnecting = 5,
}
