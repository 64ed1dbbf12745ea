namespace Skarn.Platform;

/// <summary>A texture, such as a camera's picture, or a part of it that may repeat.</summary>
public class RawImage : Graphic
{
    public Texture? texture;
    /// <summary>From 0 to 1 over the texture, y up; beyond that it repeats as the texture says.</summary>
    public Area uvRect = new(0, 0, 1, 1);

    protected internal override void Build(UiMesh mesh)
    {
        mesh.Texture = texture ?? UiMesh.White;
        mesh.Quad(rect.area, uvRect with { Y = 1 - uvRect.Top }, mesh.Pack(color));
    }
}
