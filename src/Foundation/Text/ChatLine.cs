using System.Globalization;
using System.Text;

namespace Skarn.Foundation;

/// <summary>What client and server must agree on about the lines that players write to each other.</summary>
public static class ChatLine
{
    /// <summary>In characters. A face counts as its code.</summary>
    public const int Longest = 100;

    const char Joiner = '\u200D';       // of emoji

    /// <summary>Letters that look like none.</summary>
    const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>One line of letters that are seen: others could break out of their place, or hide a banned word from the filter.</summary>
    public static string Clean(string text)
    {
        if (!text.Any(static letter => IsBlank(letter) || IsUnseen(letter) || IsMark(letter))) return text;
        var clean = new StringBuilder(text.Length);
        foreach (var letter in text)
        {
            if (IsBlank(letter)) clean.Append(' ');
            else if (!IsUnseen(letter) && (!IsMark(letter) || clean.Length > 0 && TakesMarks(clean[^1]))) clean.Append(letter);
        }
        return clean.ToString();
    }

    static bool IsBlank(char letter) =>
        Blanks.Contains(letter) || char.GetUnicodeCategory(letter) is UnicodeCategory.Control or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;

    static bool IsUnseen(char letter) => letter != Joiner && char.GetUnicodeCategory(letter) == UnicodeCategory.Format;

    /// <summary>Belongs to the letter before it.</summary>
    static bool IsMark(char letter) => letter == Joiner || char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    /// <summary>Latin and Chinese letters need none, and banned words are made of them.</summary>
    static bool TakesMarks(char letter) => !char.IsAsciiLetter(letter) && letter is not (' ' or (>= '\u4E00' and <= '\u9FFF'));
}
