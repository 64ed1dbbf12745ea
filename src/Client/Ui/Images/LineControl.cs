/*
 * Keeps a list of lines and, when the mesh is built, draws each as one quad or, if the sprite has
 * a border, as three: the middle and two ends. Build lets the base image draw its quad only to
 * learn the sprite's texture coordinates, then replaces it. The number from AddLine is a position
 * in the list, so it holds until Clear.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Straight lines drawn with its sprite, whose left and right borders become the ends of each. It ignores touches.</summary>
public sealed class LineControl : Image
{
    readonly List<LineData> m_lines = [];
    Vector2 m_uvMin, m_uvMax;

    protected override void OnCreated() => (kind, touchable) = (Kind.Plain, false);

    /// <summary>Returns the line's number.</summary>
    public int AddLine(Vector2 start, Vector2 end, float width, Color color)
    {
        m_lines.Add(new(start, end, width, color));
        return m_lines.Count - 1;
    }

    public void SetColor(int index, Color color)
    {
        if (index >= 0 && index < m_lines.Count) m_lines[index] = m_lines[index] with { color = color };
    }

    public void Clear() => m_lines.Clear();

    protected override void Build(UiMesh mesh)
    {
        // One quad: lower left, upper left, upper right, lower right.
        base.Build(mesh);
        (m_uvMin, m_uvMax) = (mesh.Vertices[0].Uv, mesh.Vertices[2].Uv);
        mesh.Clear();
        foreach (var line in m_lines) DrawLine(mesh, line);
    }

    public Vector2 GetVertexPos(Vector2 offset)
    {
        // With an area that begins at X = -50 and is 100 wide, a share of 0.25 gives -25.
        var area = rect.area;
        return new(area.X + area.Width * offset.X, area.Y + area.Height * offset.Y);
    }

    void DrawLine(UiMesh mesh, LineData line)
    {
        Vector2 from = GetVertexPos(line.start), to = GetVertexPos(line.end);
        var length = Vector2.Distance(from, to);
        // Without a length there is no direction, and the division below would give NaN.
        if (length == 0) return;
        var along = (to - from) / length;
        // A quarter turn to the left of the line's direction, half its width long: for a line to
        // the right, (0, width / 2).
        var aside = new Vector2(-along.Y, along.X) * line.width / 2;
        var color = mesh.Pack(line.color);

        if (sprite is not { } drawn || drawn.Border == default)
        {
            Part(from, m_uvMin.X, to, m_uvMax.X);
            return;
        }
        // Borders that grow with the height of what is drawn do so with the line's width.
        var scale = BorderScale(drawn, new(0, 0, length, line.width));
        float left = drawn.Border.X * scale, right = drawn.Border.Z * scale;
        float leftShare = Math.Clamp(drawn.Border.X / drawn.Size.X, 0, 1), rightShare = Math.Clamp(drawn.Border.Z / drawn.Size.X, 0, 1);
        // Ends that do not fit shrink to their share of the sprite. With borders of 20 and 30 in a
        // sprite 100 wide, unscaled, a line of 40 gets ends of 8 and 12.
        if (length < left + right) (left, right) = (length * leftShare, length * rightShare);
        Vector2 near = from + along * left, far = to - along * right;
        float nearUv = float.Lerp(m_uvMin.X, m_uvMax.X, leftShare), farUv = float.Lerp(m_uvMax.X, m_uvMin.X, rightShare);
        Part(near, nearUv, far, farUv);
        Part(from, m_uvMin.X, near, nearUv);
        Part(far, farUv, to, m_uvMax.X);

        void Part(Vector2 start, float startUv, Vector2 end, float endUv) => mesh.Quad(
            new(start - aside, new(startUv, m_uvMax.Y), color), new(start + aside, new(startUv, m_uvMin.Y), color),
            new(end + aside, new(endUv, m_uvMin.Y), color), new(end - aside, new(endUv, m_uvMax.Y), color));
    }
}
