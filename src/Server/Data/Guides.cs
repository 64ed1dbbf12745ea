namespace Skarn.Server;

/// <summary>What leads new players through the game, by the keys under which accounts remember it.</summary>
static class Guides
{
    sealed record Table(string[] Trains);

    /// <summary>First the training ground, where the game begins, then those of the lobby.</summary>
    public static readonly string[] All = ["train1", .. Content.ReadFile<Table>("guide/guides").Trains];
}
