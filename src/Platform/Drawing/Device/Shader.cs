using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// A program for the graphics device: GLSL without the version line, which belongs to the back end. Vertex code hands its
/// clip position to <c>place</c>, fragment code writes premultiplied colours to <c>color</c>.
/// </summary>
public sealed class Shader(string name, string vertex, string fragment, params (string Input, Vector4 Value)[] defaults)
{
    public string Name => name;
    public string Vertex => vertex;
    public string Fragment => fragment;
    /// <summary>What materials can set, and what holds when they do not.</summary>
    public (ShaderInput Input, Vector4 Value)[] Defaults { get; } = [.. defaults.Select(entry => (new ShaderInput(entry.Input), entry.Value))];
    public object? Handle { get; set; }

    public override string ToString() => name;

    /// <summary>For the figures of a pass of one's own, which may use <c>vNormal</c>, <c>vAlbedo</c> and <c>vSurface</c>.</summary>
    public static Shader ForFigures(string name, string fragment, params (string Input, Vector4 Value)[] defaults) => new(name, MeshShaders.Vertex(), fragment, defaults);

    /// <summary>For flat things: <c>uv</c> is the place in their own picture, <c>screen</c> the one in the camera's.</summary>
    public static Shader ForFlat(string name, string fragment, params (string Input, Vector4 Value)[] defaults) => new(name, FlatShaders.Vertex, fragment, defaults);

    /// <summary>For changing whole pictures: <c>picture</c> is what was there, <c>uv</c> the place in it.</summary>
    public static Shader ForPictures(string name, string fragment, params (string Input, Vector4 Value)[] defaults) => new(name, PictureShaders.Vertex, fragment, defaults);
}
