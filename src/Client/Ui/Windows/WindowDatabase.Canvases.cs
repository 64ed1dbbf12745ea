using System.Numerics;

namespace Skarn.Client;

public static partial class WindowDatabase
{
    static Camera? m_UICamera;

    /// <summary>Draws the UI over the scene.</summary>
    public static Camera uiCamera => m_UICamera ? m_UICamera : m_UICamera = CreateCamera();

    static Camera CreateCamera()
    {
        var node = new Node("UI Camera") { Layer = Layer.UI, LocalPosition = new(0, 0, -10) };
        node.KeepAcrossScenes();
        node.Add<BindUICamera>();
        return node.Add(new Camera { HalfHeight = 900, Near = 0.1f, Far = 1000, Depth = 2, ClearColor = null, Layers = TopUIManager.AllLayers });
    }

    /// <summary>The first of that order in this game state.</summary>
    public static Canvas? GetCanvs(int orderInLayer) => Current.Canvases.Find(canvas => canvas && canvas.sortingOrder == orderInLayer);

    static Canvas CanvasOf(int order) => GetCanvs(order) ?? CreateCanvas(order);

    public static Canvas CreateCanvas(int sortingOrder = 0) => CreateCanvas("Canvas", sortingOrder);

    /// <summary>It goes with the game state.</summary>
    public static Canvas CreateCanvas(string name, int sortingOrder, float planeDistance = 100)
    {
        var canvas = CreateCanvas(new Node(name, GetRoot()), sortingOrder, planeDistance);
        AddCanvas(canvas);
        return canvas;
    }

    /// <summary>It goes with the scene.</summary>
    public static Canvas CreateCanvasInScene(string name, int sortingOrder, float planeDistance = 100) =>
        CreateCanvas(new Node(name), sortingOrder, planeDistance);

    static Canvas CreateCanvas(Node node, int sortingOrder, float planeDistance)
    {
        node.Layer = Layer.UI;
        return node.Add(new Canvas { mode = Canvas.Mode.Camera, camera = uiCamera, sortingOrder = sortingOrder, planeDistance = planeDistance });
    }

    public static void AddCanvas(Canvas canvas) => Current.Canvases.Add(canvas);

    /// <summary>Puts a window's own canvas before the UI camera, unless it stands in the world or has a camera already.</summary>
    public static void SyncCanvasValue(Canvas? canvas)
    {
        if (!canvas || canvas.mode == Canvas.Mode.World || canvas.camera) return;
        (canvas.mode, canvas.camera) = (Canvas.Mode.Camera, uiCamera);
    }

    public static void FixWindowCanvas(Window window)
    {
        if (window.canvas is { mode: Canvas.Mode.Camera } canvas && !canvas.camera) canvas.camera = uiCamera;
    }

    /// <summary>A new piece of UI that the caller places.</summary>
    public static Rect CreateRectTransform(string name, int canvasOrder, Action<Rect>? layout)
    {
        var rect = new Node(name, CanvasOf(canvasOrder).Node).Add<Rect>();
        layout?.Invoke(rect);
        return rect;
    }

    /// <summary>Lets it fill its parent.</summary>
    public static void SetRectTransformScretchUtility(Rect rect)
    {
        rect.pivot = new Vector2(0.5f);
        rect.margins = default;
    }
}
