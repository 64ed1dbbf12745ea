namespace Skarn.Sim;

/// <summary>Rushes and flights: the straight motions of skills and bullets.</summary>
sealed partial class SimEngine
{
    public override bool RushTarget(ObjectID objId, Point3 from, Point3 to, int speed, int aspeed, bool isHitBack = false) => throw new NotImplementedException();

    public override bool FlyTarget(ObjectID objId, Point3 from, Point3 to, int speed) => throw new NotImplementedException();

    public override bool StopRush(ObjectID objId) => throw new NotImplementedException();
}
