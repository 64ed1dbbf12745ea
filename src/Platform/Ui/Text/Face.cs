using SkiaSharp;

namespace Skarn.Platform;

/// <summary>One source of letter shapes. All measures are shares of the font size; capitals are 0.73 high.</summary>
abstract class Face
{
    public const float CapHeight = 0.73f;

    /// <summary>How much is added to every letter's width: outlined ones need more, or they eat their neighbours.</summary>
    public abstract float Spacing(bool outlined);
    public abstract bool Has(int letter);
    public abstract float Advance(int letter);

    /// <summary>The shape with its baseline at 0, y down, for a font of this size in pixels; none for blanks.</summary>
    public abstract SKPath? Shape(int letter, float size);

    /// <summary>Width of the line that is drawn along the shape, besides any outline.</summary>
    public abstract float Weight(bool outlined);
    /// <summary>Whether the inside of the shape is part of the letter.</summary>
    public abstract bool Filled { get; }
}
