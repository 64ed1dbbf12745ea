namespace Skarn.Server;

/// <summary>One node of the tree of talents. Each level costs a point.</summary>
sealed record Talent(int Id, TalentKind Type, int OpenLevel, int MaxLevel = 1);

enum TalentKind { Normal, Begin, End }

/// <summary>The tree that clients show.</summary>
static class Talents
{
    const string Tree = "talents";

    sealed record Links(Link[] Connects);

    sealed record Link(int Source, int Target);

    public static readonly Talent[] All = [.. from talent in Content.Read<Talent>("talent") where talent.Name != Tree select talent.Value];

    static readonly ILookup<int, int> Neighbours = Content.Read<Links>("talent").Single(static file => file.Name == Tree).Value.Connects
        .SelectMany(static link => (Link[])[link, new(link.Target, link.Source)])
        .ToLookup(static link => link.Source, static link => link.Target);

    /// <summary>Whether the player may spend a point on it now.</summary>
    public static bool CanRaise(Account account, Talent talent) =>
        account.GetInt(PlayerAttr.remainTalentPoint) > 0 && account.GetInt(PlayerAttr.level) >= talent.OpenLevel && account.GetTalent(talent.Id) < talent.MaxLevel && talent.Type switch
        {
            TalentKind.Begin => true,
            TalentKind.End => All.All(other => other == talent || account.GetTalent(other.Id) >= other.MaxLevel),
            _ => Neighbours[talent.Id].Any(neighbour => account.GetTalent(neighbour) > 0),
        };
}
