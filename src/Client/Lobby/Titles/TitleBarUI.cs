/*
 * Holds the data of one title and the card that shows them in a list. Bind sets what stays the
 * same for a title and then calls Refresh for what depends on whether it is chosen and owned.
 */
namespace Skarn.Client;

public sealed class TitleBarData : BaseCardData
{
    public int titleId;
    public Sprite? titleSprite;

    /// <summary>Keys, or the texts themselves.</summary>
    public string title = "", content = "";
}

/// <summary>A title to choose.</summary>
public sealed class TitleBarUI : LinkDataCard<TitleBarData>
{
    public Label title = null!, content = null!;
    public Image icon = null!;
    public Image? back;

    /// <summary>Of titles that the player does not own.</summary>
    public Color disableColor = Color.White;

    protected override void Bind()
    {
        title.text = TextManager.GetText(data!.title);
        content.text = TextManager.GetText(data.content);
        icon.sprite = data.titleSprite;
        Refresh();
    }

    /// <summary>
    /// Raises the events each time, changed or not, so whatever listens must bear repetition.
    /// </summary>
    protected override void Refresh()
    {
        (data!.selected ? onSelected : onUnselected).Raise();
        (data.enable ? onEnabled : onDisabled).Raise();
        back?.color = data.enable ? Color.White : disableColor;
    }

    /// <summary>
    /// Bind attaches no handlers, so there is nothing to undo.
    /// </summary>
    protected override void UnBind() { }
}
