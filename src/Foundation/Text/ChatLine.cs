using System.Globalization;
using System.Text;

namespace Skarn.Foundation;

/// <summary>What client and server must agree on about the lines that players write to each other.</summary>
public static class ChatLine
{
    /// <summary>In characters. A face counts as its code.</summary>
    public const int Longest = 100;

    const char Joiner = '\u200D';       // of emoji

    /// <summary>One line of letters that are seen: others could break out of their place, or hide a banned word from the filter.</summary>
    public static string Clean(string text)
    {
        if (!text.Any(IsOdd)) return text;
        var clean = new StringBuilder(text.Length);
        foreach (var letter in text)
        {
            if (!IsOdd(letter)) clean.Append(letter);
            else if (char.GetUnicodeCategory(letter) != UnicodeCategory.Format) clean.Append(' ');
        }
        return clean.ToString();
    }

    static bool IsOdd(char letter) => letter != Joiner && char.GetUnicodeCategory(letter)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
}
