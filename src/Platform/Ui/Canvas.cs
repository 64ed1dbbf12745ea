using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// The root of a piece of UI. On the screen it covers the window: 1280 x 720 units, more on the longer side, with its own
/// node placed so that world points of what lies below are window pixels, or points before its camera.
/// </summary>
public sealed class Canvas : Component, ICanvas
{
    public enum Mode
    {
        /// <summary>Over everything, whatever the cameras do.</summary>
        Overlay,
        /// <summary>Over the picture of its camera, and only what the camera's layers include.</summary>
        Camera,
        /// <summary>At its node's place in the scene, in world units.</summary>
        World,
    }

    static readonly Vector2 Middle = new(0.5f);
    static readonly UiMesh Mesh = new();
    static readonly List<Canvas> Ordered = [];

    Rect? _rect;
    readonly DrawList2D _list = new();

    public Mode mode;
    public Camera? camera;
    /// <summary>How far before its camera the canvas stands: what matters to effects between UI and scene.</summary>
    public float planeDistance = 100;
    public SortingLayer sortingLayer = SortingLayer.Default;
    public int sortingOrder;
    /// <summary>Whether touches find anything here.</summary>
    public bool touchable = true;

    public Rect rect => _rect && _rect.Node == Node ? _rect : _rect = Node.GetOrAdd<Rect>();

    Mode ShownMode => mode == Mode.Camera && !camera ? Mode.Overlay : mode;

    // ---- as the drawing pass sees it

    Camera? ICanvas.Camera => ShownMode == Mode.Camera ? camera : null;
    Matrix4x4? ICanvas.World => mode == Mode.World ? Node.Matrix : null;
    Layer ICanvas.Layer => Node.Layer;
    SortingLayer ICanvas.SortingLayer => sortingLayer;
    int ICanvas.SortingOrder => sortingOrder;

    DrawList2D ICanvas.List
    {
        get
        {
            _list.Clear();
            Mesh.Target = _list;
            Mesh.PixelScale = PixelScale;
            if (Matrix4x4.Invert(Node.Matrix, out var toCanvas)) Draw(Node, new(toCanvas, Color.White, false, null));
            return _list;
        }
    }

    float PixelScale => mode == Mode.World && Viewer is { } viewer
        ? Screen.Height / (2 * viewer.HalfHeight) * Node.Scale.Y
        : Screen.CanvasScale;

    /// <summary>From the canvas node's space, whose origin is in the middle, to the list's, where it is the lower left corner.</summary>
    Vector2 Corner => mode == Mode.World ? default : Screen.CanvasSize / 2;

    /// <summary>What the nodes above mean for those below.</summary>
    readonly record struct Surroundings(Matrix4x4 ToCanvas, Color Tint, bool Disabled, Area? Clip);

    void Draw(Node node, Surroundings around)
    {
        // By index here and below: the first look at a graphic may give its node a rectangle, and nothing is to be allocated.
        var clipsChildren = false;
        for (var i = 0; i < node.Components.Count; i++)
        {
            var component = node.Components[i];
            if (!component.Running) continue;
            // One within another is drawn by itself.
            if (component is Canvas && component != this) return;
            if (component is IAppearance appearance) around = Apply(appearance, node, around);
            clipsChildren |= component is ClipArea;
        }
        if (around.Tint.A <= 0) return;

        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is Graphic { Running: true } graphic && IsSeen(node)) Draw(graphic, around);

        if (clipsChildren)
        {
            var bounds = Bounds(node.Get<Rect>()!.area, ToList(node, around.ToCanvas));
            bounds = around.Clip?.Intersect(bounds) ?? bounds;
            if (bounds.Width <= 0 || bounds.Height <= 0) return;
            around = around with { Clip = bounds };
        }
        for (var i = 0; i < node.ShownChildren.Count; i++)
            if (node.ShownChildren[i] is var child && child && child.ActiveInTree) Draw(child, around);
    }

    static Surroundings Apply(IAppearance appearance, Node node, Surroundings around)
    {
        if (appearance.Movement is { IsIdentity: false } movement)
        {
            var pivot = Vector3.Transform(node.Position, around.ToCanvas);
            around = around with { ToCanvas = around.ToCanvas * Matrix4x4.CreateTranslation(-pivot) * new Matrix4x4(movement) * Matrix4x4.CreateTranslation(pivot) };
        }
        return around with { Tint = around.Tint * appearance.Tint, Disabled = appearance.Disabled ?? around.Disabled };
    }

    void Draw(Graphic graphic, in Surroundings around)
    {
        // Outlines and drops reach over their rectangle.
        const float reach = 40;
        var area = graphic.rect.area;
        var toList = ToList(graphic.Node, around.ToCanvas);
        var bounds = Bounds(new(area.X - reach, area.Y - reach, area.Width + 2 * reach, area.Height + 2 * reach), toList);
        if (around.Clip?.Intersect(bounds) is { Width: 0 } or { Height: 0 }) return;

        _list.Clip = around.Clip;
        Mesh.ToCanvas = toList;
        Mesh.Tint = around.Tint;
        Mesh.Disabled = around.Disabled;
        Mesh.Effect = graphic.effect;
        GameLoop.Guard(graphic, static drawn => drawn.Build(Mesh));
        Mesh.Flush();
    }

    /// <summary>A canvas before a camera shows only the layers that the camera shows.</summary>
    bool IsSeen(Node node) => ShownMode != Mode.Camera || camera!.Layers.Contains(node.Layer);

    Matrix3x2 ToList(Node node, in Matrix4x4 toCanvas)
    {
        var matrix = node.Matrix * toCanvas;
        var corner = Corner;
        return new(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41 + corner.X, matrix.M42 + corner.Y);
    }

    static Area Bounds(Area area, in Matrix3x2 matrix)
    {
        Vector2 a = Vector2.Transform(new(area.X, area.Y), matrix), b = Vector2.Transform(new(area.Right, area.Y), matrix);
        Vector2 c = Vector2.Transform(new(area.X, area.Top), matrix), d = Vector2.Transform(new(area.Right, area.Top), matrix);
        Vector2 min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    // ---- touches

    /// <summary>The shown canvases from the one on top to the lowest. Asked for in every frame of a touch, so it is one list.</summary>
    internal static List<Canvas> FrontToBack
    {
        get
        {
            Ordered.Clear();
            foreach (var shown in SceneView.Current.Canvases)
            {
                if (shown is not Canvas canvas) continue;
                var place = 0;
                while (place < Ordered.Count && Ordered[place].Height.CompareTo(canvas.Height) > 0) place++;
                Ordered.Insert(place, canvas);
            }
            return Ordered;
        }
    }

    (int, float, SortingLayer, int) Height => (-(int)ShownMode, camera?.Depth ?? 0, sortingLayer, sortingOrder);

    /// <summary>Adds the topmost node under a window point, or all of them from the top.</summary>
    internal void CollectHits(Vector2 screen, List<Node> found, bool all)
    {
        if (touchable && TryToWorld(screen, out var world)) Collect(Node, world, found, all);
    }

    bool Collect(Node node, Vector3 point, List<Node> found, bool all)
    {
        if (!node || !node.ActiveInTree || node != Node && node.Get<Canvas>() || node.Get<Fade>() is { Running: true, touchable: false }) return false;
        var inside = node.Get<ClipArea>() is not { Running: true } || Contains(node.Get<Rect>(), point);
        for (var i = node.ShownChildren.Count - 1; inside && i >= 0; i--)
            if (Collect(node.ShownChildren[i], point, found, all)) return true;
        if (!IsSeen(node)) return false;
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (!Takes(node.Components[i], point)) continue;
            found.Add(node);
            return !all;
        }
        return false;
    }

    static bool Takes(Component component, Vector3 point) => component switch
    {
        Graphic { touchable: true, Running: true } graphic => Contains(graphic.rect, point) && graphic.IsHit(graphic.rect.ToLocal(point)),
        // Also where it shows nothing, as between two rows.
        ScrollView { Running: true } => Contains(component.Node.Get<Rect>(), point),
        _ => false,
    };

    static bool Contains(Rect? rect, Vector3 point) => rect?.area.Contains(rect.ToLocal(point)) ?? false;

    static Vector2 WindowSize => new(Screen.Width, Screen.Height);

    /// <summary>The point of this canvas that is seen at a window point. False when it is seen from its edge or no camera shows it.</summary>
    public bool TryToWorld(Vector2 screen, out Vector3 world)
    {
        world = new(screen, 0);
        if (ShownMode == Mode.Overlay) return true;
        if (mode == Mode.Camera)
        {
            // By its own place: the camera may have moved on already, and takes the canvas along before anything is drawn.
            world = Node.ToWorld(new((screen / WindowSize - Middle) * Screen.CanvasSize, 0));
            return true;
        }
        if (Viewer is not { } viewer) return false;
        Vector3 near = viewer.ScreenToWorld(new(screen, viewer.Near)), far = viewer.ScreenToWorld(new(screen, viewer.Far));
        var slope = Vector3.Dot(far - near, Node.Forward);
        if (MathF.Abs(slope) < 1e-4f) return false;
        world = Vector3.Lerp(near, far, Vector3.Dot(Node.Position - near, Node.Forward) / slope);
        return true;
    }

    /// <summary>The window point at which a world point on this canvas is seen.</summary>
    public Vector2 ToScreen(Vector3 world)
    {
        if (ShownMode == Mode.Overlay) return new(world.X, world.Y);
        if (mode == Mode.Camera)
        {
            var place = Node.ToLocal(world);
            return (new Vector2(place.X, place.Y) / Screen.CanvasSize + Middle) * WindowSize;
        }
        if (Viewer is not { } viewer) return new(world.X, world.Y);
        var seen = viewer.WorldToScreen(world);
        return new(seen.X, seen.Y);
    }

    /// <summary>Its camera; for a canvas in the scene without one, the first that shows its layer in the window.</summary>
    Camera? Viewer
    {
        get
        {
            if (camera) return camera;
            // Every canvas in the scene asks in every frame: a condition that refers to this one would be new memory each time.
            foreach (var shown in SceneView.Current.Cameras)
                if (shown.Target is null && shown.Layers.Contains(Node.Layer)) return shown;
            return null;
        }
    }

    // ---- its place

    /// <summary>Covers the window as it is now.</summary>
    internal void Place()
    {
        if (mode == Mode.World) return;
        rect.sizeDelta = Screen.CanvasSize;
        if (ShownMode == Mode.Overlay)
        {
            Node.Position = new(Screen.Width / 2f, Screen.Height / 2f, 0);
            Node.Rotation = Quaternion.Identity;
            Node.Scale = new(Screen.CanvasScale);
        }
        else
        {
            Node.Position = camera!.ViewportToWorld(new(0.5f, 0.5f, planeDistance));
            Node.Rotation = camera.Node.Rotation;
            var top = camera.ViewportToWorld(new(0.5f, 1, planeDistance));
            Node.Scale = new(Vector3.Distance(Node.Position, top) * 2 / Screen.CanvasSize.Y);
        }
    }

    protected internal override void OnEnabled()
    {
        UiLoop.Attach();
        SceneView.Current.Canvases.Add(this);
        Place();
    }

    protected internal override void OnDisabled() => SceneView.Current.Canvases.Remove(this);
}
