using System.Numerics;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// Covers the screen but for a hole over one piece of UI. The hole closes in on the piece; then touches go through it, and only
/// there.
/// </summary>
public sealed class MaskImage : Image
{
    /// <summary>How long the hole closes in, in seconds.</summary>
    public float animTime = 0.5f;
    /// <summary>A frame that lies over the hole.</summary>
    public Rect? m_maskRect;

    readonly List<Rect> m_InvalidRects = [];
    Rect? m_targetRect;
    Vector2 m_padding;
    double m_setTargetTime;
    Area m_hole;

    bool m_isShown, m_isCovered;

    /// <summary>Whether there is something to point at. Nobody should be locked up for what is hidden or gone, or under another window.</summary>
    public bool hasTarget => m_targetRect && m_targetRect.Node.ActiveInTree && !m_isCovered && !IsSearching;

    /// <summary>Whoever waits for a battle must be free to cancel that. The button lies beside what is pointed at.</summary>
    internal static bool IsSearching => NetQueueInfo.Instance is { queueState: not QueueState.none };

    /// <summary>The middle of the hole, from the middle of the screen.</summary>
    public Vector2 targetPosition { get; private set; }

    public float animElapsedTime => (float)(Time.Now - m_setTargetTime);
    public bool isAnimating => animElapsedTime <= animTime;
    public float animatingRatio => animTime <= 0 ? 1 : Math.Clamp(animElapsedTime / animTime, 0, 1);

    public void SetTarget(Rect? target)
    {
        m_targetRect = target;
        UpdateTargetTime();
    }

    public void SetPadding(Vector2 padding) => m_padding = padding;
    public void UpdateTargetTime() => m_setTargetTime = Time.Now;

    /// <summary>Touches pass there, too.</summary>
    public void AddInvalidRect(Rect area) => m_InvalidRects.Add(area);
    public void RemoveInvalidRect(Rect area) => m_InvalidRects.Remove(area);

    protected override void OnCreated()
    {
        rect.pivot = Vector2.Zero;
        rect.margins = Vector4.Zero;
        touchable = true;
    }

    protected override void OnAfterFrame()
    {
        m_isCovered = m_targetRect && IsCovered(m_targetRect);
        // It closes in again on what comes back into sight.
        if (hasTarget && !m_isShown) UpdateTargetTime();
        m_isShown = hasTarget;
        if (hasTarget) Follow(m_targetRect!);
        m_maskRect?.Node.Active = hasTarget;
    }

    /// <summary>A touch in its middle would come to another window.</summary>
    bool IsCovered(Rect target)
    {
        if (target.Node.GetAbove<Canvas>() is not { } canvas) return false;
        var touched = Pointer.HitAll(canvas.ToScreen(target.ToWorld(target.area.Center)))
            .Select(static node => node.GetAbove<Window>())
            .FirstOrDefault(static window => window is not (null or TrainMaskWindow or TrainSkipWindow));
        return touched != null && touched != target.Node.GetAbove<Window>();
    }

    void Follow(Rect target)
    {
        Area whole = rect.area, wanted = target.BoundsIn(rect);
        var share = animatingRatio;
        var center = Vector2.Lerp(whole.Center, wanted.Center, share);
        var size = Vector2.Lerp(new(whole.Width, whole.Height), new(wanted.Width, wanted.Height), share) + 2 * m_padding;
        m_hole = new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);
        targetPosition = center - whole.Center;
        if (!m_maskRect) return;
        m_maskRect.size = size;
        m_maskRect.anchoredPosition = targetPosition;
    }

    protected override void Build(UiMesh mesh)
    {
        if (m_targetRect is null) base.Build(mesh);
        if (!m_isShown) return;
        mesh.Texture = UiMesh.White;
        var (whole, hole, packed) = (rect.area, m_hole, mesh.Pack(color));
        Add(whole.X, hole.Top, hole.Right, whole.Top);
        Add(hole.Right, whole.Y, whole.Right, whole.Top);
        Add(whole.X, whole.Y, hole.X, hole.Top);
        Add(hole.X, whole.Y, hole.Right, hole.Y);

        void Add(float left, float bottom, float right, float top)
        {
            // Near an edge the hole reaches beyond the screen, and nothing is left there to cover.
            if (right > left && top > bottom) mesh.Quad(new(left, bottom, right - left, top - bottom), default, packed);
        }
    }

    public override bool IsHit(Vector2 point)
    {
        if (!hasTarget) return false;
        if (isAnimating) return true;
        var world = rect.ToWorld(point);
        return !Contains(m_targetRect!) && !m_InvalidRects.Exists(Contains);

        bool Contains(Rect open) => open && open.area.Contains(open.ToLocal(world));
    }
}
