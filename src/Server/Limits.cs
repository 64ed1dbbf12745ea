namespace Skarn.Server;

/// <summary>How much the server puts up with. All of it is far more than fifty players behind one address need.</summary>
public sealed record Limits
{
    /// <summary>Of both transports together.</summary>
    public int Connections { get; init; } = 5000;

    /// <summary>Of those, who have not logged in yet. It takes a moment.</summary>
    public int Strangers { get; init; } = 1000;

    /// <summary>At a time, from one address.</summary>
    public int AddressConnections { get; init; } = 200;

    /// <summary>Milliseconds that an address has to save up for each new connection. It begins with enough for <see cref="AddressConnections"/>.</summary>
    public int ConnectionPause { get; init; } = 100;

    /// <summary>Messages in a second. Even a stopped network that brings many seconds at once brings fewer.</summary>
    public int Messages { get; init; } = 1000;

    /// <summary>The same before the login, for which two are enough.</summary>
    public int StrangerMessages { get; init; } = 20;

    /// <summary>The longest message in bytes: the result of a battle has some thousand.</summary>
    public int MessageLength { get; init; } = 0x10000;

    public int StrangerMessageLength { get; init; } = 0x1000;

    /// <summary>Bytes that an address may ask of the lobby before it is answered. A whole team that ends its battle has some ten thousand.</summary>
    public int AddressWaiting { get; init; } = 0x200000;

    /// <summary>Finished battles, to be played again. With their digests a hundred need some 20 MB.</summary>
    public int KeptBattles { get; init; } = 1000;

    /// <summary>Of each kind that players send. A thousand logs need at most 400 MB, and what clients make of battles 500.</summary>
    public int KeptPapers { get; init; } = 1000;

    // ---- of the web service. What is allowed "at once" comes back one by one.

    /// <summary>At a time.</summary>
    public int WebRequests { get; init; } = 500;

    public int AddressWebRequests { get; init; } = 50;

    /// <summary>In bytes. The longest describes a device.</summary>
    public int WebRequestLength { get; init; } = 0x4000;

    /// <summary>The same for the log of a client, packed, and for what it makes of a battle: up to 200 kB.</summary>
    public int LogLength { get; init; } = 0x80000;

    /// <summary>Bytes of all requests together that have begun to come.</summary>
    public int WebMemory { get; init; } = 0x2000000;

    /// <summary>Wrong passwords for an account at once, then one a minute.</summary>
    public int Mistakes { get; init; } = 10;

    /// <summary>The same for an address, whatever the accounts, and with wrong codes.</summary>
    public int AddressMistakes { get; init; } = 50;

    /// <summary>New accounts, codes and questions about phone numbers for an address at once, then one a minute.</summary>
    public int AddressNews { get; init; } = 100;
}
