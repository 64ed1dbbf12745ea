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

    public AnimationClip? Clip(string name) => Array.Find(Clips, clip => clip.Name == name);
    public int JointIndex(string name) => Array.FindIndex(Joints, joint => joint.Name == name);
}
