using System.Numerics;

namespace Skarn.Platform.Tests;

/// <summary>Writes down what it is told to draw: one line for each draw, indented below the picture that it goes into.</summary>
sealed class RecordingGraphics : IGraphics
{
    readonly List<string> _log = [];
    string _shader = "";

    /// <summary>The pictures that were drawn into, as long as somebody else keeps them.</summary>
    public List<WeakReference> Targets { get; } = [];

    public void Begin(Texture? target, Color? clearColor, bool clearDepth, Area? smooth = null)
    {
        if (target is not null) Targets.Add(new(target));
        _log.Add($"{target?.Name ?? "window"}{(clearColor is null ? "" : " cleared")}{(smooth is null ? "" : " smooth")}:");
    }

    public void End() { }

    public void Use(Shader shader, DrawState state) => _shader = (state & DrawState.DepthOnly) != 0 ? $"depth of {shader}" : shader.Name;

    /// <summary>What each input was told last.</summary>
    public Dictionary<string, Vector4> Values { get; } = [];

    public void Set(ShaderInput input, ReadOnlySpan<Vector4> values) => Values[input.Name] = values[0];
    public void Set(ShaderInput input, Texture texture) { }

    public void Draw(Mesh mesh, int copies = 1) => _log.Add($"  {_shader} {mesh.Name}{(copies > 1 ? $" x{copies}" : "")}");
    public void DrawQuads(ReadOnlySpan<Vertex3D> corners) => _log.Add($"  {_shader} x{corners.Length / 4}");
    public void DrawPicture() => _log.Add($"  {_shader}");
    public void Draw(DrawList2D list, in Matrix4x4 toClip) => _log.Add($"  canvas of {list.Runs.Count}");
    public void Read(Texture picture, Span<byte> pixels) => pixels.Clear();

    public string[] Take()
    {
        string[] log = [.. _log];
        _log.Clear();
        return log;
    }
}
