using System.Numerics;

namespace Skarn.Platform;

/// <summary>Something drawn on a canvas. Its shape is asked for anew in every frame, so setting a field is all a change takes.</summary>
public abstract class Graphic : Component
{
    RectTransform? _rectTransform;

    public Color color = Color.White;
    /// <summary>Whether touches end here; otherwise they go to what lies below.</summary>
    public bool touchable = true;
    public FlatEffect effect;

    public RectTransform rectTransform => _rectTransform ? _rectTransform! : _rectTransform = Node.GetOrAdd<RectTransform>();

    /// <summary>Adds the shape to the mesh, in the space of the own rectangle.</summary>
    protected internal abstract void Build(UiMesh mesh);

    /// <summary>Whether a touch at this point of the own rectangle is meant for it. The rectangle was tested before.</summary>
    public virtual bool IsHit(Vector2 point) => true;
}
