namespace Skarn.Platform;

/// <summary>A program for the graphics device: GLSL without the version line, which belongs to the back end.</summary>
public sealed class Shader(string name, string vertex, string fragment)
{
    public string Name => name;
    public string Vertex => vertex;
    public string Fragment => fragment;
    public object? Handle { get; set; }

    public override string ToString() => name;
}
