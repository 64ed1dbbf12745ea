using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Foresees where the local player can go, from what the screen shows. All answers: true when it is free.</summary>
public static class CollideManager
{
    /// <summary>The local player keeps this far from walls.</summary>
    internal const int Margin = 2;

    /// <summary>Where a model stands, for the simulation.</summary>
    public static Point3 ToPoint(Vector3 position)
    {
        var (x, y, z) = ((int)position.X, (int)position.Y, (int)position.Z);
        return new(x, y, z);
    }

    public static bool CheckCollideTerrain(Point3 from, Point3 to, int radius) =>
        IsGround(from, to, radius, out _) && IsUnbarred(from, to, radius);

    /// <summary>Whether the terrain leaves room. Who was put nearer to a wall than he goes by himself may go on from there, but no nearer.</summary>
    internal static bool IsGround(Point3 from, Point3 to, int radius, out int height)
    {
        height = 0;
        if (NetBattleManager.Instance.simSceneInfo is not { } ground) return false;
        if (ground.IsLocationValid(to.x, to.z, radius, out height)) return true;
        if (ground.IsLocationValid(from.x, from.z, radius, out _) || !ground.IsLocationValid(to.x, to.z, 0, out _)) return false;
        return height - ground.GetHeight(from.x, from.z) <= ground.stepHeight && FindRoom(ground, to, radius) >= Math.Min(FindRoom(ground, from, radius), radius - Margin);
    }

    /// <summary>How wide a body can stand there, up to so wide a one.</summary>
    static int FindRoom(ISimSceneInfo ground, Point3 place, int most)
    {
        var least = 0;
        while (least < most)
        {
            var middle = (least + most + 1) / 2;
            if (ground.IsLocationValid(place.x, place.z, middle, out _)) least = middle;
            else most = middle - 1;
        }
        return least;
    }

    /// <summary>Whether no solid thing, such as a lump of ice, is in the way. Who stands in one already may leave.</summary>
    internal static bool IsUnbarred(Point3 from, Point3 to, int radius)
    {
        if (SimClient.Instance?.clientObjFactory is not { } objects) return true;
        foreach (var kind in (ReadOnlySpan<string>)[LogicType.obstacleItem, LogicType.heartBeatItem])
        {
            foreach (var id in objects.GetClientObjectIDsByLogicType(kind) ?? [])
            {
                if (objects.GetClientObject(id)?.collide is not { } thing) continue;
                var distance = Point3.Distance2D(thing.position, to);
                if (distance < thing.radius + radius && distance < Point3.Distance2D(thing.position, from)) return false;
            }
        }
        return true;
    }

    public static bool CheckAllCollideObject(ISimCollide collide) => CheckCollideObject(collide, checkPlayer: true);

    /// <summary>Only enemies are in the way; players among them only when asked for.</summary>
    public static bool CheckCollideObject(ISimCollide collide, bool checkPlayer) => CheckCollideObject(collide, checkPlayer, null);

    /// <summary>The same on a way from one place to another: who lies behind where it began is not in it.</summary>
    internal static bool CheckCollideObject(ISimCollide collide, bool checkPlayer, (Vector3 From, Vector3 Dest)? way)
    {
        if (SimClient.Instance?.mainPlayer is not { } player) return false;
        if (!CanCollide(player)) return true;
        if (checkPlayer && PlayerVisualManager.current is { } players)
        {
            foreach (var (other, position) in players.QueryPlayerCheckCollideDatas())
                if (CanCollide(other) && IsHitBy(other, position)) return false;
        }
        if (NpcVisualManager.current is { } npcs)
        {
            foreach (var (other, position) in npcs.QueryNpcCheckCollideDatas())
                if ((bool)other.QueryAttr(Attr.alive) && (bool)other.QueryAttr(Attr.canCollideByPlayer) && IsHitBy(other, position)) return false;
        }
        return true;

        bool IsHitBy(ClientObject other, Vector3 position)
        {
            if (!SimRelationManager.IsEnemy(player, other) || (way is var (from, dest) && Vector3.Dot(position - from, dest - from) <= 0)) return false;
            var shape = other.collide.Clone();
            shape.position = ToPoint(position);
            var hit = shape.CollideCheck(collide);
            SimCollideFactory.release(shape);
            return hit;
        }
    }

    static bool CanCollide(ClientObject player) => (bool)player.QueryAttr(Attr.alive) && (int)player.QueryAttr(Attr.cantCollide) <= 0;

    /// <summary>Whether the local player meets no NPC when it stands there.</summary>
    internal static bool IsFree(ISimCollide playerShape, Point3 position)
    {
        var shape = playerShape.Clone();
        shape.position = position;
        var free = CheckCollideObject(shape, checkPlayer: false);
        SimCollideFactory.release(shape);
        return free;
    }
}
