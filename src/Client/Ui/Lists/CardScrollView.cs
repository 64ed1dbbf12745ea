using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// A row of cards of which the middle one is large and on top. The others shrink and step aside along curves: at the value h
/// a card's place on them is h plus its own offset, and 0.5 is the middle. Cards are dragged or clicked into the middle, and the
/// one that arrives there is the selected one.
/// </summary>
public sealed class CardScrollView : Component
{
    const float Middle = 0.5f;

    CardScrollViewItem? curCenterItem, mCurrentSelected;
    // A glide goes from the origin to the present value.
    float originHorizontalValue = 0.1f, curHorizontalValue = Middle, mCurrentDuration, dFactor = 0.2f, totalHorizontalWidth = 100;
    bool enableLerpTween = true;

    public CardScrollViewItem? viewItemPrefab;
    /// <summary>A card's size, its place from 0 at the left to 1 at the right, and how far in front it is, by its place on the curves.</summary>
    public Curve scaleCurve = new(new Curve.Key(0, 1)), positionCurve = Curve.Parse("linear 0:0 1:1", null), depthCurve = new(new(0, 0), new(Middle, 1), new(1, 0));
    /// <summary>Room for each card.</summary>
    public float cellWidth = 10;
    /// <summary>The height at which all cards stand.</summary>
    public float yFixedPositionValue = 46;
    /// <summary>Seconds that a glide takes.</summary>
    public float lerpDuration = 0.2f;
    /// <summary>How far a pixel's drag moves the value.</summary>
    public float factor = 0.001f;

    public EventList<CardScrollViewItem> onItemClick = new();
    public EventList<(CardScrollViewItem? Old, CardScrollViewItem? New)> onItemSelected = new();

    /// <summary>In the order in which they were added. For reading: the carousel changes it.</summary>
    [JsonIgnore]
    public List<CardScrollViewItem> viewItems { get; } = [];

    public Rect rectTransform => Node.GetOrAdd<Rect>();

    // ---- cards

    /// <summary>A new last card, made from the given template or the usual one. None when there is neither.</summary>
    public CardScrollViewItem? AddItem(object? key, CardScrollViewItem? template = null)
    {
        if (!template) template = viewItemPrefab;
        if (!template) return null;
        var card = template.Node.Clone(rectTransform.Node).Get<CardScrollViewItem>()!;
        card.Node.Active = true;
        card.key = key;
        card.onClick += () =>
        {
            onItemClick.Raise(card);
            ResetCenterItem(card);
        };
        card.onDrag += OnItemDrag;
        card.onEndDrag += OnItemEndDrag;
        card.scrollView = this;
        viewItems.Add(card);
        RefreshItemsPosition();
        return card;
    }

    /// <summary>The first one with this key.</summary>
    public CardScrollViewItem? GetItem(object key) => viewItems.Find(card => card.key != null && card.key.Equals(key));

    public void RemoveItem(object key) => RemoveItem(GetItem(key));

    public void RemoveItem(CardScrollViewItem? card)
    {
        if (!card) return;
        card.Node.Destroy();
        viewItems.Remove(card);
        RefreshItemsPosition();
    }

    public void Clear()
    {
        foreach (var card in viewItems) card.Node.Destroy();
        viewItems.Clear();
        mCurrentSelected = curCenterItem = null;
    }

    // ---- selection

    /// <summary>A card that is not in the middle glides there first, and is selected when it arrives.</summary>
    [JsonIgnore]
    public CardScrollViewItem? currentSelected
    {
        get => mCurrentSelected ? mCurrentSelected : null;
        set
        {
            var old = currentSelected;
            if (value == old) return;
            if (value && value != curCenterItem)
            {
                ResetCenterItem(value);
                return;
            }
            mCurrentSelected = value;
            onItemSelected.Raise((old, value));
        }
    }

    /// <summary>Brings a card into the middle: at once when there is none yet.</summary>
    public void ResetCenterItem(CardScrollViewItem card)
    {
        if (card == curCenterItem) return;
        if (!curCenterItem)
        {
            curCenterItem = card;
            LerpTweenToTarget(0, Middle - card.CenterOffSet, false);
            currentSelected = card;
            return;
        }
        var middle = (positionCurve.At(Middle) - Middle) * totalHorizontalWidth;
        var step = card.Node.LocalPosition.X > middle ? -dFactor : dFactor;
        LerpTweenToTarget(curHorizontalValue, curHorizontalValue + step * GetMoveCurveFactorCount(curCenterItem, card), true);
        curCenterItem = card;
    }

    public int GetMoveCurveFactorCount(CardScrollViewItem previous, CardScrollViewItem next) => Math.Abs(next.RealIndex - previous.RealIndex);

    // ---- places

    /// <summary>Shares the curves out among the cards.</summary>
    public void RefreshItemsPosition()
    {
        var count = viewItems.Count;
        if (count == 0) return;
        var total = count + count / 2;
        dFactor = MathF.Round(10000f / total) / 10000;
        for (var i = 0; i < count; i++)
        {
            var card = viewItems[i];
            (card.RealIndex, card.CenterOffSet, card.RealHV) = (i, -i * dFactor, Middle + i * dFactor);
        }
        totalHorizontalWidth = cellWidth * total;
        if (!curCenterItem) return;
        currentSelected = curCenterItem;
        LerpTweenToTarget(0, Middle - curCenterItem.CenterOffSet, false);
    }

    public void UpdateItemsPosition(float h)
    {
        CardScrollViewItem? front = null;
        var nearest = float.MinValue;
        foreach (var card in viewItems)
        {
            if (!card) break;
            var depth = depthCurve.At(h + card.CenterOffSet);
            card.UpdateTransform(GetXPosValue(h, card.CenterOffSet), depth, viewItems.Count, yFixedPositionValue, GetScaleValue(h, card.CenterOffSet));
            if (depth > nearest) (front, nearest) = (card, depth);
        }
        // Its neighbours, placed after it, may have come to lie over it.
        front?.Node.MoveToLast();
    }

    public float GetXPosValue(float h, float centerOffset) => (Math.Clamp(positionCurve.At(h + centerOffset), 0, 1) - Middle) * totalHorizontalWidth;
    public float GetScaleValue(float h, float centerOffset) => scaleCurve.At(h + centerOffset);

    // ---- movement

    /// <summary>Glides from one value to another, or stands at the target at once.</summary>
    public void LerpTweenToTarget(float origin, float target, bool needTween)
    {
        (originHorizontalValue, curHorizontalValue) = (needTween ? origin : target, target);
        mCurrentDuration = 0;
        if (!needTween) UpdateItemsPosition(target);
        enableLerpTween = needTween;
    }

    public void DisableLerpTween() => enableLerpTween = false;

    protected override void OnFrame()
    {
        if (!enableLerpTween) return;
        mCurrentDuration = Math.Min(mCurrentDuration + Time.Delta, lerpDuration);
        var arrives = mCurrentDuration >= lerpDuration;
        UpdateItemsPosition(arrives ? curHorizontalValue : float.Lerp(originHorizontalValue, curHorizontalValue, mCurrentDuration / lerpDuration));
        if (!arrives) return;
        enableLerpTween = false;
        if (curCenterItem) currentSelected = curCenterItem;
    }

    /// <summary>By so many window pixels; only those across count.</summary>
    public void OnItemDrag(Vector2 delta)
    {
        var value = FixValue(curHorizontalValue + factor * delta.X);
        if (value != curHorizontalValue) LerpTweenToTarget(value, value, false);
    }

    /// <summary>Not past the first and the last card.</summary>
    public float FixValue(float h) => viewItems.Count == 0 ? h : Math.Clamp(h, viewItems[0].RealHV, viewItems[^1].RealHV);

    /// <summary>The card in front glides into the middle.</summary>
    public void OnItemEndDrag()
    {
        var front = viewItems.MaxBy(card => card.DepthLevel);
        if (front == null) return;
        LerpTweenToTarget(curHorizontalValue, front.RealHV, true);
        curCenterItem = front;
    }
}
