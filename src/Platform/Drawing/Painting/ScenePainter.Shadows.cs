using System.Numerics;

namespace Skarn.Platform;

partial class ScenePainter
{
    /// <summary>Side of the picture in which the shadows of still things are gathered.</summary>
    const int StillSize = 2048;

    readonly List<ModelRenderer> _casters = [];
    /// <summary>Where figures darken this camera's picture; none when nothing does.</summary>
    Texture? _shadow;

    void PrepareShadows(GroundRenderer ground)
    {
        if (ground.Picture is { } picture && ground.ShadedState != (_view.StillCount, picture, picture.Version)) ShadeGround(ground, picture);

        _casters.Clear();
        foreach (var model in _models)
            if (model is { CastsShadow: true, Still: false }) _casters.Add(model);
        if (_casters.Count == 0 || Screen.Quality < _view.Shadows.RealFrom) return;
        _casters.Sort(ByMesh);

        // No finer in a large window: soft edges need no pixels, and there they stay as soft.
        var height = Math.Min(_camera.Target?.Height ?? Screen.Height, (int)Screen.CanvasHeight) / 2;
        _shadow = _view.Textures.Take((int)(height * _camera.Aspect), height);
        DrawShadows(_shadow, _casters);
        Soften(_shadow, 1.25f);
    }

    void ReturnShadows()
    {
        if (_shadow is not null) _view.Textures.Return(_shadow);
        _shadow = null;
    }

    /// <summary>Paints the shadows of all that never moves onto a copy of the ground, once.</summary>
    void ShadeGround(GroundRenderer ground, Texture picture)
    {
        ground.ShadedState = (_view.StillCount, picture, picture.Version);
        ground.Shaded ??= new(picture.Width, picture.Height) { Name = "shaded ground", Mipmaps = true };

        _casters.Clear();
        foreach (var renderer in _view.Renderers)
            if (renderer is ModelRenderer { CastsShadow: true, Still: true } model) _casters.Add(model);
        _casters.Sort(ByMesh);

        // Seen from above: x to the right, z up.
        Span<Vector4> seen = stackalloc Vector4[4];
        _rows.CopyTo(seen);
        var middle = ground.Node.Position;
        _rows[0] = new(1 / ground.Extent, 0, 0, -middle.X / ground.Extent);
        _rows[1] = new(0, 0, 1 / ground.Extent, -middle.Z / ground.Extent);
        _rows[2] = Vector4.Zero;
        _rows[3] = Vector4.UnitW;
        var shadow = _view.Textures.Take(StillSize, StillSize);
        DrawShadows(shadow, _casters);
        seen.CopyTo(_rows);
        Soften(shadow, 0.9f);
        Soften(shadow, 1.1f);

        graphics.Begin(ground.Shaded, null, clearDepth: false);
        graphics.Use(PictureShaders.Shade, DrawState.None);
        graphics.Set(Inputs.Picture, picture);
        graphics.Set(Inputs.Shadow, shadow);
        graphics.DrawPicture();
        graphics.End();
        _view.Textures.Return(shadow);
    }

    void DrawShadows(Texture target, List<ModelRenderer> casters)
    {
        graphics.Begin(target, Color.Clear, clearDepth: false);
        BeginMeshes(MeshShaders.Shadow, DrawState.None);
        foreach (var model in casters)
            if (model.MeshFor(unitSize: 0) is { } mesh) AddMesh(mesh, Material.Figure, model.Rows);
        EndMeshes();
        graphics.End();
    }

    void Soften(Texture picture, float reach)
    {
        var other = _view.Textures.Take(picture.Width, picture.Height);
        Blur(picture, other, new(reach / picture.Width, 0, 0, 0));
        Blur(other, picture, new(0, reach / picture.Height, 0, 0));
        _view.Textures.Return(other);
    }

    void Blur(Texture from, Texture to, Vector4 step)
    {
        graphics.Begin(to, null, clearDepth: false);
        graphics.Use(PictureShaders.Blur, DrawState.None);
        graphics.Set(Inputs.Picture, from);
        graphics.Set(Inputs.Step, step);
        graphics.DrawPicture();
        graphics.End();
    }

    /// <summary>The cheap shadow: a soft spot under each figure.</summary>
    void DrawSpots(GroundRenderer ground)
    {
        if (Screen.Quality >= _view.Shadows.RealFrom || _casters.Count == 0) return;
        _batch.Begin(graphics, _camera, _rows, DrawState.Blend);
        _batch.Use(Texture.Glow);
        foreach (var model in _casters)
        {
            var (center, radius) = model.Bounds;
            radius *= model.SpotScale;
            // On the ground, also of those that jump or hover.
            Vector3 middle = new(center.X, ground.Node.Position.Y, center.Z), wide = Vector3.UnitX * radius * 0.7f, deep = Vector3.UnitZ * radius * 0.55f;
            _batch.Quad(middle - wide - deep, middle - wide + deep, middle + wide + deep, middle + wide - deep, new(0, 0, 1, 1), _view.Shadows.Spot);
        }
        _batch.Flush();
    }
}
