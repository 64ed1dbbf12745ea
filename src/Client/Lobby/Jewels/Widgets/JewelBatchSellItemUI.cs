/*
 * One row of the batch sale: it holds a BatchSellJewelContainer for its level and whether the
 * player has chosen it. A click flips Selected, and the event makes the owner add up the prices
 * again.
 */
namespace Skarn.Client;

/// <summary>The jewels of one level that no plan needs.</summary>
[FindsControls]
public sealed class JewelBatchSellItemUI : Component, IPointerClick
{
    bool m_selected;

    public Label levelText = null!, contentText = null!;
    public Image levelImage = null!, frameImage = null!;
    public Node chosen = null!;
    /// <summary>One for each level.</summary>
    public Sprite?[] jewleLevelSprite = [], frames = [];
    [TextKey] public string levelFormatString = "JewelLevelNumber", contentFormatString = "JewelCount";

    public event Action? onSelectChanged;

    public int level { get; private set; }

    public BatchSellJewelContainer instance { get; private set; } = null!;

    public bool Selected
    {
        get => m_selected;
        set
        {
            // Stored before the event, whose listeners read Selected. The event is raised even if
            // the value stays the same.
            chosen.Active = m_selected = value;
            onSelectChanged?.Invoke();
        }
    }

    public void OnPointerClick(PointerEvent pointer) => Selected = !Selected;

    public void Refresh(JewelContainer bag, int level)
    {
        this.level = level;
        instance = BatchSellJewelContainer.Create(bag, level);
        levelText.text = TextManager.GetText(levelFormatString, level);
        contentText.text = TextManager.GetText(contentFormatString, instance.amount);
        // Levels count from 1 and the array from 0, so level 1 takes element 0. A level without a
        // picture gets null.
        levelImage.sprite = jewleLevelSprite.ElementAtOrDefault(level - 1);
        frameImage.sprite = frames.ElementAtOrDefault(level - 1);
        // Comes last: it raises onSelectChanged, and by then instance must already hold the new
        // amounts and price.
        Selected = false;
    }
}
