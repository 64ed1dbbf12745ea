namespace Skarn.Client;

/// <summary>An image over which a gleam wanders, as bright and in the colour that its material says.</summary>
public sealed class ScrollImage : Image
{
    /// <summary>Seconds from one gleam to the next.</summary>
    const double Pause = 3;
    // In widths of the image: its way in a second, half of its own width, and how much it leans.
    const float Speed = 1.2f, Width = 0.3f, Lean = 0.35f;
    const int Strips = 12;

    public Material? material;

    public ScrollImage() => kind = Kind.Plain;

    protected override void Build(UiMesh mesh)
    {
        if (sprite == null) return;
        base.Build(mesh);
        if (material?.Tint is not { } tint || mesh.Vertices.Count != 4) return;
        var (low, high) = (mesh.Vertices[0], mesh.Vertices[2]);
        var middle = (float)(Time.Now % Pause) * Speed - Width;
        // Light is added in the picture's own shape: its parts that are see-through stay so.
        for (var i = 0; i < Strips; i++)
        {
            float left = (float)i / Strips, right = (i + 1f) / Strips;
            mesh.Quad(Corner(left, 0), Corner(left, 1), Corner(right, 1), Corner(right, 0));
        }

        Vertex2D Corner(float x, float y)
        {
            var light = Math.Max(0, 1 - Math.Abs(x + Lean * y - middle) / Width);
            return new(new(float.Lerp(low.Position.X, high.Position.X, x), float.Lerp(low.Position.Y, high.Position.Y, y)),
                new(float.Lerp(low.Uv.X, high.Uv.X, x), float.Lerp(low.Uv.Y, high.Uv.Y, y)), mesh.Pack(tint.WithAlpha(tint.A * light), additive: true));
        }
    }
}
