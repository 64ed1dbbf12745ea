namespace Skarn.Platform;

partial class ScenePainter
{
    /// <summary>The part of the window in which the camera draws anything, in whole pixels: each smooth one costs as much as several.</summary>
    Area? FindSmooth(bool isCovered)
    {
        if (!isCovered && _models.Count + _covers.Count + _below.Count + _above.Count + _view.Placed.Count == 0) return null;
        Area all = new(0, 0, Screen.Width, Screen.Height);
        if (isCovered || _camera.ClearColor is not null || _view.Placed.Count > 0) return all;

        Area? seen = null;
        foreach (var model in _models) seen = Join(seen, Reach(model));
        foreach (var flats in (ReadOnlySpan<List<FlatEntry>>)[_covers, _below, _above])
        {
            foreach (var flat in flats)
            {
                if (flat.Renderer is null) return all;
                seen = Join(seen, Reach(flat.Renderer));
            }
        }
        return seen?.Intersect(all);
    }

    static Area Join(Area? known, Area other)
    {
        if (known is not { } area) return other;
        float x = MathF.Min(area.X, other.X), y = MathF.Min(area.Y, other.Y);
        return new(x, y, MathF.Max(area.Right, other.Right) - x, MathF.Max(area.Top, other.Top) - y);
    }

    Area Reach(Renderer renderer)
    {
        var (center, radius) = renderer.Bounds;
        var distance = Distance(center);
        // Near a perspective camera a ball looks larger than its cut; around the camera it is everywhere.
        if (_camera.HalfHeight <= 0) radius = distance > radius ? radius * distance / MathF.Sqrt(distance * distance - radius * radius) : float.MaxValue;
        var middle = _camera.WorldToScreen(center);
        var reach = MathF.Min(radius / PixelHeight(distance), Screen.Width + Screen.Height);
        float x = MathF.Floor(middle.X - reach), y = MathF.Floor(middle.Y - reach);
        return new(x, y, MathF.Ceiling(middle.X + reach) - x, MathF.Ceiling(middle.Y + reach) - y);
    }
}
