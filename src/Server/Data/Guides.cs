namespace Skarn.Server;

/// <summary>What leads new players through the game, by the keys under which accounts remember it.</summary>
static class Guides
{
    sealed record Table(string[] Trains);

    /// <summary>The training ground, where the game begins.</summary>
    public const string First = "train1";

    /// <summary>Those of the lobby.</summary>
    public static readonly string[] Others = Content.ReadFile<Table>("guide/guides").Trains;
}
