using System.Numerics;

namespace Skarn.Platform;

partial class ScenePainter
{
    /// <summary>Something flat, or a canvas that stands in the scene, with its place in the order.</summary>
    readonly record struct FlatEntry(int Layer, int Order, float Distance, int Index, FlatRenderer? Renderer, ICanvas? Canvas) : IComparable<FlatEntry>
    {
        // Far things first; the index keeps equal ones from changing places between frames.
        public int CompareTo(FlatEntry other) =>
            Layer != other.Layer ? Layer.CompareTo(other.Layer)
            : Order != other.Order ? Order.CompareTo(other.Order)
            : Distance != other.Distance ? other.Distance.CompareTo(Distance)
            : Index.CompareTo(other.Index);
    }

    readonly List<ModelRenderer> _models = [];
    readonly List<FlatEntry> _covers = [], _below = [], _above = [];

    /// <summary>Sorts what the camera sees into the lists of its passes and answers with the ground.</summary>
    GroundRenderer? Collect()
    {
        _models.Clear();
        _covers.Clear();
        _below.Clear();
        _above.Clear();
        GroundRenderer? ground = null;
        for (var i = 0; i < _view.Renderers.Count; i++)
        {
            var renderer = _view.Renderers[i];
            if (!_camera.Layers.Contains(renderer.Node.Layer)) continue;
            var (center, radius) = renderer.Bounds;
            if (!Sees(center, radius)) continue;
            renderer.SeenFrame = Time.Frame;
            switch (renderer)
            {
                case GroundRenderer found:
                    ground = found;
                    break;
                case ModelRenderer model:
                    _models.Add(model);
                    break;
                case FlatRenderer flat:
                    Add(new((int)flat.SortingLayer, flat.SortingOrder, Distance(center), i, flat, null));
                    break;
            }
        }
        for (var i = 0; i < _view.Canvases.Count; i++)
        {
            var canvas = _view.Canvases[i];
            if (canvas.World is { } world && _camera.Layers.Contains(canvas.Layer))
                Add(new((int)canvas.SortingLayer, canvas.SortingOrder, Distance(world.Translation), i, null, canvas));
        }
        _covers.Sort();
        _below.Sort();
        _above.Sort();
        return ground;
    }

    void Add(FlatEntry entry) => (entry.Layer <= (int)SortingLayer.Ground ? _covers : entry.Layer <= (int)SortingLayer.underole ? _below : _above).Add(entry);

    float Distance(Vector3 point) => Vector3.Dot(point - _camera.Node.Position, _forward);

    bool Sees(Vector3 center, float radius)
    {
        var from = center - _camera.Node.Position;
        float ahead = Vector3.Dot(from, _forward), half = _camera.HalfHeight;
        if (ahead < _camera.Near - radius || ahead > _camera.Far + radius) return false;
        if (half <= 0)
        {
            // The ball may reach into a cone from beside it: its sides are slanted.
            var slope = MathF.Tan(_camera.FieldOfView * MathF.PI / 360);
            half = MathF.Max(0, ahead) * slope;
            radius *= MathF.Sqrt(1 + slope * slope * MathF.Max(1, _camera.Aspect * _camera.Aspect));
        }
        return MathF.Abs(Vector3.Dot(from, _up)) < half + radius && MathF.Abs(Vector3.Dot(from, _right)) < half * _camera.Aspect + radius;
    }
}
