using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Skarn.Platform;

/// <summary>For letters that no font can draw: an empty box for each, so that readers see that something stands there.</summary>
sealed class MissingFace : Face
{
    const float Width = 0.6f, Margin = 0.1f, Corner = 0.14f;

    public override bool Filled => false;
    public override float Spacing(bool outlined) => 0;
    public override float Weight(bool outlined) => 0.07f;
    public override bool Has(int letter) => true;
    public override float Advance(int letter) => IsSeen(letter) ? Width + 2 * Margin : 0;

    public override SKPath? Shape(int letter, float size)
    {
        if (!IsSeen(letter)) return null;
        using var box = new SKPathBuilder();
        box.AddRoundRect(new(new(Margin * size, -CapHeight * size, (Margin + Width) * size, 0), Corner * size));
        return box.Detach();
    }

    /// <summary>Others only change the letters beside them.</summary>
    static bool IsSeen(int letter) => Rune.GetUnicodeCategory(new(letter)) is not (UnicodeCategory.Format or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Control);
}
