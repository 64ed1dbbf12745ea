/*
 * Checks on a one-block map that world points and cells convert both ways, and that tiles can be
 * read and removed.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class TileMapTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void Cells_are_found_from_the_world_and_keep_what_was_put_into_them()
    {
        var red = new Sprite { Texture = new(1, 1), Source = default, Size = default };
        var map = new Node { LocalPosition = new(-700, 0, 50) }.Add(new TileMap { CellSize = 150, Blocks = [new() { X = -1, Width = 2, Height = 3, Sprite = red }] });

        // Local x is -701 + 700 = -1, so division by 150 must round down to column -1, not towards
        // 0. The way back gives the middle of the cell: -700 - 75 = -775.
        Assert.Equal((-1, 2), map.WorldToCell(new(-701, 0, 450)));
        Assert.Equal(new Vector3(-775, 0, 425), map.CellToWorld((-1, 2)));
        Assert.Same(red, map.GetTile((-1, 2)));
        Assert.Null(map.GetTile((1, 0)));
        map.SetTile((-1, 2), null);
        map.SetTile((0, 2), null);
        // Row 2 is empty now, so the bounds shrink to columns -1 to 0 and rows 0 to 1, both ends
        // included.
        Assert.Equal((-1, 0, 0, 1), map.CellBounds);
    }
}
