using System.Text;
using System.Text.RegularExpressions;

namespace Skarn.Client;

/// <summary>Every text that the player sees, by key in his language. A key without a text is shown itself.</summary>
public static partial class TextManager
{
    static readonly Stack<StringBuilder> stringBuilderStack = new();
    static readonly CustomFormatter customFormatter = new();
    static TextDict? m_textDict;

    static TextManager() => Application.Ended += static () => (m_textDict, loaded) = (null, false);

    public static bool loaded { get; private set; }

    public static Steps LoadDatabase()
    {
        loaded = false;
        return ContentTables.Load<TextDict>("config/ui/text/" + Language.currentLanguage.ToLowerInvariant(), "texts", static texts =>
        {
            texts?.InitContent();
            m_textDict = texts;
            loaded = texts != null;
        });
    }

    public static string GetText(string? key) => string.IsNullOrEmpty(key) ? "" : m_textDict?[key] ?? key;

    /// <summary>With values put into it: <c>{0}</c>, or <c>{0:time}</c> in one of the forms of <see cref="CustomFormatter"/>.</summary>
    public static string GetText(string? key, params ReadOnlySpan<object?> args)
    {
        if (string.IsNullOrEmpty(key)) return "";
        var builder = GetStringBuilder();
        var text = builder.AppendFormat(customFormatter, GetText(key), args).ToString();
        ReleaseStringBuilder(builder);
        return text;
    }

    /// <summary>The text in a colour tag.</summary>
    public static string GetColorText(string text, Color color)
    {
        return $"<color=#{Digits(color.R)}{Digits(color.G)}{Digits(color.B)}>{text}</color>";

        static string Digits(float channel) => ((int)(channel * 255)).ToString("x2");
    }

    /// <summary>What others wrote, such as names: no tag in it means anything.</summary>
    public static string WithoutTags(string text) => TagStart.Replace(text, "‹");

    /// <summary>Hearts such as &lt;3 stay. An own tag may follow at the end.</summary>
    [GeneratedRegex("<(?=[a-zA-Z/]|$)")]
    static partial Regex TagStart { get; }

    /// <summary>The six digits of a colour alone.</summary>
    public static string ConvertColorToText(Color color)
    {
        return Digits(color.R) + Digits(color.G) + Digits(color.B);

        static string Digits(float channel) => ((int)MathF.Round(channel * 255)).ToString("x2");
    }

    public static StringBuilder GetStringBuilder()
    {
        lock (stringBuilderStack) return stringBuilderStack.TryPop(out var builder) ? builder.Clear() : new();
    }

    public static void ReleaseStringBuilder(StringBuilder builder)
    {
        lock (stringBuilderStack) stringBuilderStack.Push(builder);
    }

    /// <summary>What players write, with every forbidden word masked.</summary>
    public static string Filter(string? text, char mask) => IllegalWordDetection.Filter(text, mask);
}
