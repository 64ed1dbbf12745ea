namespace Skarn.Client;

/// <summary>What the choice of a server asks those who remember the player's account.</summary>
public interface IGameEntry
{
    /// <summary>The one that an account has entered last, if that is known.</summary>
    string? GetLastServer(string accUid);

    /// <summary>What the player reads about his game before he enters a server.</summary>
    string DescribeVersion(GetWorldResponse.WorldInfo world);

    void EntryGame(string serverId, string serverName, string accUid, string token, ResultHandler onResult);
}
