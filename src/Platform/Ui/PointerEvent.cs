using System.Numerics;

namespace Skarn.Platform;

/// <summary>One touch on its way over the UI, from its press to its release. Positions are window pixels.</summary>
public sealed class PointerEvent
{
    public int Id { get; internal init; }
    public Vector2 Position { get; internal set; }
    /// <summary>Movement since the last notice of this touch.</summary>
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal init; }
    /// <summary>The canvas that was pressed.</summary>
    public Canvas? Canvas { get; internal set; }
    /// <summary>The node under the touch now, or none.</summary>
    public Node? Hit { get; internal set; }
    /// <summary>The node that took the press.</summary>
    public Node? Pressed { get; internal set; }
    /// <summary>The node that is or would be dragged.</summary>
    public Node? Dragged { get; internal set; }
    public bool Dragging { get; internal set; }
    /// <summary>The node that is clicked if the touch is released over it; none once another one is dragged.</summary>
    internal Node? Clicked { get; set; }
}

// Components that want pointer events implement these. A touch goes to the nearest node, from the one hit upwards, that
// handles its kind; all running components of that node are told.

public interface IPointerDown { void OnPointerDown(PointerEvent pointer); }

public interface IPointerUp { void OnPointerUp(PointerEvent pointer); }

/// <summary>Pressed and released on the same handler.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent pointer); }

/// <summary>A held touch came onto this node or one below it.</summary>
public interface IPointerEnter { void OnPointerEnter(PointerEvent pointer); }

public interface IPointerExit { void OnPointerExit(PointerEvent pointer); }

/// <summary>The touch has moved far enough to mean it.</summary>
public interface IBeginDrag { void OnBeginDrag(PointerEvent pointer); }

public interface IDrag { void OnDrag(PointerEvent pointer); }

public interface IEndDrag { void OnEndDrag(PointerEvent pointer); }

public interface IWheel { void OnWheel(Vector2 notches); }
