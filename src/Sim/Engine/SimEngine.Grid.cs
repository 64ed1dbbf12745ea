namespace Skarn.Sim;

/// <summary>The grid of cells that says which objects are near.</summary>
sealed partial class SimEngine
{
    public override bool GetGrid(int x, int z, out Point grid) => throw new NotImplementedException();

    public override int GetGridIndex(Point grid) => throw new NotImplementedException();

    public override bool SetGridTag(Point grid, object content) => throw new NotImplementedException();

    public override object? GetGridTag(Point grid) => throw new NotImplementedException();

    public override List<ObjectID>? GetGridPlayers(Point grid) => throw new NotImplementedException();

    /// <summary>Makes the empty grid of the scene at the start of a run.</summary>
    void InitSceneGrid() => throw new NotImplementedException();

    bool AddObjectToSceneGrid(ISimVisible visObj) => throw new NotImplementedException();

    /// <summary>Called after every change of a position.</summary>
    bool MoveObjectInSceneGrid(ISimVisible visObj) => throw new NotImplementedException();

    bool RemoveObjectFromSceneGrid(ISimVisible visObj) => throw new NotImplementedException();
}
