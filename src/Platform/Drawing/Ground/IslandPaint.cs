using SkiaSharp;

namespace Skarn.Platform;

/// <summary>A soda sea and a square island of sand, whose southern edge shows that it is a layer cake.</summary>
public sealed class IslandPaint : GroundPaint
{
    /// <summary>Half the side of the island's floor; the shore goes round it.</summary>
    public float Extent { get; set; } = 2050;
    public float Shore { get; set; } = 170;
    /// <summary>Half the side of the sea.</summary>
    public float Sea { get; set; } = 2700;

    protected internal override int Order => 0;

    protected internal override void Paint(SKCanvas canvas, Random random)
    {
        canvas.DrawRect(-Sea, -Sea, 2 * Sea, 2 * Sea, Fill("#35BFD6"));
        for (var i = 0; i < 260; i++)
        {
            float x = Between(random, -Sea, Sea), y = Between(random, -Sea, Sea), width = Between(random, 40, 120);
            using var wave = new SKPathBuilder();
            wave.MoveTo(x - width, y);
            wave.QuadTo(x - width / 2, y + 16, x, y);
            wave.QuadTo(x + width / 2, y - 16, x + width, y);
            canvas.DrawPath(wave.Detach(), Line(i % 3 == 0 ? "#8BE9F0" : "#27A9C6", Between(random, 5, 9), 0.55f));
        }

        using var coast = Square(random, Extent + Shore, 5, 70);
        canvas.DrawPath(coast, Line("#5BD6E4", 190, 0.6f));
        canvas.DrawPath(coast, Line("#8FE9EE", 110, 0.7f));
        canvas.DrawPath(coast, Line("#FFFFFF", 44, 0.95f));
        foreach (var (depth, color) in new[] { (-74f, "#7A4630"), (-52f, "#F7E3BE"), (-34f, "#A9653C"), (-14f, "#F28FB0"), (0f, "#FFE9BF") })
            Shifted(canvas, depth, coast, Fill(color));

        canvas.Save();
        canvas.ClipPath(coast, antialias: true);
        canvas.DrawPath(coast, Line("#FFF6DE", 60));
        var reach = Extent + 250;
        for (var i = 0; i < 900; i++)
            canvas.DrawCircle(Between(random, -reach, reach), Between(random, -reach, reach), Between(random, 3, 7), Fill(i % 2 == 0 ? "#F3CF94" : "#FFFFFF", 0.8f));
        canvas.Restore();
    }
}
