namespace Skarn.Client;

/// <summary>The connection to the lobby.</summary>
// Not built yet: players meet nobody.
public sealed class NetManager : Singleton<NetManager>
{
    /// <summary>The player's own object as the server keeps it. None before the lobby is entered.</summary>
    public QxObject? netMainPlayer { get; set; }
}
