using System.Text.RegularExpressions;

namespace Skarn.Client;

/// <summary>Faces between words: a code such as %3% on its way, a picture in windows, a name where only words are shown.</summary>
public static partial class ChatFace
{
    [GeneratedRegex(@"%(\d+)%")]
    static partial Regex Code { get; }

    [GeneratedRegex(@"<sprite=(\d+)>")]
    static partial Regex Picture { get; }

    public static string NameOf(string number) => "ChatExpression_" + number;

    /// <summary>A line that is one face alone.</summary>
    public static string LineOf(int number) => $"ChatExpression_{number}";

    public static string ToCodes(string text) => Picture.Replace(text, "%$1%");

    public static string ToPictures(string text) => Code.Replace(text, "<sprite=$1>");

    /// <summary>Only those that there are: players also write of 10% here and 20% there.</summary>
    public static string ToPictures(string text, SpriteSheet? faces) =>
        Code.Replace(text, code => faces?.Has(NameOf(code.Groups[1].Value)) == true ? $"<sprite name={NameOf(code.Groups[1].Value)}>" : code.Value);

    public static string ToNames(string text) =>
        Code.Replace(text, static code => NameOf(code.Groups[1].Value) is var face && IsKnown(face) ? TextManager.GetText(face) : code.Value);

    /// <summary>Others could write of faces that there are not.</summary>
    public static bool IsKnown(string face) => TextManager.GetText(face) != face;
}
