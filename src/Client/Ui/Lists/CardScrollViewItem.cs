using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A card of a <see cref="CardScrollView"/>. Cards derive from it and find their own controls by id, as windows do.</summary>
[FindsControls]
public class CardScrollViewItem : BaseEffectIconUI, IPointerClick, IBeginDrag, IDrag, IEndDrag
{
    bool isDraging;

    /// <summary>Not at the end of a drag.</summary>
    public EventList onClick = new();
    public EventList onBeginDrag = new(), onEndDrag = new();
    /// <summary>With the movement in window pixels.</summary>
    public EventList<Vector2> onDrag = new();

    /// <summary>The owner's name for the card: anything that knows its equal.</summary>
    [JsonIgnore] public object? key { get; set; }
    [JsonIgnore] public CardScrollView? scrollView { get; set; }

    /// <summary>Where on the carousel's curves the card is when the carousel's value is 0.</summary>
    [JsonIgnore] public float CenterOffSet { get; set; }
    /// <summary>The carousel's value at which the card is in the middle.</summary>
    [JsonIgnore] public float RealHV { get; set; }
    /// <summary>Its number in the carousel.</summary>
    [JsonIgnore] public int RealIndex { get; set; }
    /// <summary>For derived cards.</summary>
    [JsonIgnore] public int CurveOffSetIndex { get; set; }

    /// <summary>The higher, the more cards it covers.</summary>
    public int DepthLevel => Node.SiblingIndex;

    /// <summary>The depth is 0 to 1, below or above all of so many cards.</summary>
    public void UpdateTransform(float x, float depth, float count, float y, float scale)
    {
        Node.LocalPosition = new(x, y, 1);
        Node.LocalScale = new(scale, scale, 1);
        Node.SiblingIndex = (int)(depth * count);
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!isDraging) onClick.Raise();
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        isDraging = true;
        onBeginDrag.Raise();
    }

    public virtual void OnDrag(PointerEvent pointer) => onDrag.Raise(pointer.Delta);

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        isDraging = false;
        onEndDrag.Raise();
    }
}
