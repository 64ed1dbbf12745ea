namespace Skarn.Sim;

/// <summary>
/// Bullets: their creation, areas and hits, and the kinds that act at once. Those that fly stand in <c>BulletManager.Flying.cs</c>.
/// </summary>
public sealed partial class BulletManager : ISimLogic
{
    /// <summary>
    /// The new bullet, or the Null id.
    /// It heads where the source does, plus the offset. A speed replaces the configured one.
    /// </summary>
    public ObjectID CreateBullet(string config, ObjectID source, Point3 bornPos, int offsetAngle, int chargeTime, ObjectID? target = null, Point3? targetPoint = null, int? speed = null) =>
        throw new NotImplementedException();
}
