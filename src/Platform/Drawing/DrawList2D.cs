namespace Skarn.Platform;

/// <summary>What one canvas wants to have drawn: triangles in order, cut into runs that share a texture, an effect and a clip area.</summary>
public sealed class DrawList2D
{
    public readonly record struct Run(Texture Texture, FlatEffect Effect, Area? Clip, int FirstIndex, int IndexCount);

    readonly List<Vertex2D> _vertices = [];
    readonly List<ushort> _indices = [];
    readonly List<Run> _runs = [];

    public List<Vertex2D> Vertices => _vertices;
    public List<ushort> Indices => _indices;
    public List<Run> Runs => _runs;

    /// <summary>In canvas units; none draws everywhere.</summary>
    public Area? Clip { get; set; }

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
        _runs.Clear();
        Clip = null;
    }

    /// <summary>Corners in turn: lower left, upper left, upper right, lower right.</summary>
    public void Quad(Texture texture, ReadOnlySpan<Vertex2D> corners, FlatEffect effect = FlatEffect.None)
    {
        var first = _vertices.Count;
        _vertices.AddRange(corners);
        Begin(texture, effect, 6);
        foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) _indices.Add((ushort)(first + corner));
    }

    public void Quad(Texture texture, Area target, Area uv, uint color, FlatEffect effect = FlatEffect.None) => Quad(texture,
    [
        new(new(target.X, target.Y), new(uv.X, uv.Top), color),
        new(new(target.X, target.Top), new(uv.X, uv.Y), color),
        new(new(target.Right, target.Top), new(uv.Right, uv.Y), color),
        new(new(target.Right, target.Y), new(uv.Right, uv.Top), color),
    ], effect);

    public void Triangles(Texture texture, ReadOnlySpan<Vertex2D> vertices, ReadOnlySpan<ushort> indices, FlatEffect effect = FlatEffect.None)
    {
        var first = _vertices.Count;
        _vertices.AddRange(vertices);
        Begin(texture, effect, indices.Length);
        foreach (var index in indices) _indices.Add((ushort)(first + index));
    }

    void Begin(Texture texture, FlatEffect effect, int count)
    {
        if (_runs.Count > 0 && _runs[^1] is var last && last.Texture == texture && last.Effect == effect && last.Clip == Clip)
            _runs[^1] = last with { IndexCount = last.IndexCount + count };
        else
            _runs.Add(new Run(texture, effect, Clip, _indices.Count, count));
    }
}
