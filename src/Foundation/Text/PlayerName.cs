namespace Skarn.Foundation;

/// <summary>What client and server must agree on about the names that players choose.</summary>
public static class PlayerName
{
    const int Longest = 14;

    /// <summary>Letters outside of ASCII count twice, as most of them are wide.</summary>
    public static bool IsTooLong(string name) => name.Sum(static letter => char.IsAscii(letter) ? 1 : 2) > Longest;
}
