using System.Numerics;

namespace Skarn.Platform;

/// <summary>A UI canvas as the drawing pass sees it. It joins <see cref="SceneView.Canvases"/> while it is shown.</summary>
public interface ICanvas
{
    /// <summary>The camera whose picture it covers; none: it lies over everything.</summary>
    Camera? Camera { get; }

    /// <summary>
    /// For a canvas that stands in the scene: from its units to the world; every camera that shows its layer draws it.
    /// None for one on the screen: its units are <see cref="Screen.CanvasSize"/>, from the lower left corner.
    /// </summary>
    Matrix4x4? World { get; }

    Layer Layer { get; }
    SortingLayer SortingLayer { get; }
    int SortingOrder { get; }

    /// <summary>Asked for once by each camera that draws it, after layout.</summary>
    DrawList2D List { get; }
}
