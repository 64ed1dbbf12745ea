using System.Numerics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

partial class ScenePainter
{
    /// <summary>Side of the picture in which the shadows of still things are gathered.</summary>
    const int StillSize = 2048;

    /// <summary>In pixels: no blur takes anything from further away.</summary>
    const int BlurReach = 5;

    static readonly Area Whole = new(0, 0, 1, 1);

    readonly List<ModelRenderer> _casters = [];
    /// <summary>The parts of the picture that hold shadows, each side from 0 to 1.</summary>
    readonly List<Area> _shaded = [];
    readonly List<Vertex3D> _parts = [];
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
        // Most of the picture has none, and a software renderer pays for each pixel.
        _shaded.Clear();
        foreach (var model in _casters) _shaded.Add(FindShadow(model));
        Soften(_shadow, 1.25f);
    }

    /// <summary>Where a figure's shadow can lie in the camera's picture.</summary>
    Area FindShadow(ModelRenderer model)
    {
        if (_camera.HalfHeight <= 0) return Whole;
        var (center, radius) = model.Bounds;
        var fall = _view.ShadowSun;
        var middle = new Vector4(center - fall * (center.Y / fall.Y), 1);
        // Slanting light makes it longer.
        var high = radius * fall.Length() / MathF.Abs(fall.Y) / _camera.HalfHeight;
        var wide = high / _camera.Aspect;
        return new(0.5f + (Vector4.Dot(_rows[0], middle) - wide) / 2, 0.5f - (Vector4.Dot(_rows[1], middle) + high) / 2, wide, high);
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
        _shaded.Clear();
        _shaded.Add(Whole);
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
        // The second pass looks above and below each part for what the first has left there.
        Blur(picture, other, new(reach / picture.Width, 0, 0, 0), 2 * BlurReach);
        Blur(other, picture, new(0, reach / picture.Height, 0, 0), BlurReach);
        _view.Textures.Return(other);
    }

    /// <summary>Only the shaded parts and so many pixels round them.</summary>
    void Blur(Texture from, Texture to, Vector4 step, int margin)
    {
        _parts.Clear();
        float x = margin / (float)to.Width, y = margin / (float)to.Height;
        foreach (var part in _shaded)
        {
            float left = part.X - x, right = part.Right + x, top = part.Y - y, bottom = part.Top + y;
            _parts.AddRange([new(new(left, bottom, 0), default, 0), new(new(left, top, 0), default, 0), new(new(right, top, 0), default, 0), new(new(right, bottom, 0), default, 0)]);
        }
        graphics.Begin(to, null, clearDepth: false);
        graphics.Use(PictureShaders.Blur, DrawState.None);
        graphics.Set(Inputs.Picture, from);
        graphics.Set(Inputs.Step, step);
        graphics.DrawQuads(CollectionsMarshal.AsSpan(_parts));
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
