using System.Numerics;

namespace Skarn.Platform;

/// <summary>A figure or thing as authored: joints that carry parts, and the clips that move them.</summary>
public sealed class Recipe
{
    /// <summary>A parent stands before its children. Parts of one body shade each other; things that are held do not.</summary>
    internal readonly record struct Joint(string Name, int Parent, int Body, Vector3 At, Vector3 Turn, bool Mirrored, List<Part> Parts);

    /// <summary>A picture to be made of it for the UI: from which side, round which point, how much of it, how large, as which movement begins.</summary>
    public sealed record Picture(string Name, Vector3 At, float HalfHeight, Vector3 Turn, float Size, string Pose);

    readonly float _scale, _detail;
    readonly AnimationClip[] _clips;

    internal Recipe(float scale, float detail, IReadOnlyList<Joint> joints, AnimationClip[] clips, IReadOnlyList<Picture> pictures)
    {
        Pictures = pictures;
        _scale = scale;
        _detail = detail;
        Joints = joints;
        _clips = clips;
    }

    internal IReadOnlyList<Joint> Joints { get; }
    public IReadOnlyList<Picture> Pictures { get; }
    /// <summary>It stands on the ground, which darkens what is near it.</summary>
    internal bool HasFloor { get; init; } = true;

    /// <summary>
    /// Reads a recipe. Others that it uses are asked for by name, with the line that asks, and answer with their place and text.
    /// Throws a <see cref="ContentError"/> with file and line.
    /// </summary>
    public static Recipe Read(string file, string text, Func<string, int, (string File, string Text)>? find = null) =>
        new RecipeReader(find).Read(file, text);

    /// <summary>Builds the meshes: for battles, where a figure is some 60 pixels high, for views from afar and for close ones.</summary>
    public ModelAsset Build(string name, float detail = 0.5f, float closeDetail = 1.6f) => new()
    {
        Name = name,
        Scale = _scale,
        Joints = [.. Joints.Select(joint => new ModelAsset.Joint(joint.Name, joint.Parent, joint.At, joint.Turn))],
        Clips = _clips,
        Mesh = new RecipeMesh(this, detail * _detail).Build(name),
        FarMesh = new RecipeMesh(this, detail * _detail * 0.65f).Build(name + " far"),
        CloseMesh = new RecipeMesh(this, closeDetail * _detail).Build(name + " close"),
    };
}
