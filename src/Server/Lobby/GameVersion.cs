namespace Skarn.Server;

/// <summary>
/// What somebody plays with. Only games that are equal in both parts compute the same battle: players of others never meet, team up, come back to
/// a battle or see it again.
/// </summary>
/// <param name="Program">None for those up to 1.1, which do not say it.</param>
/// <param name="Content">An update can bring former programs the number of today's content, but not today's rules.</param>
readonly record struct GameVersion(Version? Program, int Content)
{
    /// <summary>The program that was built with this server.</summary>
    public static readonly string Current = typeof(GameVersion).Assembly.GetName().Version!.ToString(3);

    public static GameVersion Read(string program, int content) => new(Version.TryParse(program, out var version) ? version : null, content);

    public bool IsFirst => Program == null && Content == 1;

    public string ProgramName => Program?.ToString() ?? "1.0/1.1";

    public override string ToString() => $"{Program}({Content})";

    public bool IsOlderThan(GameVersion other) => Program == other.Program ? Content < other.Content : Program < other.Program;
}
