/*
 * Places children in equal cells from the upper left, line by line, and tells how much room they
 * take. Each entry point calls Collect before it reads Items, and Columns decides how many fit
 * across.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>Children in cells of one size, line by line.</summary>
public sealed class Grid : LayoutGroup
{
    public Vector2 cellSize = new(100, 100);
    public Vector2 spacing;
    /// <summary>0: as many as the width holds.</summary>
    public int columns;
    /// <summary>Stands the last line in the middle when it is not full.</summary>
    public bool centerLast;

    public override float PreferredWidth
    {
        get
        {
            Collect();
            // Without fixed columns it asks for room for all in one line.
            var across = columns > 0 ? columns : Math.Max(1, Items.Count);
            return across * (cellSize.X + spacing.X) - spacing.X + padding.X + padding.Z;
        }
    }

    public override float PreferredHeight(float width)
    {
        Collect();
        // Rounds up: 7 items in 3 columns make (7 + 2) / 3 = 3 lines.
        var lines = (Items.Count + Columns(width) - 1) / Columns(width);
        return Math.Max(0, lines * (cellSize.Y + spacing.Y) - spacing.Y) + padding.Y + padding.W;
    }

    public override void Arrange(Rect rect)
    {
        var area = rect.area;
        Collect();
        // No more than there are items, so that a single short line is aligned by what it holds.
        var across = Math.Min(Columns(area.Width), Math.Max(1, Items.Count));
        var lines = (Items.Count + across - 1) / across;
        var step = cellSize + spacing;
        // The spacing is added back because step counts one too many on each axis.
        var rest = new Vector2(area.Width - padding.X - padding.Z, area.Height - padding.Y - padding.W) - step * new Vector2(across, lines) + spacing;
        var left = area.X + padding.X + rest.X * align.Across();
        var top = area.Top - padding.Y - rest.Y * align.Down();
        var lastStart = (lines - 1) * across;
        // 7 items in 3 columns leave 2 cells empty, so the last line moves right by one step.
        var lastLeft = centerLast ? left + (lines * across - Items.Count) * step.X / 2 : left;
        for (var i = 0; i < Items.Count; i++)
            Items[i].Occupy(new((i < lastStart ? left : lastLeft) + i % across * step.X, top - i / across * step.Y - cellSize.Y, cellSize.X, cellSize.Y));
    }

    /// <summary>
    /// The small addition keeps rounding from losing a column that fits exactly.
    /// </summary>
    int Columns(float width) =>
        columns > 0 ? columns : Math.Max(1, (int)((width - padding.X - padding.Z + spacing.X + 0.001f) / (cellSize.X + spacing.X)));
}
