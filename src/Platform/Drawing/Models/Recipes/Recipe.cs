using System.Numerics;

namespace Skarn.Platform;

/// <summary>A figure or thing as authored: joints that carry parts, and the clips that move them.</summary>
public sealed class Recipe
{
    /// <summary>A parent stands before its children. Parts of one body shade each other; things that are held do not.</summary>
    internal readonly record struct Joint(string Name, int Parent, int Body, Vector3 At, Vector3 Turn, bool Mirrored, List<Part> Parts);

    readonly float _scale;
    readonly AnimationClip[] _clips;

    internal Recipe(float scale, IReadOnlyList<Joint> joints, AnimationClip[] clips)
    {
        _scale = scale;
        Joints = joints;
        _clips = clips;
    }

    internal IReadOnlyList<Joint> Joints { get; }

    /// <summary>
    /// Reads a recipe. Others that it uses are asked for by name and answer with their place and text, or none.
    /// Throws a <see cref="ContentError"/> with file and line.
    /// </summary>
    public static Recipe Read(string file, string text, Func<string, (string File, string Text)?>? find = null) =>
        new RecipeReader(find).Read(file, text);

    /// <summary>
    /// Builds the meshes: the plain one for battles, where a figure is some 60 pixels high, and on request one for close views.
    /// </summary>
    public ModelAsset Build(string name, float detail = 0.5f, float closeDetail = 0) => new()
    {
        Name = name,
        Scale = _scale,
        Joints = [.. Joints.Select(joint => new ModelAsset.Joint(joint.Name, joint.Parent, joint.At, joint.Turn))],
        Clips = _clips,
        Mesh = new RecipeMesh(this, detail).Build(),
        CloseMesh = closeDetail > 0 ? new RecipeMesh(this, closeDetail).Build() : null,
    };
}
