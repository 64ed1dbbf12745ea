/*
 * Turns the joints and parts of a recipe into one list of vertices and triangles. The constructor
 * works out where the joints rest and gathers their solids; all must be there before Build, since
 * shading a point looks at solids of other joints too. Build then adds part by part: the surface
 * is placed in its joint's space, painted by height, shaded by Light and wound the right way
 * round. Vertices stay in joint space and name their joint, while heights and shade are taken in
 * the rest pose.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>Builds the one mesh of a recipe, with smooth normals for the outline and the shade that its parts throw on each other.</summary>
sealed class RecipeMesh
{
    readonly record struct Body(Solid Solid, Matrix4x4 ToSolid, int Group);

    readonly Recipe _recipe;
    readonly float _detail;
    readonly Matrix4x4[] _rest;
    readonly List<Body> _bodies = [];
    readonly List<Mesh.Vertex> _vertices = [];
    readonly List<ushort> _indices = [];

    public RecipeMesh(Recipe recipe, float detail)
    {
        _recipe = recipe;
        _detail = detail;
        _rest = new Matrix4x4[recipe.Joints.Count];
        for (var i = 0; i < _rest.Length; i++)
        {
            var joint = recipe.Joints[i];
            _rest[i] = Matrix4x4.CreateFromQuaternion(Angles.ToRotation(joint.Turn)) * Matrix4x4.CreateTranslation(joint.At);
            // Multiplies by the parent's finished matrix, so parents must stand before their
            // children.
            if (joint.Parent >= 0) _rest[i] *= _rest[joint.Parent];
            foreach (var solid in joint.Parts.OfType<Solid>())
            {
                // Leads from the rest pose back into the solid's own space, where its Distance
                // measures.
                Matrix4x4.Invert(PlaceOf(solid) * _rest[i], out var toSolid);
                _bodies.Add(new(solid, toSolid, joint.Body));
            }
        }
    }

    static Matrix4x4 PlaceOf(Part part) => part.Mirrored ? part.Place * Matrix4x4.CreateScale(-1, 1, 1) : part.Place;

    public Mesh Build(string name)
    {
        for (var i = 0; i < _rest.Length; i++)
            foreach (var part in _recipe.Joints[i].Parts) Add(part, i);
        return new() { Name = name, Vertices = [.. _vertices], Indices = [.. _indices] };
    }

    void Add(Part part, int joint)
    {
        var surface = new Surface(_detail);
        part.Build(surface);
        var first = _vertices.Count;
        if (first + surface.Points.Count > ushort.MaxValue) throw new InvalidOperationException("a model holds at most 65535 vertices");

        var place = PlaceOf(part);
        Matrix4x4.Invert(place, out var inverse);
        // Under an uneven stretch, only the inverse transpose keeps normals square to the surface.
        var forNormals = Matrix4x4.Transpose(inverse);
        var points = surface.Points.Select(point => (
            Position: Vector3.Transform(point.Position, place),
            Normal: Vector3.Normalize(Vector3.TransformNormal(point.Normal, forNormals)))).ToArray();
        var heights = points.Select(point => Vector3.Transform(point.Position, _rest[joint]).Y).ToArray();
        float low = heights.Min(), high = heights.Max();
        var smooth = SmoothNormals(points);
        for (var i = 0; i < points.Length; i++)
        {
            var (position, normal) = points[i];
            // With heights from 10 to 30, a point at 15 lies a quarter of the way from Low to
            // High. A part that is flat takes High, which avoids dividing by almost nothing.
            var paint = Color.Lerp(part.Paint.Low, part.Paint.High, high - low < 0.01f ? 1 : (heights[i] - low) / (high - low));
            var light = part is Solid
                ? Light(part, _recipe.Joints[joint].Body, Vector3.Transform(position, _rest[joint]), Vector3.TransformNormal(normal, _rest[joint]))
                : 1;
            _vertices.Add(new()
            {
                Position = position,
                Normal = normal,
                SmoothNormal = smooth[i],
                Color = paint.Packed,
                Surface = new Color(light, part.Paint.Gloss, part.Paint.Glow, part.Outlined ? 1 : 0).Packed,
                Joint = joint,
            });
        }
        for (var i = 0; i < surface.Indices.Count; i += 3)
        {
            int a = surface.Indices[i], b = surface.Indices[i + 1], c = surface.Indices[i + 2];
            // Parts may list corners in either order and mirroring turns them round, so the vertex
            // normals decide which way a triangle faces.
            var face = Vector3.Cross(points[b].Position - points[a].Position, points[c].Position - points[a].Position);
            // The world is left-handed: by the cross-product rule outward triangles wind clockwise.
            if (Vector3.Dot(face, points[a].Normal + points[b].Normal + points[c].Normal) > 0) (b, c) = (c, b);
            _indices.AddRange([(ushort)(first + a), (ushort)(first + b), (ushort)(first + c)]);
        }
    }

    /// <summary>Where corners meet, all get the mean of their normals, so that a line drawn around them has no gaps.</summary>
    static Vector3[] SmoothNormals((Vector3 Position, Vector3 Normal)[] points)
    {
        Dictionary<(int, int, int), Vector3> sums = [];
        // Rounds to steps of 0.02, so that corners which differ only by a rounding error can share
        // a key.
        static (int, int, int) Place(Vector3 point) => ((int)MathF.Round(point.X * 50), (int)MathF.Round(point.Y * 50), (int)MathF.Round(point.Z * 50));
        foreach (var (position, normal) in points) sums[Place(position)] = sums.GetValueOrDefault(Place(position)) + normal;
        // Opposite normals can cancel out; the point then keeps its own.
        return [.. points.Select(point => sums[Place(point.Position)] is var sum && sum.LengthSquared() > 1e-4f ? Vector3.Normalize(sum) : point.Normal)];
    }

    /// <summary>How much sky a point sees, from what stands in its way at three distances: the ground and the body's other parts.</summary>
    float Light(Part self, int group, Vector3 point, Vector3 normal)
    {
        var shade = 0f;
        // The weights sum to 1. A point 10 above the ground that faces sideways, with nothing else
        // near, loses nothing at reach 5, 2/12 of 0.36 at 12 and 14/24 of 0.28 at 24, which leaves
        // about 0.78.
        foreach (var (reach, weight) in (ReadOnlySpan<(float, float)>)[(5, 0.36f), (12, 0.36f), (24, 0.28f)])
        {
            var probe = point + normal * reach;
            var free = _recipe.HasFloor ? probe.Y : reach;
            // Solids are told apart by reference: records compare by value, so two alike balls in
            // different joints would otherwise pass for one.
            foreach (var body in _bodies)
                if (body.Group == group && !ReferenceEquals(body.Solid, self)) free = MathF.Min(free, body.Solid.Distance(Vector3.Transform(probe, body.ToSolid)));
            shade += Math.Clamp((reach - free) / reach, 0, 1) * weight;
        }
        return 1 - MathF.Min(1, shade);
    }
}
