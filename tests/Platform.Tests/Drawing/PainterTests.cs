/*
 * Paints half-transparent rectangles and counts pixels: a hole would lower the count, and a pixel
 * painted by both triangles would have another alpha than 0.5.
 */
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

public sealed class PainterTests
{
    [Theory]
    // Their diagonals pass through the middle of pixels, but for rounding.
    [InlineData(62, 74)]
    [InlineData(76, 92)]
    public void Triangles_of_an_image_leave_no_hole_and_meet_nowhere_twice(int width, int height)
    {
        var list = new DrawList2D();
        // Each step adds fractions of 0.1 and 0.7, so the diagonals cross the pixels differently
        // in each rectangle.
        for (var x = 0; x < 10; x++) list.Quad(Texture.White, new Area(x * 110 + x * 0.1f, x * 0.7f, width, height), new(0, 0, 1, 1), new Color(1, 1, 1, 0.5f).Packed);
        var painter = new Painter(1200, 140);
        painter.Draw(list, new(1, 1));

        Assert.Equal([0, 0.5f], Enumerable.Range(0, 1200 * 140).Select(i => MathF.Round(painter[i % 1200, i / 1200].A, 2)).Distinct().Order());
        Assert.Equal(10 * width * height, Enumerable.Range(0, 1200 * 140).Count(i => painter[i % 1200, i / 1200].A > 0));
    }
}
