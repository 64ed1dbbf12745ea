using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>
/// The rectangle of a UI node. Anchors are points of the parent's rectangle, (0, 0) its lower left corner; the own rectangle
/// follows them by <see cref="sizeDelta"/> and <see cref="anchoredPosition"/>. The node's transform stays at the pivot, so
/// turning, scaling and moving the node itself work as everywhere else. At the top of a scene the node alone gives the place.
/// Always up to date: there is no need to wait for the layout after a change, except for what layout groups arrange.
/// </summary>
public sealed class Rect : Component
{
    static readonly Vector2 Middle = new(0.5f, 0.5f);

    Vector2 _anchorMin = Middle, _anchorMax = Middle, _pivot = Middle, _sizeDelta = new(100, 100), _anchoredPosition, _size;
    Vector3 _written;
    Node? _parentNode;
    Rect? _parent;

    [Shorthand] public Vector2 anchorMin { get => _anchorMin; set => _anchorMin = value; }
    [Shorthand] public Vector2 anchorMax { get => _anchorMax; set => _anchorMax = value; }

    /// <summary>The own point about which the node turns and grows. Changing it leaves the rectangle where it is.</summary>
    [Shorthand]
    public Vector2 pivot
    {
        get => _pivot;
        set
        {
            var (min, max) = (offsetMin, offsetMax);
            _pivot = value;
            SetOffsets(min, max);
        }
    }

    /// <summary>Size beyond the span of the anchors: the size itself when both anchors are one point.</summary>
    [Shorthand]
    public Vector2 sizeDelta { get => _sizeDelta; set => _sizeDelta = value; }

    /// <summary>From the point between the anchors that answers to the pivot, to the pivot.</summary>
    [Shorthand]
    public Vector2 anchoredPosition
    {
        get
        {
            Update();
            return _anchoredPosition;
        }
        set
        {
            Update();
            _anchoredPosition = value;
            if (Node is not null && Parent is null) Node.LocalPosition = new(value, Node.LocalPosition.Z);
            Update();
        }
    }

    /// <summary>All of the above in one, for clones: said one by one, each would bring all rectangles above up to date.</summary>
    [JsonInclude]
    internal (Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 SizeDelta, Vector2 AnchoredPosition) Said
    {
        get => (_anchorMin, _anchorMax, _pivot, _sizeDelta, anchoredPosition);
        set
        {
            (_anchorMin, _anchorMax, _pivot, _sizeDelta, _anchoredPosition) = value;
            _written = Node.LocalPosition;
        }
    }

    /// <summary>From the lower anchor to the lower left corner.</summary>
    [Shorthand]
    public Vector2 offsetMin
    {
        get => anchoredPosition - _sizeDelta * _pivot;
        set => SetOffsets(value, offsetMax);
    }

    /// <summary>From the upper anchor to the upper right corner.</summary>
    [Shorthand]
    public Vector2 offsetMax
    {
        get => anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set => SetOffsets(offsetMin, value);
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        _sizeDelta = max - min;
        anchoredPosition = min + _sizeDelta * _pivot;
    }

    /// <summary>A new size leaves the edge in place to which the rectangle is pinned, else the pivot.</summary>
    [Shorthand]
    public Vector2 size
    {
        get
        {
            Update();
            return _size;
        }
        set => (width, height) = (value.X, value.Y);
    }

    /// <summary>The rectangle in its own space, whose origin is the pivot.</summary>
    public Area area
    {
        get
        {
            Update();
            return OwnArea;
        }
    }

    Area OwnArea => new(-_size.X * _pivot.X, -_size.Y * _pivot.Y, _size.X, _size.Y);

    // ---- placing by distances, as templates write it

    [Shorthand] public float width { get => size.X; set => Resize(0, value); }
    [Shorthand] public float height { get => size.Y; set => Resize(1, value); }
    [Shorthand] public float x { get => anchoredPosition.X; set => anchoredPosition = new(value, anchoredPosition.Y); }
    [Shorthand] public float y { get => anchoredPosition.Y; set => anchoredPosition = new(anchoredPosition.X, value); }

    /// <summary>Distance from the parent's left edge. Given with <see cref="right"/> the rectangle stretches between both.</summary>
    [Shorthand] public float left { get => Distance(0, false); set => Pin(0, false, value); }
    [Shorthand] public float right { get => Distance(0, true); set => Pin(0, true, value); }
    [Shorthand] public float bottom { get => Distance(1, false); set => Pin(1, false, value); }
    [Shorthand] public float top { get => Distance(1, true); set => Pin(1, true, value); }

    /// <summary>Fills the parent but for these distances: left, top, right, bottom.</summary>
    [Shorthand]
    public Vector4 margins
    {
        get => new(left, top, right, bottom);
        set
        {
            (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
            SetOffsets(new(value.X, value.W), new(-value.Z, -value.Y));
        }
    }

    void Resize(int axis, float length)
    {
        var delta = length - (_anchorMax[axis] - _anchorMin[axis]) * (Parent?.size[axis] ?? 0);
        var growth = delta - _sizeDelta[axis];
        _sizeDelta[axis] = delta;
        var fixedPoint = _anchorMin[axis] != _anchorMax[axis] || _anchorMin[axis] is not (0 or 1) ? _pivot[axis] : _anchorMin[axis];
        var place = anchoredPosition;
        place[axis] += growth * (_pivot[axis] - fixedPoint);
        anchoredPosition = place;
    }

    float Distance(int axis, bool far)
    {
        var parent = Parent?.size[axis] ?? 0;
        return far ? parent - _anchorMax[axis] * parent - offsetMax[axis] : _anchorMin[axis] * parent + offsetMin[axis];
    }

    void Pin(int axis, bool far, float distance)
    {
        Vector2 min = offsetMin, max = offsetMax;
        float own = far ? 1 : 0, length = _sizeDelta[axis];
        var stretched = _anchorMin[axis] == 0 && _anchorMax[axis] == 1 || _anchorMin[axis] == 1 - own && _anchorMax[axis] == 1 - own;
        if (far) max[axis] = -distance;
        else min[axis] = distance;
        if (stretched)
        {
            (_anchorMin[axis], _anchorMax[axis]) = (0, 1);
        }
        else
        {
            (_anchorMin[axis], _anchorMax[axis]) = (own, own);
            if (far) min[axis] = max[axis] - length;
            else max[axis] = min[axis] + length;
        }
        SetOffsets(min, max);
    }

    // ---- from and to other spaces

    public Vector3 ToWorld(Vector2 point)
    {
        Update();
        return Node.ToWorld(new(point, 0));
    }

    public Vector2 ToLocal(Vector3 world)
    {
        Update();
        var local = Node.ToLocal(world);
        return new(local.X, local.Y);
    }

    /// <summary>A window point, seen through the canvas, in this rectangle's space. False when no canvas shows it there.</summary>
    public bool ScreenToLocal(Vector2 screen, out Vector2 local)
    {
        local = default;
        if (Node.GetAbove<Canvas>() is not { } canvas || !canvas.TryToWorld(screen, out var world)) return false;
        local = ToLocal(world);
        return true;
    }

    /// <summary>The window point at which a point of this rectangle's space is seen.</summary>
    public Vector2 ToScreen(Vector2 point) => Node.GetAbove<Canvas>()?.ToScreen(ToWorld(point)) ?? default;

    public Vector2 screenCenter => ToScreen(area.Center);

    public bool ContainsScreenPoint(Vector2 screen) => ScreenToLocal(screen, out var local) && area.Contains(local);

    /// <summary>The upright rectangle that this one takes up in another's space.</summary>
    public Area BoundsIn(Rect other)
    {
        var own = area;
        Vector2 a = other.ToLocal(ToWorld(new(own.X, own.Y))), b = other.ToLocal(ToWorld(new(own.Right, own.Y)));
        Vector2 c = other.ToLocal(ToWorld(new(own.X, own.Top))), d = other.ToLocal(ToWorld(new(own.Right, own.Top)));
        Vector2 min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    // ---- keeping up

    internal Rect? Parent
    {
        get
        {
            var node = Node?.Parent;
            if (node != _parentNode || _parent is null && node is not null)
            {
                _parentNode = node;
                _parent = node?.Get<Rect>();
            }
            return _parent;
        }
    }

    /// <summary>Brings this rectangle and all above it up to date.</summary>
    internal void Update()
    {
        if (Parent is { } parent) parent.Update();
        Follow();
    }

    /// <summary>The same when all above are up to date.</summary>
    internal void Follow()
    {
        if (Parent is not { } parent)
        {
            _size = _sizeDelta;
            // Its fields may be set before it joins a node.
            if (Node is null) return;
            _anchoredPosition = new(Node.LocalPosition.X, Node.LocalPosition.Y);
            return;
        }
        var around = parent.OwnArea;
        Vector2 span = new(around.Width, around.Height), corner = new(around.X, around.Y);
        _size = (_anchorMax - _anchorMin) * span + _sizeDelta;
        var reference = corner + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * span;
        var position = Node.LocalPosition;
        // Someone moved the node itself since: that counts, as if it had been said here.
        if (position != _written) _anchoredPosition = new Vector2(position.X, position.Y) - reference;
        _written = new(reference + _anchoredPosition, position.Z);
        Node.LocalPosition = _written;
    }

    /// <summary>Whether it comes as near as this to an area of its parent's space, by its place when it was last up to date.</summary>
    internal bool Touches(Area area, float reach)
    {
        var (own, place) = (OwnArea, Node.LocalPosition);
        return place.X + own.Right > area.X - reach && place.X + own.X < area.Right + reach
            && place.Y + own.Top > area.Y - reach && place.Y + own.Y < area.Top + reach;
    }

    /// <summary>The same as <see cref="size"/> when all above are up to date.</summary>
    internal Vector2 OwnSize => (_anchorMax - _anchorMin) * (Parent?._size ?? default) + _sizeDelta;

    /// <summary>For those who arrange: takes the given place in the parent's space, whatever the anchors are.</summary>
    internal void Occupy(Area place)
    {
        if (Parent is not { } parent) return;
        var around = parent.OwnArea;
        Vector2 span = new(around.Width, around.Height), corner = new(around.X, around.Y), wanted = new(place.Width, place.Height);
        _sizeDelta = wanted - (_anchorMax - _anchorMin) * span;
        var reference = corner + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * span;
        _anchoredPosition = new Vector2(place.X, place.Y) + wanted * _pivot - reference;
        _written = Node.LocalPosition;
        Follow();
    }
}
