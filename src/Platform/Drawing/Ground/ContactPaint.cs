using System.Numerics;
using SkiaSharp;

namespace Skarn.Platform;

/// <summary>The soft dark seam where a block stands on the ground.</summary>
public sealed class ContactPaint : GroundPaint
{
    public Vector2 Size { get; set; } = new(124);

    protected internal override int Order => 5;

    protected internal override void Paint(SKCanvas canvas, Random random) =>
        canvas.DrawRoundRect(-Size.X / 2, -Size.Y / 2 - 4, Size.X, Size.Y, 26, 26, Soft(canvas, "#7A4630", 0.55f, 12));
}
