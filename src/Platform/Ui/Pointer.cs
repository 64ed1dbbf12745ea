using System.Numerics;

namespace Skarn.Platform;

/// <summary>Takes the frame's touches to the UI nodes under them.</summary>
public static class Pointer
{
    /// <summary>In canvas units: how far a touch must move to drag.</summary>
    const float DragStart = 8;

    static readonly List<PointerEvent> Pointers = [];
    static readonly List<Node> Found = [];

    /// <summary>The topmost node that a touch at this window point would hit.</summary>
    public static Node? Hit(Vector2 screen) => Hit(screen, out _);

    public static bool IsOverUi(Vector2 screen) => Hit(screen) is not null;

    /// <summary>All nodes under a window point, the topmost first.</summary>
    public static List<Node> HitAll(Vector2 screen)
    {
        List<Node> found = [];
        foreach (var canvas in Canvas.FrontToBack) canvas.CollectHits(screen, found, all: true);
        return found;
    }

    static Node? Hit(Vector2 screen, out Canvas? hitCanvas)
    {
        Found.Clear();
        foreach (var canvas in Canvas.FrontToBack)
        {
            canvas.CollectHits(screen, Found, all: false);
            if (Found.Count == 0) continue;
            hitCanvas = canvas;
            return Found[0];
        }
        hitCanvas = null;
        return null;
    }

    /// <summary>The first node of that name that is shown on a canvas.</summary>
    internal static Rect? FindShown(string name)
    {
        foreach (var canvas in Canvas.FrontToBack)
        {
            foreach (var rect in canvas.Node.GetAllBelow<Rect>())
                if (rect.Node.Name == name) return rect;
        }

        return null;
    }

    internal static void Reset() => Pointers.Clear();

    internal static void Dispatch()
    {
        // A press may open windows that ask for hits: no list is walked here that they change.
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            if (touch.Phase == TouchPhase.Began) Press(touch);
            else if (Pointers.Find(pointer => pointer.Id == touch.Id) is { } pointer) Follow(pointer, touch);
        }
        InputField.Type(Input.Typed);
        if (Input.Wheel != default) Tell<IWheel>(Above<IWheel>(Hit(Input.MousePosition)), static handler => handler.OnWheel(Input.Wheel));
    }

    static void Press(Touch touch)
    {
        var hit = Hit(touch.Position, out var canvas);
        var pointer = new PointerEvent { Id = touch.Id, Position = touch.Position, PressPosition = touch.Position, Canvas = canvas };
        Pointers.Add(pointer);
        Hover(pointer, hit);
        pointer.Pressed = Above<IPointerDown>(hit);
        pointer.Clicked = Above<IPointerClick>(hit);
        pointer.Dragged = Above<IDrag>(hit);
        if (InputField.focused is { } field && field.Node != pointer.Pressed) field.Deactivate();
        Tell<IPointerDown>(pointer.Pressed, handler => handler.OnPointerDown(pointer));
    }

    static void Follow(PointerEvent pointer, Touch touch)
    {
        pointer.Position = touch.Position;
        pointer.Delta = touch.Delta;
        Hover(pointer, Hit(touch.Position));
        if (touch.Delta != default) Drag(pointer);
        if (touch.Phase == TouchPhase.Ended) Release(pointer);
    }

    static void Drag(PointerEvent pointer)
    {
        if (!pointer.Dragged) return;
        if (!pointer.Dragging)
        {
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < DragStart * Screen.CanvasScale) return;
            pointer.Dragging = true;
            // Pulling a list by one of its buttons is no click on the button.
            if (pointer.Clicked != pointer.Dragged) pointer.Clicked = null;
            if (pointer.Pressed != pointer.Dragged)
            {
                Tell<IPointerUp>(pointer.Pressed, handler => handler.OnPointerUp(pointer));
                pointer.Pressed = null;
            }
            Tell<IBeginDrag>(pointer.Dragged, handler => handler.OnBeginDrag(pointer));
        }
        Tell<IDrag>(pointer.Dragged, handler => handler.OnDrag(pointer));
    }

    /// <summary>Up comes before the click and the end of the drag: what is used on release still knows its drag.</summary>
    static void Release(PointerEvent pointer)
    {
        Pointers.Remove(pointer);
        Tell<IPointerUp>(pointer.Pressed, handler => handler.OnPointerUp(pointer));
        if (pointer.Clicked == Above<IPointerClick>(pointer.Hit)) Tell<IPointerClick>(pointer.Clicked, handler => handler.OnPointerClick(pointer));
        if (pointer.Dragging) Tell<IEndDrag>(pointer.Dragged, handler => handler.OnEndDrag(pointer));
        pointer.Dragging = false;
        Hover(pointer, null);
    }

    /// <summary>Tells the nodes that the touch has left and those it has come to; common ancestors hear nothing.</summary>
    static void Hover(PointerEvent pointer, Node? hit)
    {
        var before = pointer.Hit;
        if (before == hit) return;
        pointer.Hit = hit;
        for (var node = before; node is not null && !IsWithin(hit, node); node = node.Parent)
            Tell<IPointerExit>(node, handler => handler.OnPointerExit(pointer));
        for (var node = hit; node is not null && !IsWithin(before, node); node = node.Parent)
            Tell<IPointerEnter>(node, handler => handler.OnPointerEnter(pointer));
    }

    static bool IsWithin(Node? node, Node ancestor)
    {
        for (; node is not null; node = node.Parent)
            if (node == ancestor) return true;
        return false;
    }

    static Node? Above<THandler>(Node? node) where THandler : class
    {
        for (; node is not null; node = node.Parent)
        {
            foreach (var component in node.Components)
                if (component is THandler && component.Running) return node;
        }

        return null;
    }

    static void Tell<THandler>(Node? node, Action<THandler> call) where THandler : class
    {
        if (node) GameLoop.Guard((Node: node, call), static told => told.Node.Send(told.call));
    }
}
