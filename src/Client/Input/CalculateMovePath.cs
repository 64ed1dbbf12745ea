using System.Numerics;

namespace Skarn.Client;

/// <summary>Shows the way over the ground of the latest battle to whatever the view steers by itself.</summary>
public static class CalculateMovePath
{
    /// <summary>So near to the ways a target must be, or to them from a little above or below.</summary>
    const float Reach = 50, Lift = 100;

    /// <summary>Higher or lower than this lies another floor.</summary>
    const float MostRise = 200;

    /// <summary>From the start to the first corner of the way. None where no way leads.</summary>
    public static Vector3? GetNextPos(Vector3 start, Vector3 target) =>
        NetBattleManager.Instance.navMesh is { } mesh ? GetNextPos(mesh, start, target) : null;

    public static Vector3? GetNextPos(NavMeshInfo mesh, Vector3 start, Vector3 target)
    {
        if ((Sample(mesh, target) ?? Sample(mesh, target + Vector3.UnitY * Lift) ?? Sample(mesh, target - Vector3.UnitY * Lift)) is not { } end) return null;
        var finder = new PathFinding();
        finder.SetMeshInfo(mesh);
        var count = finder.FindPath(ToNav(start), ToNav(end), out var corners);
        if (count <= 1 || Math.Abs(ToVector(corners![count - 1]).Y - ToVector(corners[0]).Y) > MostRise) return null;
        return ToVector(corners[1]) - ToVector(corners[0]);
    }

    /// <summary>The nearest place on the mesh.</summary>
    static Vector3? Sample(NavMeshInfo mesh, Vector3 place)
    {
        Vector3? nearest = null;
        var least = Reach;
        foreach (var node in mesh.nodes)
        {
            if (mesh.inPoly(ToNav(place), node.poly)) Take(place with { Y = ToVector(node.gravity).Y });
            for (var corner = 0; corner < node.poly.Length; corner++)
                Take(OnEdge(ToVector(mesh.vertexes[node.poly[corner]]), ToVector(mesh.vertexes[node.poly[(corner + 1) % node.poly.Length]])));
        }
        return nearest;

        Vector3 OnEdge(Vector3 from, Vector3 to)
        {
            var edge = to - from;
            return from + edge * Math.Clamp(Vector3.Dot(place - from, edge) / edge.LengthSquared(), 0, 1);
        }

        void Take(Vector3 candidate)
        {
            var distance = Vector3.Distance(place, candidate);
            if (distance > least) return;
            (nearest, least) = (candidate, distance);
        }
    }

    static NavVec3 ToNav(Vector3 place) => new((Fix64)place.X, (Fix64)place.Y, (Fix64)place.Z);

    static Vector3 ToVector(NavVec3 place) => new((float)(decimal)place.x, (float)(decimal)place.y, (float)(decimal)place.z);
}
