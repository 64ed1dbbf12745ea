/*
 * Lays out health, shield and marks within the width of its own node. Setters only note that
 * something has changed, and OnFrame then lays out once, however many values came in during the
 * frame. Colours take effect at once.
 */
namespace Skarn.Client;

/// <summary>Health with the shield right behind it, and a mark for every so many points of both.</summary>
public sealed class HpBar : Component
{
    Rect m_rect = null!;
    bool m_Dirty;

    public Image? hpImage, shieldImage;
    public TiledImage? markTiledImage;
    public Row? layoutGroup;
    public Color hpColor = new(0, 1, 0);
    public Color shieldColor = new(1, 235 / 255f, 4 / 255f);

    public float hp { get; set => Change(ref field, value); } = 100;
    public float maxHp { get; set => Change(ref field, value); } = 100;
    public float shield { get; set => Change(ref field, value); }
    /// <summary>
    /// Zero and less become 1, because Refresh divides by this.
    /// </summary>
    public float markPerValue { get; set => Change(ref field, value > 0 ? value : 1); } = 20;

    void Change(ref float kept, float value)
    {
        if (kept == value) return;
        kept = value;
        m_Dirty = true;
    }

    protected override void OnCreated()
    {
        m_rect = Node.GetOrAdd<Rect>();
        SetUp(hpImage, hpColor);
        SetUp(shieldImage, shieldColor);
        markTiledImage?.touchable = false;
        if (layoutGroup) (layoutGroup.widths, layoutGroup.heights) = (LayoutGroup.Sizing.Own, LayoutGroup.Sizing.Fill);
        Refresh();

        static void SetUp(Image? image, Color color)
        {
            if (!image) return;
            // It grows to the right.
            image.rect.pivot = new(0, 0.5f);
            (image.touchable, image.color) = (false, color);
        }
    }

    public void SetHpColor(Color color)
    {
        hpColor = color;
        hpImage?.color = color;
    }

    protected override void OnFrame()
    {
        if (m_Dirty) Refresh();
    }

    public void Refresh()
    {
        m_Dirty = false;
        // More than fits: then both share the whole bar.
        var scale = Math.Max(hp + shield, maxHp);
        // With hp 80, shield 40 and maxHp 100 the scale is 120: health takes two thirds of the
        // width, the shield one third, and at 20 points each the marks get the value 6.
        var size = m_rect.size;
        hpImage?.rect.size = size with { X = size.X * Share(hp) };
        shieldImage?.rect.size = size with { X = size.X * Share(shield) };
        markTiledImage?.Value = scale / markPerValue;

        // The scale is 0 when there is neither health nor a maximum; the bar is then empty instead
        // of dividing by zero.
        float Share(float points) => scale > 0 ? Math.Clamp(points / scale, 0, 1) : 0;
    }
}
