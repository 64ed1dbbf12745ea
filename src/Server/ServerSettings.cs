namespace Skarn.Server;

/// <summary>What a server is started with.</summary>
public sealed record ServerSettings
{
    /// <summary>Accounts and battles are kept here.</summary>
    public required string Folder { get; init; }

    /// <summary>Must be those of the clients. None to send everything as it is.</summary>
    public Keys? Keys { get; init; }

    public string Address { get; init; } = "127.0.0.1";

    /// <summary>For both transports; 0 for any that is free.</summary>
    public int Port { get; init; }

    /// <summary>Of the web service; 0 for any that is free.</summary>
    public int WebPort { get; init; }

    /// <summary>What everybody reads before the login. Each text costs a press.</summary>
    public string[] News { get; init; } = [];

    /// <summary>What everybody reads while playing, one every ten minutes in turn.</summary>
    public string[] Broadcasts { get; init; } = [];

    /// <summary>Brings a code to a phone. There is no service for it: whoever runs the server reads it out. Never into a log, which others read.</summary>
    public Action<string, string> SendCode { get; init; } = static (phone, code) => Console.WriteLine($"The code for {phone} is {code}");

    /// <summary>Where versions of the content are published, which clients get from the web service; empty for none.</summary>
    public string Content { get; init; } = "";

    /// <summary>The version that clients must have; empty for any.</summary>
    public string ClientVersion { get; init; } = "";

    /// <summary>The pages that have the newest client, by edition.</summary>
    public Dictionary<string, string> UpdateUrls { get; init; } = [];

    public BattleKind[] Battles { get; init; } = BattleKind.All;

    /// <summary>Seconds after which computer players take the places that are still free.</summary>
    public int QueueTime { get; init; } = 10;

    /// <summary>Seconds in which players must confirm a battle that was found; with 0 it begins unasked.</summary>
    public int ConfirmTime { get; init; } = 15;

    /// <summary>What lies in the letter that new players find; empty for no letter.</summary>
    public string WelcomeGift { get; init; } = "WelcomeGift";

    /// <summary>An account of the command line that the first guest goes on with, if it is there.</summary>
    public string FirstGuest { get; init; } = "";

    /// <summary>New players must give their real names, and children play for a shorter time.</summary>
    public bool AsksForNames { get; init; }

    /// <summary>Players may fight as any hero, not only as their own.</summary>
    public bool LendsHeroes { get; init; }

    /// <summary>New players are led through the game; otherwise they know their way.</summary>
    public bool ShowsGuides { get; init; } = true;

    /// <summary>The accounts that may change whatever they like.</summary>
    public string[] GameMasters { get; init; } = [];

    public Limits Limits { get; init; } = new();
}
