namespace Skarn.Foundation;

/// <summary>What client and server must agree on about the names and signatures that players choose.</summary>
public static class PlayerName
{
    const int Longest = 14, LongestSignature = 28;

    public static bool IsTooLong(string name) => Weight(name) > Longest;

    public static bool IsSignatureTooLong(string signature) => Weight(signature) > LongestSignature;

    /// <summary>Blanks, and letters that nobody sees: with them two players could seem to have one name.</summary>
    public static bool HasGaps(string name) => name.Any(char.IsWhiteSpace) || ChatLine.Clean(name) != name;

    /// <summary>Letters outside of ASCII count twice, as most of them are wide.</summary>
    static int Weight(string text) => text.Sum(static letter => char.IsAscii(letter) ? 1 : 2);
}
