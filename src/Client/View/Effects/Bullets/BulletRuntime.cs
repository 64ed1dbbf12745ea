using System.Numerics;

namespace Skarn.Client;

/// <summary>Shows the flight of all bullets of one kind. Ids that it does not hold are ignored.</summary>
public abstract class BulletRuntime
{
    public virtual void OnUpdate() { }
    public virtual void Destroy(int id) { }

    /// <summary>Where the bullet is seen; false when it is not.</summary>
    public virtual bool GetPositionAndRotation(int id, out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = (Vector3.Zero, Quaternion.Identity);
        return false;
    }

    /// <summary>Ends all bullets and gives back what it has borrowed. Nobody uses it after this.</summary>
    public abstract void Dispose();
}

/// <summary>Bullets that fly straight on.</summary>
public abstract class StraightBulletRuntime : BulletRuntime
{
    public abstract void Fire(int id, Vector3 position, Quaternion rotation, float speed);
}
