using System.Numerics;

namespace Skarn.Stage;

/// <summary>Where heroes cannot stand: the blocks of a scene, and outside its fence.</summary>
sealed class Walls(IEnumerable<Node> scene)
{
    const float Block = 50, Fence = 1880, Body = 38;

    readonly Vector3[] _blocks = [.. scene.SelectMany(static top => top.Children).Where(static node => node.Name.EndsWith("wall", StringComparison.Ordinal)).Select(static node => node.Position)];

    /// <summary>The nearest free place.</summary>
    public Vector3 Push(Vector3 place)
    {
        foreach (var block in _blocks)
        {
            Vector3 corner = new(Block, 0, Block), near = Vector3.Clamp(place, block - corner, block + corner) with { Y = place.Y };
            if (Vector3.Distance(place, near) >= Body) continue;
            // After a long frame it may stand inside: outwards then.
            var way = place == near ? place - block : place - near;
            if (way != Vector3.Zero) place = near + Vector3.Normalize(way) * Body;
        }
        return Vector3.Clamp(place, new(-Fence, 0, -Fence), new(Fence, 0, Fence));
    }
}
