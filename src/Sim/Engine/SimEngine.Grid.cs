/*
 * Divides the scene into square cells and keeps in each the objects and players that stand there.
 * InitSceneGrid has to run first; until then there are no cells and each index is -1. An object's
 * grid field says which cell holds it, with MinusOne for none, and must agree with the cell lists:
 * EnterCell, LeaveCell and ChangeGrid keep both in step. FindObjects goes through the cells around
 * a point, nearest first, and fills a list that the caller returns.
 */
namespace Skarn.Sim;

/// <summary>The grid of cells that says which objects are near.</summary>
sealed partial class SimEngine
{
    /// <summary>What is in a cell, in the order of entry. Lists are made when first needed.</summary>
    struct grid_data_t
    {
        public List<ISimVisible>? objects;
        /// <summary>
        /// The ids of those in objects that are players, kept apart so that GetGridPlayers needs no
        /// search.
        /// </summary>
        public List<ObjectID>? players;
        public object? tag;
    }

    /// <summary>Cells around a cell by distance. Queries find objects in this order, so equally far cells stay as they stand.</summary>
    static readonly (int col, int row)[] mNearGirds =
    [
        (0, 0),
        (1, 0), (0, 1), (0, -1), (-1, 0),
        (1, 1), (1, -1), (-1, 1), (-1, -1),
        (2, 0), (0, 2), (-2, 0), (0, -2),
        (-1, 2), (-1, -2), (1, -2), (1, 2), (2, 1), (-2, -1), (2, -1), (-2, 1),
        (-2, 2), (2, -2), (2, 2), (-2, -2),
        (3, 0), (0, 3), (-3, 0), (0, -3),
        (-1, -3), (-3, -1), (-3, 1), (1, -3), (1, 3), (3, 1), (3, -1), (-1, 3),
        (-2, 3), (3, 2), (2, -3), (2, 3), (-2, -3), (-3, 2), (-3, -2), (3, -2),
        (0, -4), (4, 0), (0, 4), (-4, 0),
        (-1, -4), (1, 4), (1, -4), (-1, 4), (-4, -1), (4, -1), (-4, 1), (4, 1),
        (3, 3), (-3, -3), (3, -3), (-3, 3),
        (-2, 4), (2, -4), (4, 2), (-4, 2), (2, 4), (4, -2), (-2, -4), (-4, -2),
        (4, -3), (5, 0), (-3, 4), (0, 5), (4, 3), (-5, 0), (-4, -3), (0, -5), (3, 4), (-3, -4), (3, -4), (-4, 3),
        (5, 1), (1, -5), (5, -1), (1, 5), (-1, -5), (-5, -1), (-5, 1), (-1, 5),
        (-5, -2), (2, 5), (5, -2), (-2, -5), (5, 2), (-2, 5), (-5, 2), (2, -5),
        (-4, 4), (4, 4), (4, -4), (-4, -4),
        (-3, 5), (5, -3), (3, 5), (-5, 3), (-5, -3), (-3, -5), (5, 3), (3, -5),
        (-6, 0), (0, 6), (0, -6), (6, 0),
        (-1, -6), (6, -1), (-6, 1), (6, 1), (-6, -1), (1, 6), (-1, 6), (1, -6),
        (6, -2), (6, 2), (2, 6), (-2, 6), (-6, 2), (-6, -2), (-2, -6), (2, -6),
        (-5, 4), (5, -4), (4, 5), (-4, 5), (-4, -5), (5, 4), (4, -5), (-5, -4),
        (-6, 3), (6, -3), (-3, 6), (-6, -3), (3, -6), (3, 6), (-3, -6), (6, 3),
        (-5, 5), (-5, -5), (5, 5), (5, -5),
        (-4, -6), (4, 6), (6, -4), (-6, 4), (6, 4), (4, -6), (-4, 6), (-6, -4),
        (5, -6), (5, 6), (-5, 6), (-6, 5), (6, 5), (-6, -5), (6, -5), (-5, -6),
        (-6, -6), (-6, 6), (6, -6), (6, 6),
    ];

    /// <summary>
    /// A stack and not a single list, because a handler may start a new query while the result of
    /// another is still in use.
    /// </summary>
    readonly Stack<List<ISimVisible>> mSpareLists = new();
    Rect mGridRange;
    int mGridSize;
    int mGridRows;
    int mGridCols;
    grid_data_t[] mGridDatas = [];

    /// <summary>Makes the empty grid of the scene at the start of a run.</summary>
    void InitSceneGrid()
    {
        mGridRange = mSceneInfo.sceneRange;
        mGridSize = mSceneInfo.sceneGridSize;
        // Rounds up, so that a part of a cell at the edge gets a row too: a height of 1050 with
        // cells of 100 gives 11 rows, a height of 1000 gives 10.
        mGridRows = (mGridRange.Height + mGridSize - 1) / mGridSize;
        mGridCols = (mGridRange.Width + mGridSize - 1) / mGridSize;
        mGridDatas = new grid_data_t[mGridCols * mGridRows];
    }

    // The scene's far edges belong to it, but may lie beyond the last cell: the index says so.
    public override bool GetGrid(int x, int z, out Point grid)
    {
        var inside = IsInRect(mGridRange, x, z);
        grid = inside ? new((x - mGridRange.Left) / mGridSize, (z - mGridRange.Top) / mGridSize) : Point.MinusOne;
        return inside;
    }

    public override int GetGridIndex(Point grid) => GetGridIndex(grid.x, grid.y);

    /// <summary>
    /// Cells lie row by row: with 10 columns, column 3 of row 2 is cell 23. The column needs its
    /// own check, since column 10 of row 2 would otherwise name the first cell of row 3.
    /// </summary>
    int GetGridIndex(int col, int row) => col < 0 || col >= mGridCols || row < 0 || row >= mGridRows ? -1 : col + row * mGridCols;

    public override bool SetGridTag(Point grid, object content)
    {
        var index = GetGridIndex(grid);
        if (index != -1) mGridDatas[index].tag = content;
        return index != -1;
    }

    /// <summary>
    /// Outside the grid the answer is false, not null; null means a cell without a tag.
    /// </summary>
    public override object? GetGridTag(Point grid) => GetGridIndex(grid) is var index and not -1 ? mGridDatas[index].tag : false;

    /// <summary>
    /// This is the cell's own list, which changes as players come and go, so do not move players
    /// while looping over it. It is null outside the grid or if no player ever entered the cell.
    /// </summary>
    public override List<ObjectID>? GetGridPlayers(Point grid) => GetGridIndex(grid) is var index and not -1 ? mGridDatas[index].players : null;

    bool AddObjectToSceneGrid(ISimVisible visObj)
    {
        // An object that already has a cell is refused, so it cannot stand in two lists.
        if (visObj.leaving || visObj.grid != Point.MinusOne || !FindCell(visObj, out var grid, out var index)) return false;
        EnterCell(visObj, grid, index);
        return true;
    }

    /// <summary>Called after every change of a position. An object that leaves the scene stays in its last cell.</summary>
    bool MoveObjectInSceneGrid(ISimVisible visObj)
    {
        var oldIndex = GetGridIndex(visObj.grid);
        // An object without a cell enters the grid here, once its position lies inside.
        if (oldIndex == -1) return AddObjectToSceneGrid(visObj);
        if (!FindCell(visObj, out var grid, out var index)) return false;
        if (index == oldIndex) return true;
        // LeaveCell raises no event, so handlers learn of a single change, from the old cell to
        // the new.
        LeaveCell(visObj, oldIndex);
        EnterCell(visObj, grid, index);
        return true;
    }

    bool RemoveObjectFromSceneGrid(ISimVisible visObj)
    {
        var index = GetGridIndex(visObj.grid);
        if (index == -1) return false;
        LeaveCell(visObj, index);
        ChangeGrid(visObj, Point.MinusOne);
        return true;
    }

    bool FindCell(ISimVisible visObj, out Point grid, out int index)
    {
        var position = visObj.collide.position;
        index = GetGrid(position.x, position.z, out grid) ? GetGridIndex(grid) : -1;
        return index != -1;
    }

    void EnterCell(ISimVisible visObj, Point grid, int index)
    {
        // The cell is a struct: without ref, lists made here would go into a copy and be lost.
        ref var cell = ref mGridDatas[index];
        (cell.objects ??= []).Add(visObj);
        if (visObj.isPlayer) (cell.players ??= []).Add(visObj.objId);
        // Comes last, so that handlers find the object already in its new cell.
        ChangeGrid(visObj, grid);
    }

    void LeaveCell(ISimVisible visObj, int index)
    {
        // Removal keeps the order of the others, which is the order in which queries return them.
        mGridDatas[index].objects?.Remove(visObj);
        if (visObj.isPlayer) mGridDatas[index].players?.Remove(visObj.objId);
    }

    void ChangeGrid(ISimVisible visObj, Point grid)
    {
        var oldGrid = visObj.grid;
        visObj.grid = grid;
        TriggerGridChanged(visObj, oldGrid, grid);
    }

    /// <summary>
    /// The objects of some kinds (0: of all) that a circle touches, nearer cells first. Very large objects in far cells are missed.
    /// Give the list back with <see cref="Release"/>.
    /// </summary>
    List<ISimVisible> FindObjects(int x, int z, int radius, int typeValue, ISimVisible? self = null)
    {
        var found = mSpareLists.TryPop(out var spare) ? spare : [];
        // A centre outside the scene finds nothing, but the list still has to be given back.
        if (!GetGrid(x, z, out var center)) return found;

        int centerCol = center.x, centerRow = center.y;
        // Lets the search go out to about twice the radius, since cells are measured from corner
        // to corner and bodies reach beyond their own cell. With cells of 100 and a radius of 60
        // the limit is 14500: the four side cells (10000) are searched, the diagonal ones (20000)
        // are not.
        var limit = mGridSize + 4 * radius * radius;
        foreach (var (col, row) in mNearGirds)
        {
            // Stopping at the first cell too far is right only because the table is sorted by
            // distance.
            if ((col * col + row * row) * mGridSize * mGridSize > limit) break;
            var index = GetGridIndex(centerCol + col, centerRow + row);
            if (index == -1 || mGridDatas[index].objects is not { } objects) continue;
            foreach (var visObj in objects)
            {
                // The kinds are bits, so one shared bit is enough.
                if (visObj == self || (typeValue != 0 && ((int)visObj.objType & typeValue) == 0)) continue;
                var collide = visObj.collide;
                int dx = x - collide.position.x, dz = z - collide.position.z;
                var reach = collide.radius + radius;
                // Compares squares, which needs no root, and leaves out the height. Bodies that
                // just touch count: radii of 30 and 20 with offsets 30 and 40 give 2500 on both
                // sides.
                if (reach * reach >= dx * dx + dz * dz) found.Add(visObj);
            }
        }
        return found;
    }

    /// <summary>
    /// The caller must not use the list afterwards, as the next query takes it. It is emptied
    /// first, because FindObjects only adds.
    /// </summary>
    void Release(List<ISimVisible> found)
    {
        found.Clear();
        mSpareLists.Push(found);
    }
}
