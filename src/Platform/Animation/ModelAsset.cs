using System.Numerics;

namespace Skarn.Platform;

/// <summary>A figure or thing built from a recipe: joints that move, and one mesh whose vertices each follow one joint.</summary>
public sealed class ModelAsset : Asset
{
    /// <summary>A joint's parent stands before it; the first ones have the parent -1. Turn in degrees about x, y, z.</summary>
    public readonly record struct Joint(string Name, int Parent, Vector3 Position, Vector3 Turn);

    public required float Scale { get; init; }
    public required Joint[] Joints { get; init; }
    public required AnimationClip[] Clips { get; init; }
    public required Mesh Mesh { get; init; }
    /// <summary>The same with finer curves, for views in which it fills much of the picture.</summary>
    public Mesh? CloseMesh { get; init; }
    /// <summary>The same with fewer corners, for when it is a few pixels high or the device is slow.</summary>
    public Mesh? FarMesh { get; init; }

    /// <summary>All of it at rest, as one piece that follows a single matrix.</summary>
    public Mesh StillMesh => field ??= Stiffen();

    Mesh Stiffen()
    {
        var rest = new Matrix4x4[Joints.Length];
        for (var i = 0; i < rest.Length; i++)
        {
            var joint = Joints[i];
            rest[i] = Matrix4x4.CreateFromQuaternion(Angles.ToRotation(joint.Turn)) * Matrix4x4.CreateTranslation(joint.Position)
                * (joint.Parent < 0 ? Matrix4x4.CreateScale(Scale) : rest[joint.Parent]);
        }
        var vertices = Mesh.Vertices.ToArray();
        foreach (ref var vertex in vertices.AsSpan())
        {
            var matrix = rest[(int)vertex.Joint];
            vertex.Position = Vector3.Transform(vertex.Position, matrix);
            vertex.Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, matrix));
            vertex.SmoothNormal = Vector3.Normalize(Vector3.TransformNormal(vertex.SmoothNormal, matrix));
            vertex.Joint = 0;
        }
        return new() { Name = Name, Vertices = vertices, Indices = Mesh.Indices };
    }

    // Without lambdas: animators ask in every frame.
    public AnimationClip? Clip(string name)
    {
        foreach (var clip in Clips)
            if (clip.Name == name) return clip;
        return null;
    }

    /// <summary>-1 when there is no such joint.</summary>
    public int JointIndex(string name)
    {
        for (var i = 0; i < Joints.Length; i++)
            if (Joints[i].Name == name) return i;
        return -1;
    }
}
