using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// The few things that drawing needs of a graphics device. Row 0 of every picture is its top, in textures that were drawn into as well.
/// </summary>
public interface IGraphics
{
    /// <summary>
    /// Opens a picture for drawing: a texture without pixels of its own, or the window. What is not cleared stays.
    /// The smooth part, in pixels, has several samples for each; they are joined when the picture is closed. Then nothing else can be drawn into.
    /// </summary>
    void Begin(Texture? target, Color? clearColor, bool clearDepth, Area? smooth = null);
    void End();

    /// <summary>Values set before belong to the shader that was in use then.</summary>
    void Use(Shader shader, DrawState state);
    void Set(ShaderInput input, ReadOnlySpan<Vector4> values);
    void Set(ShaderInput input, Texture texture);

    /// <summary>The shader learns the number of each copy and finds its place in the values.</summary>
    void Draw(Mesh mesh, int copies = 1);
    /// <summary>Four corners for each quad, in turn.</summary>
    void DrawQuads(ReadOnlySpan<Vertex3D> corners);
    /// <summary>One quad over the whole picture.</summary>
    void DrawPicture();
    /// <summary>The matrix leads from the list's units to clip space.</summary>
    void Draw(DrawList2D list, in Matrix4x4 toClip);

    /// <summary>The pixels of a texture that was drawn into: premultiplied RGBA rows from the top. Slow.</summary>
    void Read(Texture picture, Span<byte> pixels);
}

public static class GraphicsExtensions
{
    public static void Set(this IGraphics graphics, ShaderInput input, Vector4 value) => graphics.Set(input, [value]);
    public static void Set(this IGraphics graphics, ShaderInput input, Vector3 value) => graphics.Set(input, [new Vector4(value, 0)]);
    public static void Set(this IGraphics graphics, ShaderInput input, float value) => graphics.Set(input, [new Vector4(value, 0, 0, 0)]);
    public static void Set(this IGraphics graphics, ShaderInput input, Color value) => graphics.Set(input, [value.Vector]);
}
