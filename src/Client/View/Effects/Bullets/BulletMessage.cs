/*
 * Turns what the battle tells by numbers and names into calls of the current BulletManager: visual
 * ids become nodes, and role, skin and name become one key. Nothing is kept here, and without a
 * manager the calls do nothing. Flying bullets and boomerangs carry an id under which the manager
 * remembers their key, so they must be created before anything else is told of that id.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>What the battle says of bullets. Shooters, bullets and targets go by their numbers in the view.</summary>
public static class BulletMessage
{
    /// <summary>
    /// Role "a", skin 2 and name "b" give the key "a_2_b". Without a node for the shooter the
    /// manager drops the bullet and does not remember its id.
    /// </summary>
    public static void CreateFly(int sourceVisualID, int id, string roleKey, int skinIndex, string name, Vector3 position, Quaternion rotation, float speed) =>
        BulletManager.current?.CreateFly(VisualManager.GetGameObject(sourceVisualID), BulletManager.GetBulletKey(roleKey, skinIndex, name), id, position, rotation, speed);

    public static void CreateBoomerangFly(int sourceVisualID, int id, string roleKey, int skinIndex, string name, Vector3 position, Quaternion rotation, Vector3 targetPosition, float speed) =>
        BulletManager.current?.CreateBoomerangFly(VisualManager.GetGameObject(sourceVisualID), BulletManager.GetBulletKey(roleKey, skinIndex, name), id, position, rotation, targetPosition, speed);

    /// <summary>
    /// Only a boomerang runtime answers this; for an id of another behaviour nothing happens.
    /// </summary>
    public static void BackFlyBoomerang(int id) => BulletManager.current?.BackFlyBoomerang(id);

    public static void CreateRay(int sourceVisualID, string roleKey, int skinIndex, string name, Vector3 position, Quaternion rotation, Vector3 targetPos) =>
        BulletManager.current?.CreateRay(VisualManager.GetGameObject(sourceVisualID), BulletManager.GetBulletKey(roleKey, skinIndex, name), position, rotation, targetPos);

    /// <summary>Seconds until it flies, and in flight.</summary>
    public static void CreateTrace(int sourceVisualID, string roleKey, int skinIndex, string name, Vector3 position, Quaternion rotation, int targetVisualID, float prepareTime, float hitTime) =>
        BulletManager.current?.CreateTrace(VisualManager.GetGameObject(sourceVisualID), BulletManager.GetBulletKey(roleKey, skinIndex, name), position, rotation, VisualManager.GetGameObject(targetVisualID), prepareTime, hitTime);

    /// <summary>
    /// No rotation is needed: the firing effect takes place and rotation from the shooter's node.
    /// </summary>
    public static void CreatePos(int sourceVisualID, string roleKey, int skinIndex, string name, Vector3 position) =>
        BulletManager.current?.CreatePos(VisualManager.GetGameObject(sourceVisualID), BulletManager.GetBulletKey(roleKey, skinIndex, name), position);

    /// <summary>Without a bullet that flies.</summary>
    public static void Hit(string roleKey, int skinIndex, string name, Vector3 position, Quaternion rotation) =>
        BulletManager.current?.Hit(BulletManager.GetBulletKey(roleKey, skinIndex, name), position, rotation);

    /// <summary>Shown where the bullet is, not where the simulation has it.</summary>
    public static void HitFly(int id) => BulletManager.current?.HitFly(id);

    /// <summary>
    /// Shows the miss but does not end the bullet; that takes Destroy.
    /// </summary>
    public static void MissFly(int id) => BulletManager.current?.MissFly(id);

    /// <summary>
    /// Forgets the id, so it must come after HitFly and MissFly, which look up the key by it.
    /// </summary>
    public static void Destroy(int id) => BulletManager.current?.DestroyFly(id);
}
