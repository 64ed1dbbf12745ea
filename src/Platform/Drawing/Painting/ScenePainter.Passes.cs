namespace Skarn.Platform;

// For the hooks of a camera: draws of their own while its picture is made.
partial class ScenePainter
{
    public IGraphics Graphics => graphics;

    /// <summary>Figures as the camera sees them, all with one material, into the open picture.</summary>
    public void DrawFigures(IReadOnlyList<Renderer> figures, Material material, DrawState state = DrawState.Solid)
    {
        BeginMeshes(MeshShaders.Toon, state);
        for (var i = 0; i < figures.Count; i++)
            if (figures[i] is ModelRenderer { Running: true } model && MeshOf(model) is { } mesh) AddMesh(mesh, material, model.Rows);
        EndMeshes();
    }

    /// <summary>Lays a material over the figures and what is round them, so many world units wide, in the open picture.</summary>
    public void CoverAround(IReadOnlyList<Renderer> figures, Material material, float margin)
    {
        _batch.Begin(graphics, _camera, _rows, DrawState.Blend);
        _batch.Use(Texture.White, material);
        for (var i = 0; i < figures.Count; i++)
        {
            var (center, radius) = figures[i].Bounds;
            _batch.Plane(center, _right * (radius + margin), _up * (radius + margin), Color.White);
        }
        _batch.Flush();
    }

    /// <summary>Draws a whole picture into another one or the window, changed by the material's shader.</summary>
    public void Copy(Texture from, Texture? to, Material? material = null)
    {
        var shader = material?.Shader ?? PictureShaders.Copy;
        graphics.Begin(to, null, clearDepth: false);
        graphics.Use(shader, DrawState.None);
        graphics.Set(Inputs.Picture, from);
        material?.Apply(graphics, shader);
        graphics.DrawPicture();
        graphics.End();
    }
}
