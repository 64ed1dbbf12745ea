/*
 * Holds the tools for making a scene's ground: filling the place lists, shaping the height grid
 * and asking whether a step between cells is possible. Heights lie in one array, reached through
 * IndexOf. CreateHeights sizes it from m_row and m_col, so it must run before SetHeight can take
 * effect and again when either changes. SetBeginPos makes the corner used by
 * GetGridPositionFromWorld agree with GetWorldPositionFromGrid.
 */
using System.Numerics;

namespace Skarn.Client;

public sealed partial class SceneLogicData
{
    public PathItem[] patrolPositions => [.. patrolPosList];
    public StartPosItem[] ddzRunPositions => [.. ddzRunPositionList];
    public StartPosItem[] bornPositions => [.. bornPositionList];

    /// <summary>
    /// Whole-number division: 10 rows give 4, so with cells of 100 the grid reaches from -400 to
    /// 600.
    /// </summary>
    public int halfRow => (m_row - 1) / 2;
    public int halfCol => (m_col - 1) / 2;
    public bool hasHeightData => m_heights.Length == m_row * m_col;

    public void Clear()
    {
        patrolPosList.Clear();
        ddzRunPositionList.Clear();
        bornPositionList.Clear();
        m_heights = [];
    }

    public void AddPatrolPath(int pathID, List<Point3> posList) => patrolPosList.Add(new(pathID, posList));
    public void AddDDZRunPos(StartPosItem item) => ddzRunPositionList.Add(item);
    public void AddBornPos(StartPosItem item) => bornPositionList.Add(item);

    public IEnumerable<(int x, int z)> GetAllGrids()
    {
        for (var x = 0; x < m_row; x++)
            for (var z = 0; z < m_col; z++) yield return (x, z);
    }

    /// <summary>
    /// Rounds down, not towards zero: 50 units before the corner is cell -1, not 0. The result may
    /// lie outside the grid.
    /// </summary>
    public (int x, int z) GetGridPositionFromWorld(Vector3 world) =>
        ((int)MathF.Floor((world.X - m_beginX) / m_cellSize), (int)MathF.Floor((world.Z - m_beginZ) / m_cellSize));

    /// <summary>The middle of a cell, in a grid around the origin.</summary>
    public Vector3 GetWorldPositionFromGrid((int x, int z) grid) =>
        new(m_cellSize * 0.5f + m_cellSize * (grid.x - halfRow), GetHeight(grid), m_cellSize * 0.5f + m_cellSize * (grid.z - halfCol));

    /// <summary>Beyond the heights everything is as deep as can be.</summary>
    public int GetHeight((int x, int z) grid) => IndexOf(grid) is var index && (uint)index < (uint)m_heights.Length ? m_heights[index] : m_minHeight;

    public void SetHeight((int x, int z) grid, int height)
    {
        // As unsigned, a negative index becomes huge, so one comparison guards both ends; writes
        // outside are dropped.
        var index = IndexOf(grid);
        if ((uint)index < (uint)m_heights.Length) m_heights[index] = height;
    }

    int IndexOf((int x, int z) grid) => grid.x * m_col + grid.z;

    public void CreateHeights()
    {
        m_heights = new int[m_row * m_col];
        Array.Fill(m_heights, m_defaultHeight);
    }

    /// <summary>Puts the grid around the origin.</summary>
    public void SetBeginPos() => (m_beginX, m_beginZ) = (-halfRow * m_cellSize, -halfCol * m_cellSize);

    public bool CanMoveTo((int x, int z) from, (int x, int z) to)
    {
        // The limits are exclusive: with a step height of 100, a difference of 99 passes and 100
        // does not. A start outside the heights reads as m_minHeight and so fails.
        var height = GetHeight(from);
        return height > m_minHeight && height < m_maxHeight && Math.Abs(GetHeight(to) - height) < m_maxStepHeight;
    }

    /// <summary>Whether a cell can be entered along both axes.</summary>
    public bool CheckCanMove((int x, int z) grid)
    {
        var (x, z) = grid;
        return (CanMoveTo((x - 1, z), grid) || CanMoveTo((x + 1, z), grid)) && (CanMoveTo((x, z + 1), grid) || CanMoveTo((x, z - 1), grid));
    }
}
