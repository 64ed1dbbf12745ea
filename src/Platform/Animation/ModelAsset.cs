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
    public Mesh StillMesh => field ??= Stiffen(null);

    /// <summary>The same as a movement begins.</summary>
    public Mesh Stiffen(AnimationClip? movement)
    {
        var poses = new JointPose[Joints.Length];
        Array.Fill(poses, JointPose.Rest);
        foreach (var track in movement?.Tracks ?? [])
            if (JointIndex(track.Joint) is >= 0 and var index) poses[index].Set(track.Channel, track.Keys[0].Value);

        var places = new Matrix4x4[Joints.Length];
        for (var i = 0; i < places.Length; i++)
        {
            var (joint, pose) = (Joints[i], poses[i]);
            places[i] = Matrix4x4.CreateScale(pose.Size) * Matrix4x4.CreateFromQuaternion(Angles.ToRotation(joint.Turn) * Angles.ToRotation(pose.Turn))
                * Matrix4x4.CreateTranslation(joint.Position + pose.Shift) * (joint.Parent < 0 ? Matrix4x4.CreateScale(Scale) : places[joint.Parent]);
        }
        var vertices = Mesh.Vertices.ToArray();
        foreach (ref var vertex in vertices.AsSpan())
        {
            var matrix = places[(int)vertex.Joint];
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
