namespace Skarn.Sim;

/// <summary>Free places: whether one is free, and the nearest free one.</summary>
sealed partial class SimEngine
{
    public override bool IsEmptyLocation(ObjectID objId, int x, int z) => throw new NotImplementedException();

    public override bool SearchLocationBig(ObjectID objId, Point3 pos, out Point3 location) => throw new NotImplementedException();

    public override bool SearchLocation(ObjectID objId, Point3 pos, out Point3 location) => throw new NotImplementedException();

    /// <summary>A free place at or near the position; without one, the position pulled into the scene.</summary>
    bool SearchLocation(ISimVisible simObj, Point3 pos, out Point3 loc) => throw new NotImplementedException();

    /// <summary>The same for places to which the object can walk.</summary>
    bool SearchCanMoveLocation(ISimVisible simObj, Point3 pos, out Point3 loc) => throw new NotImplementedException();

    public override void GetRandomMoveTarget(int sx, int sy, int sz, int minRange, int maxRange, out int x, out int y, out int z) =>
        throw new NotImplementedException();

    public override void GetRandomLocation(int sx, int sy, int sz, int minRange, int maxRange, out int x, out int y, out int z) =>
        throw new NotImplementedException();

    public override bool TraceMove(int srcRadius, int sx, int sy, int sz, int tx, int ty, int tz) => throw new NotImplementedException();

    public override bool TraceFly(int sx, int sy, int sz, int tx, int ty, int tz) => throw new NotImplementedException();
}
