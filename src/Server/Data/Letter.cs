using System.Text.Json.Nodes;

namespace Skarn.Server;

/// <summary>Who writes, and why. The numbers are the clients' own.</summary>
enum LetterType : byte
{
    /// <summary>Another player wishes for something.</summary>
    Request = 1,

    /// <summary>Another player gives something.</summary>
    Give = 2,

    /// <summary>News of the game.</summary>
    SystemMessage = 3,

    /// <summary>From the game to this player, mostly with gifts.</summary>
    System = 4,
}

/// <summary>
/// A letter of a player. Title and content are texts of the client's, those of other players excepted. The appendix is what lies in it, as text.
/// </summary>
sealed record Letter(long Serial, DateTime Time, string SourceUid, string SourceName, LetterType Type, string Title, string Content, string Appendix, bool IsRead, bool IsTaken)
{
    /// <summary>Gifts lie in it.</summary>
    public bool Waits => Appendix != "" && !IsTaken && Type != LetterType.Request;

    /// <summary>The player has not done all that can be done with it.</summary>
    public bool IsNew => !IsRead || Waits;

    public IEnumerable<(string Item, int Amount)> Gifts =>
        Appendix == "" ? [] : JsonNode.Parse(Appendix)!.AsArray().Select(static gift => ((string)gift!["id"]!, (int)gift["amount"]!));

    public static string Pack(params IEnumerable<(string Item, int Amount)> gifts)
    {
        var appendix = new JsonArray([.. gifts.Select(static gift => new JsonObject { ["id"] = gift.Item, ["amount"] = gift.Amount })]);
        return appendix.Count > 0 ? appendix.ToJsonString() : "";
    }

    /// <summary>As clients read it. To them a letter without gifts is one whose gifts are taken.</summary>
    public JsonArray ToJson() => new(Serial, Time.ToOADate(), SourceUid, SourceName, (int)Type, Title, Content, Appendix, IsRead, !Waits);
}
