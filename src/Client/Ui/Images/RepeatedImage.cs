namespace Skarn.Client;

/// <summary>An image whose sprite is drawn several times. It ignores touches.</summary>
public abstract class RepeatedImage : Image
{
    public enum Direction { Horizontal, Vertical }

    public Direction m_dir;

    protected override void OnCreated() => (kind, preserveAspect, touchable) = (Kind.Plain, true, false);

    protected override void Build(UiMesh mesh)
    {
        base.Build(mesh);
        // One quad: lower left, upper left, upper right, lower right.
        var (low, high) = (mesh.Vertices[0], mesh.Vertices[2]);
        mesh.Clear();
        Repeat(mesh, new(low.Position.X, low.Position.Y, high.Position.X - low.Position.X, high.Position.Y - low.Position.Y),
            new(low.Uv.X, high.Uv.Y, high.Uv.X - low.Uv.X, low.Uv.Y - high.Uv.Y), low.Color);
    }

    /// <summary>Draws the copies of a picture that alone would fill the target.</summary>
    protected abstract void Repeat(UiMesh mesh, Area target, Area uv, uint color);
}
