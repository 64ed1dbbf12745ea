/*
 * Turns the simulation's bullet events into BulletMessage calls for the view. Handlers with a
 * VarList read their values by position, and each event has its own layout, so an index must not
 * be carried over from one handler to another. Objects are looked up by simulation id, and an
 * event whose object is not found is dropped. Flying bullets and boomerangs are created with their
 * visualID, by which later hit, miss and return messages name them.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

// What becomes of bullets. Each belongs to the skin of its shooter.
public sealed partial class SimClientManager
{
    /// <summary>Bullets of this range effect are seen at their place.</summary>
    const int ShownRange = 1;

    static Quaternion Heading(float angle) => Angles.ToRotation(new(0, angle, 0));

    /// <summary>
    /// Role and skin are read from the shooter, name, angle and speed from the bullet. Types other
    /// than Fly and Range show nothing here, nor does a Range bullet with another effect type than
    /// ShownRange.
    /// </summary>
    static void ShowBullet(ClientObject bullet, ClientObject source)
    {
        var roleKey = RoleKeyIndexDatabase.GetRoleKey((int)source.QueryAttr(Attr.heroIndex));
        var skinIndex = (int)source.QueryAttr(Attr.skinIndex);
        var name = (string)bullet.QueryAttr(Attr.visualId);
        var position = GetBornPosition(bullet);
        if (TypeOf(bullet) == BulletType.Fly)
            BulletMessage.CreateFly(source.visualID, bullet.visualID, roleKey, skinIndex, name, position, Heading(bullet.angle), (int)bullet.QueryAttr(Attr.speed));
        else if (TypeOf(bullet) == BulletType.Range && (int)bullet.QueryAttr(Attr.rangeEffectType) == ShownRange)
            BulletMessage.CreatePos(source.visualID, roleKey, skinIndex, name, position with { Y = UtilFunc.GetAvaliableY(position) }); // What it reaches is on the ground.
    }

    static void OnBulletHit(VarList args)
    {
        // The second object only has to exist; the message names the bullet alone.
        if (FindBySimId(args, 0) is { } bullet && FindBySimId(args, 1) != null) BulletMessage.HitFly(bullet.visualID);
    }

    /// <summary>A hit without a bullet that flies.</summary>
    static void OnBulletHit2(VarList args) => BulletMessage.Hit(RoleKeyIndexDatabase.GetRoleKey(args.GetInt32(3)), args.GetInt32(4), args.GetString(0), UtilFunc.ToVector3(args.GetPoint3(1)), Heading(args.GetInt32(2)));

    /// <summary>The end of its way. It may have hit somebody before.</summary>
    static void OnBulletMiss(VarList args)
    {
        if (FindBySimId(args, 0) is not { } bullet) return;
        // True means that the bullet ends like one that hits.
        if (args.GetBoolean(1)) BulletMessage.HitFly(bullet.visualID);
        else BulletMessage.MissFly(bullet.visualID);
    }

    static void OnBulletRay(VarList args)
    {
        // There is no bullet object to look up, only the source, whose id comes last at index 6.
        if (FindBySimId(args, 6) is { } source)
            BulletMessage.CreateRay(source.visualID, RoleKeyIndexDatabase.GetRoleKey(args.GetInt32(4)), args.GetInt32(5), args.GetString(0), UtilFunc.ToVector3(args.GetPoint3(1)), Heading(args.GetInt32(3)), UtilFunc.ToVector3(args.GetPoint3(2)));
    }

    static void OnBulletBoomerang(VarList args)
    {
        if (FindBySimId(args, 0) is not { } bullet || FindBySimId(args, 1) is not { } source) return;
        BulletMessage.CreateBoomerangFly(source.visualID, bullet.visualID, RoleKeyIndexDatabase.GetRoleKey(args.GetInt32(6)), args.GetInt32(7), args.GetString(4),
            UtilFunc.ToVector3(args.GetPoint3(2)), Heading(args.GetInt32(5)), UtilFunc.ToVector3(args.GetPoint3(3)), args.GetInt32(8));
    }

    static void OnBulletBoomerangBack(VarList args)
    {
        if (FindBySimId(args, 0) is { } bullet) BulletMessage.BackFlyBoomerang(bullet.visualID);
    }

    /// <summary>A hit that is certain, and is seen to come.</summary>
    static void OnBulletAutoHit(VarList args)
    {
        if (FindBySimId(args, 0) is not { } source || FindBySimId(args, 1) is not { } target) return;
        var position = UtilFunc.ToVector3(source.position);
        // The angle is that of shooter minus target: from (0,0,0) to a target at (0,0,5) the
        // vector is (0,0,-5), pointing back at the shooter. The last two numbers arrive as whole
        // thousandths, so 1500 becomes 1.5.
        BulletMessage.CreateTrace(source.visualID, RoleKeyIndexDatabase.GetRoleKey((int)source.QueryAttr(Attr.heroIndex)), (int)source.QueryAttr(Attr.skinIndex), args.GetString(2),
            position, Heading(TransformManager.GetAngle(position - UtilFunc.ToVector3(target.position))), target.visualID, args.GetInt32(3) * 0.001f, args.GetInt32(4) * 0.001f);
    }
}
