namespace Skarn.Client;

/// <summary>The tab of a page. The player cannot switch off the one that is on.</summary>
public class PageButton : Toggle
{
    public Label? title;
    /// <summary>Stands in for the title while the tab is on, where its template shows something else then.</summary>
    public Label? selectedTitle;

    public event Action<PageButton, bool>? onValueChanged;

    public string text
    {
        set
        {
            title?.text = value;
            selectedTitle?.text = value;
        }
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (!isOn) base.OnPointerClick(pointer);
    }

    protected override void OnChanged(bool value)
    {
        base.OnChanged(value);
        onValueChanged?.Invoke(this, value);
    }
}
