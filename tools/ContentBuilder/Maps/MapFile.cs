using System.Numerics;

namespace Skarn.ContentBuilder;

/// <summary>
/// The text of a map: lines that say what signs mean, then the picture, a sign for each cell, its first line in the north.
/// Cells are counted from the south-west corner.
/// </summary>
sealed class MapFile
{
    public const char Floor = '.', Wall = '#', Fence = '=', Grass = ',', Sugar = '*', BlueFloor = '<', RedFloor = '>';

    /// <summary>Scene units.</summary>
    public const int CellSize = 100;

    readonly SourceFile _file;
    readonly string[] _rows;
    readonly int _lastRow;

    public MapFile(SourceFile file)
    {
        _file = file;
        string[] lines = [.. file.Text.Split('\n').Select(static line => line.TrimEnd())];
        var start = Array.IndexOf(lines, "map");
        if (start < 0) throw file.Error(0, "write 'map' and the picture below it");
        Lines = [.. RecipeLine.Read(file.Path, string.Join('\n', lines[..start]))];

        _lastRow = Array.FindLastIndex(lines, static line => line != "");
        _rows = [.. lines[(start + 1)..(_lastRow + 1)].Reverse()];
        if (Height == 0) throw file.Error(start + 1, "the picture is missing");
        Width = _rows[^1].Length;
        for (var z = Height - 1; z >= 0; z--)
            if (_rows[z].Length != Width) throw Error(z, $"this line has {_rows[z].Length} signs, the first one {Width}");
        // Grass, floors and sugar belong to squares of two by two cells.
        if (Width % 2 != 0 || Height % 2 != 0) throw Error(Height - 1, $"{Width} x {Height} cells do not fall into squares of two by two");
    }

    public RecipeLine[] Lines { get; }
    public int Width { get; }
    public int Height => _rows.Length;

    // Of the corner of cell (0, 0): the middle of the map is the origin.
    public int Left => -Width / 2 * CellSize;
    public int South => -Height / 2 * CellSize;

    public char this[int x, int z] => _rows[z][x];

    /// <summary>Whether one can walk there.</summary>
    public bool IsOpen(int x, int z) => (uint)x < (uint)Width && (uint)z < (uint)Height && this[x, z] is not (Wall or Fence);

    /// <summary>As one reads them.</summary>
    public IEnumerable<(int X, int Z)> Cells =>
        from row in Enumerable.Range(1, Height)
        from x in Enumerable.Range(0, Width)
        select (x, Height - row);

    public IEnumerable<(int X, int Z)> Find(char sign)
    {
        foreach (var cell in Cells)
            if (this[cell.X, cell.Z] == sign) yield return cell;
    }

    /// <summary>The middle of some cells, of which this is the south-west one.</summary>
    public Vector3 MiddleOf((int X, int Z) cell, int cells = 1) => new(Left + (cell.X + cells * 0.5f) * CellSize, 0, South + (cell.Z + cells * 0.5f) * CellSize);

    public ContentError Error(int z, string message) => _file.Error(_lastRow + 1 - z, message);
}
