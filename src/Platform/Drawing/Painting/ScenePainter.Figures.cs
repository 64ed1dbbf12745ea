using System.Numerics;
using System.Runtime.CompilerServices;

namespace Skarn.Platform;

partial class ScenePainter
{
    readonly List<ModelRenderer> _solid = [], _hidden = [];

    // Equal meshes side by side go in one draw.
    static readonly Comparison<ModelRenderer> ByMesh = static (a, b) =>
    {
        int first = RuntimeHelpers.GetHashCode(a.Model), second = RuntimeHelpers.GetHashCode(b.Model);
        return first != second ? first.CompareTo(second) : RuntimeHelpers.GetHashCode(a.ShownMaterial).CompareTo(RuntimeHelpers.GetHashCode(b.ShownMaterial));
    };

    void DrawFigures()
    {
        _solid.Clear();
        _hidden.Clear();
        foreach (var model in _models) (model.ShownMaterial.Alpha < 1 ? _hidden : _solid).Add(model);
        _solid.Sort(ByMesh);

        BeginMeshes(MeshShaders.Toon, DrawState.Blend | DrawState.HideBack);
        AddPlaced(decals: true);
        EndMeshes();
        BeginMeshes(MeshShaders.Toon, DrawState.Solid);
        AddModels(_solid);
        AddPlaced(decals: false);
        EndMeshes();
        BeginMeshes(MeshShaders.Line, DrawState.DepthTest | DrawState.DepthWrite | DrawState.HideFront);
        AddModels(_solid);
        AddPlaced(decals: false);
        EndMeshes();
        foreach (var model in _hidden) DrawHidden(model);
    }

    /// <summary>First only its depth, so that no inner parts shine through.</summary>
    void DrawHidden(ModelRenderer model)
    {
        foreach (var (shader, state) in (ReadOnlySpan<(Shader, DrawState)>)
        [
            (MeshShaders.Toon, DrawState.Solid | DrawState.DepthOnly),
            (MeshShaders.Line, DrawState.DepthTest | DrawState.DepthWrite | DrawState.HideFront | DrawState.DepthOnly),
            (MeshShaders.Toon, DrawState.Solid | DrawState.Blend),
            (MeshShaders.Line, DrawState.DepthTest | DrawState.HideFront | DrawState.Blend),
        ])
        {
            BeginMeshes(shader, state);
            AddModel(model);
            EndMeshes();
        }
    }

    void AddModels(List<ModelRenderer> models)
    {
        foreach (var model in models) AddModel(model);
    }

    void AddModel(ModelRenderer model)
    {
        if (MeshOf(model) is { } mesh) AddMesh(mesh, model.ShownMaterial, model.Rows);
    }

    Mesh? MeshOf(ModelRenderer model)
    {
        var unitSize = model.Node.Scale.Y / PixelHeight(Distance(model.Node.Position));
        // Software renderers pay for each corner: fewer of them, before the eye misses any.
        if (Screen.Quality == DrawQuality.Low) unitSize /= 2;
        return model.MeshFor(unitSize);
    }

    /// <summary>World units for each pixel at a distance.</summary>
    float PixelHeight(float distance)
    {
        var half = _camera.HalfHeight > 0 ? _camera.HalfHeight : distance * MathF.Tan(_camera.FieldOfView * MathF.PI / 360);
        return 2 * half / (_camera.Target?.Height ?? Screen.Height);
    }

    void AddPlaced(bool decals)
    {
        Span<Vector4> rows = stackalloc Vector4[3];
        foreach (var (mesh, material, places, layer) in _view.Placed)
        {
            if (material.IsDecal != decals || !_camera.Layers.Contains(layer)) continue;
            var (center, radius) = mesh.Bounds;
            for (var i = 0; i < places.Count; i++)
            {
                var place = places[i];
                // Whole islands are strewn with them.
                if (!Sees(Vector3.Transform(center, place), radius * ModelRenderer.ScaleOf(place))) continue;
                ModelRenderer.Write(place, rows);
                AddMesh(mesh, material, rows);
            }
        }
    }
}
