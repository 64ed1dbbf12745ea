using System.Numerics;

namespace Skarn.Platform;

/// <summary>What rows and columns have in common: one child after the other along an axis.</summary>
public abstract class LineGroup : LayoutGroup
{
    readonly List<Vector2> _sizes = [];

    public float spacing;
    public Sizing widths;
    public Sizing heights;

    protected abstract bool Across { get; }

    public override float PreferredWidth
    {
        get
        {
            var total = 0f;
            Collect();
            foreach (var item in Items)
            {
                var width = Width(item);
                total = Across ? total + width : MathF.Max(total, width);
            }
            return total + (Across ? spacing * Math.Max(0, Items.Count - 1) : 0) + padding.X + padding.Z;
        }
    }

    public override float PreferredHeight(float width)
    {
        var total = 0f;
        Measure(width - padding.X - padding.Z, null);
        foreach (var size in _sizes) total = Across ? MathF.Max(total, size.Y) : total + size.Y;
        return total + (Across ? 0 : spacing * Math.Max(0, _sizes.Count - 1)) + padding.Y + padding.W;
    }

    public override void Arrange(Rect rect)
    {
        var area = rect.area;
        Vector2 room = new(area.Width - padding.X - padding.Z, area.Height - padding.Y - padding.W);
        Measure(room.X, room.Y);

        var length = spacing * Math.Max(0, _sizes.Count - 1);
        foreach (var size in _sizes) length += Across ? size.X : size.Y;
        var left = area.X + padding.X + (Across ? (room.X - length) * align.Across() : 0);
        var top = area.Top - padding.Y - (Across ? 0 : (room.Y - length) * align.Down());
        for (var i = 0; i < _sizes.Count; i++)
        {
            var size = _sizes[i];
            var x = Across ? left : left + (room.X - size.X) * align.Across();
            var y = Across ? top - (room.Y - size.Y) * align.Down() : top;
            Items[i].Occupy(new(x, y - size.Y, size.X, size.Y));
            if (Across) left += size.X + spacing;
            else top -= size.Y + spacing;
        }
    }

    /// <summary>Widths first: the heights of texts follow from them. Without a height there is none to share out.</summary>
    void Measure(float width, float? height)
    {
        Collect();
        _sizes.Clear();
        foreach (var item in Items) _sizes.Add(new(Width(item), 0));
        if (widths == Sizing.Fill) Fill(0, width, Across);
        for (var i = 0; i < Items.Count; i++)
            _sizes[i] = new(_sizes[i].X, heights == Sizing.Own ? Items[i].OwnSize.Y : Layout.PreferredHeight(Items[i], _sizes[i].X));
        if (heights == Sizing.Fill && height is { } room) Fill(1, room, !Across);
    }

    void Fill(int axis, float room, bool shared)
    {
        float rest = room - spacing * Math.Max(0, _sizes.Count - 1), shares = 0;
        for (var i = 0; i < _sizes.Count; i++)
        {
            rest -= _sizes[i][axis];
            shares += Share(Items[i]);
        }
        for (var i = 0; i < _sizes.Count; i++)
        {
            var size = _sizes[i];
            if (!shared) size[axis] = room;
            else if (rest > 0 && shares > 0) size[axis] += rest * Share(Items[i]) / shares;
            if (Items[i].Node.Get<LayoutElement>() is { Running: true } limits) size = Vector2.Min(size, new(limits.maxWidth, limits.maxHeight));
            _sizes[i] = size;
        }
    }

    float Width(Rect item) => widths == Sizing.Own ? item.OwnSize.X : Layout.PreferredWidth(item);
}
