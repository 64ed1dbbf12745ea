using System.Numerics;

namespace Skarn.Platform;

/// <summary>Something drawn on a canvas. Its shape is asked for anew in every frame, so setting a field is all a change takes.</summary>
public abstract class Graphic : Component
{
    Rect? _rect;

    public Color color = Color.White;
    /// <summary>Whether touches end here; otherwise they go to what lies below.</summary>
    public bool touchable = true;
    public FlatEffect effect;

    public Rect rect => _rect && _rect.Node == Node ? _rect : _rect = Node.GetOrAdd<Rect>();

    /// <summary>Adds the shape to the mesh, in the space of the own rectangle.</summary>
    protected internal abstract void Build(UiMesh mesh);

    /// <summary>Whether a touch at this point of the own rectangle is meant for it. The rectangle was tested before.</summary>
    public virtual bool IsHit(Vector2 point) => true;
}
