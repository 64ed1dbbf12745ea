namespace Skarn.Sim;

/// <summary>Where a moving object has to stop: at other objects and at obstacle circles.</summary>
sealed partial class SimEngine
{
    public override void RegCollideCheck(Func<ObjectID, ObjectID, bool> func) => throw new NotImplementedException();

    public override bool CheckCollide(ObjectID objId, Point3 target, out Point3 arrive, out ObjectID collide) => throw new NotImplementedException();

    /// <summary>One step of a way: whether it is free; if not, where it ends and which object is in it. Only walkers pass through players.</summary>
    bool CheckCollide(ISimVisible simObj, Point3 target, bool isMove, out Point3 arrive, out ISimVisible? collide) => throw new NotImplementedException();

    public override bool AddObstacleCircle(string circleKey, ObjectID center, Fix64 radius) => throw new NotImplementedException();

    public override bool AddObstacleCircle(string circleKey, Point3 center, Fix64 radius) => throw new NotImplementedException();

    public override bool RemoveObstacleCircle(string circleKey) => throw new NotImplementedException();

    public override bool TraceDynamicObstacle(int sx, int sz, int tx, int tz, bool needGetArrivePos, out Point3 arrivePos) => throw new NotImplementedException();
}
