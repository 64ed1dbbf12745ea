using System.Numerics;

namespace Skarn.Client;

/// <summary>One talent in the tree. Its template reacts to what can be raised and to what has been.</summary>
[FindsControls]
public sealed class TalentItemUI : Component, IPointerClick
{
    TalentItem? m_item;
    bool m_selected;

    /// <summary>By which talents choose their template.</summary>
    public string key = "";
    public Image iconImage = null!, levelImage = null!, coverImage = null!, selectImage = null!;
    /// <summary>Frames of talents that are open and of those that are not yet.</summary>
    public Sprite? openSprite, closedSprite;
    /// <summary>From which level of the player on the talent is open, as long as he is below it.</summary>
    public Label? openLevelText;

    public EventList onActive = new(), onCanActive = new(), onCantActive = new();

    public PlayerTalentWindow? window { get; set; }

    public bool selected
    {
        get => m_selected;
        set
        {
            if (m_selected == value) return;
            m_selected = value;
            selectImage.Enabled = value;
        }
    }

    protected override void OnCreated()
    {
        // It may have been chosen before it was first shown.
        selectImage.Enabled = m_selected;
        foreach (var image in (Image[])[selectImage, iconImage, coverImage, levelImage]) image.touchable = false;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (m_item != null) window?.SelectItem(this);
    }

    /// <summary>Relative to the upper left corner of what it stands in.</summary>
    public void SetPosition(float x, float y)
    {
        var rect = Node.GetOrAdd<Rect>();
        rect.anchorMin = rect.anchorMax = new(0, 1);
        rect.anchoredPosition = new Vector2(x, y);
    }

    public void Hide()
    {
        foreach (var image in (Image[])[selectImage, iconImage, coverImage, levelImage]) image.Enabled = false;
    }

    public void Refresh(TalentItem? item)
    {
        if (item == null) return;
        m_item = item;
        var config = item.config;
        coverImage.Enabled = true;
        coverImage.sprite = item.isClosed ? closedSprite : openSprite;
        levelImage.Enabled = config.levelImage != null;
        levelImage.sprite = config.levelImage;
        levelImage.fillAmount = config.maxLevel == 0 ? 1 : Math.Clamp((float)item.level / config.maxLevel, 0, 1);
        iconImage.Enabled = true;
        iconImage.sprite = config.activeIcon;
        iconImage.effect = item.level < 1 ? FlatEffect.Gray : FlatEffect.None;
        openLevelText?.text = item.isLevelReached ? "" : TextManager.GetText("{0}级", config.openLevel);
        (item.canActive ? onCanActive : onCantActive).Raise();
    }
}
