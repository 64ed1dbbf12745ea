namespace Skarn.Sim;

/// <summary>The walk from cell to cell along a line of some width.</summary>
sealed partial class SimSceneInfo
{
    static readonly (int i, int j) L = (-1, 0), T = (0, -1), R = (1, 0), B = (0, 1), TL = (-1, -1), TR = (1, -1), BL = (-1, 1), BR = (1, 1);

    /// <summary>The neighbours across a set of sides, whose bits are 1 low x, 2 low z, 4 high x, 8 high z. Traces depend on their order.</summary>
    static readonly (int i, int j)[][] Neighbours =
    [
        [],
        [L],
        [T],
        [L, T, TL],
        [R],
        [L, R],
        [R, T, TR],
        [L, R, T, TL, TR],
        [B],
        [L, B, BL],
        [T, B],
        [L, T, B, TL, BL],
        [R, B, BR],
        [L, R, B, BL, BR],
        [R, T, B, TR, BR],
        [],
    ];

    readonly ThreadData<LineTraversePointList> threadLineTraversePointList = new();

    /// <summary>
    /// Lists the cells of a line, the start cell first; none when the line starts outside. It goes on beyond the border.
    /// The list belongs to the thread and holds until its next walk.
    /// </summary>
    int GetLineTraverse(int srcX, int srcZ, int dstX, int dstZ, int radius, out LineTraversePointList points)
    {
        points = threadLineTraversePointList.get();
        points.Reset();
        int i = (srcX - left) / unit_size, j = (srcZ - top) / unit_size;
        if (i < 0 || j < 0 || i >= mSceneConfig.Rows || j >= mSceneConfig.Cols) return 0;

        points.Add(CellCenter(i, j), true);
        while (points.count < LineTraversePointList.Capacity - 3)
        {
            line_hit_back(i, j, srcX, srcZ, dstX, dstZ, radius + 4, out var leaves, out var touches);
            var beside = Neighbours[touches];
            var ahead = Neighbours[leaves];
            if (points.count + beside.Length + ahead.Length > LineTraversePointList.Capacity) break;

            foreach (var side in beside) points.Add(CellCenter(i + side.i, j + side.j), false);
            foreach (var next in ahead) points.Add(CellCenter(i + next.i, j + next.j), true);
            if (ahead.Length == 0) break;
            i += ahead[^1].i;
            j += ahead[^1].j;
        }
        return points.count;
    }

    Point CellCenter(int i, int j) => new(left + unit_size_half + i * unit_size, top + unit_size_half + j * unit_size);

    /// <summary>Through which sides a line leaves a cell, and which other sides its width touches.</summary>
    void line_hit_back(int i, int j, int srcX, int srcZ, int dstX, int dstZ, int width, out int leaves, out int touches)
    {
        int x = left + i * unit_size, z = top + j * unit_size;
        var alongX = new Axis(srcX, dstX, x, x + unit_size, 1, 4);
        var alongZ = new Axis(srcZ, dstZ, z, z + unit_size, 2, 8);
        leaves = touches = 0;
        TestSides(alongX, alongZ, width, ref leaves, ref touches);
        TestSides(alongZ, alongX, width, ref leaves, ref touches);
        touches &= ~leaves;
    }

    /// <summary>Line and cell as seen along x or z.</summary>
    readonly record struct Axis(int src, int dst, int low, int high, int lowSide, int highSide)
    {
        public int way => dst - src;

        /// <summary>Whether the line passes a border that it meets on its way, or comes as near as the width.</summary>
        public bool Passes(int border, int width) => way < 0
            ? src >= border - width && dst <= border + width
            : src <= border + width && dst >= border - width;
    }

    /// <summary>Tests the two sides that bound the cell along one axis.</summary>
    static void TestSides(in Axis along, in Axis across, int width, ref int leaves, ref int touches)
    {
        if (along.way == 0)
        {
            if (Math.Abs(along.low - along.src) <= width) touches |= along.lowSide;
            if (Math.Abs(along.src - along.high) <= width) touches |= along.highSide;
            return;
        }

        var (border, side) = along.way < 0 ? (along.low, along.lowSide) : (along.high, along.highSide);
        if (!along.Passes(border, width)) return;

        var crossing = (int)((Fix64)across.src + (Fix64)across.way * ((Fix64)(border - along.src) / (Fix64)along.way));
        if (along.Passes(border, 0) && crossing >= across.low && crossing <= across.high) leaves |= side;

        if (crossing >= across.low - width && crossing <= across.high + width) touches |= side;
        var flat = Math.Abs(across.way) < Math.Abs(along.way);
        if (Math.Abs(crossing - across.low) <= width && (across.way < 0 || flat)) touches |= across.lowSide;
        if (Math.Abs(crossing - across.high) <= width && (across.way >= 0 || flat)) touches |= across.highSide;
    }
}
