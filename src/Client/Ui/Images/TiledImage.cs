namespace Skarn.Client;

/// <summary>Divides its rectangle into as many tiles as its value says; the last may be a part of one.</summary>
public sealed class TiledImage : RepeatedImage
{
    /// <summary>The part of a tile begins under the edge of its neighbour, so that no gap shows.</summary>
    const float Overlap = 1;

    public float Value { get; set; } = 1;

    protected override void Repeat(UiMesh mesh, Area target, Area uv, uint color)
    {
        if (Value <= 0) return;
        var across = m_dir == Direction.Horizontal;
        var step = (across ? rect.area.Width : rect.area.Height) / Value;
        var whole = (int)Value;
        for (var i = 0; i < whole; i++) Draw(step * i, 1);
        if (Value > whole) Draw(step * whole - Overlap, Value - whole);

        void Draw(float start, float part)
        {
            if (across) mesh.Quad(target with { X = rect.area.X + start, Width = step * part }, uv with { Width = uv.Width * part }, color);
            else mesh.Quad(target with { Y = rect.area.Y + start, Height = step * part }, uv with { Y = uv.Top - uv.Height * part, Height = uv.Height * part }, color);
        }
    }
}
