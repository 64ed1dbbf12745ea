/*
 * Each click flips Checked, and its setter does the rest: look, then optional size, then
 * onCheckChanged, so listeners already find the new state. OnCreated subscribes to the button and
 * paints the unchecked look without raising the event.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>A button that stays on or off, with a look for each.</summary>
public sealed class CheckButton : Component
{
    bool mChecked;

    public Sprite? uncheckedSprite, checkedSprite;
    /// <summary>Of the title where there is a sprite, else of the button's image.</summary>
    public Color uncheckedColor = Color.White, checkedColor = Color.White;
    public bool sizeChange;
    public Vector2 uncheckedSize, checkedSize;
    public Label? title;
    public EventList<bool> onCheckChanged = new();

    Image? image => Get<Button>()?.image;

    public bool Checked
    {
        get => mChecked;
        set
        {
            // The same value again brings no repaint and no event, which also stops listeners that
            // echo it back.
            if (mChecked == value) return;
            mChecked = value;
            var color = value ? checkedColor : uncheckedColor;
            // On with a checkedSprite, the image gets it and the title takes checkedColor; without
            // one the image itself is tinted.
            if ((value ? checkedSprite : uncheckedSprite) is { } sprite)
            {
                image?.sprite = sprite;
                title?.color = color;
            }
            else
            {
                image?.color = color;
            }
            if (sizeChange) Node.GetOrAdd<Rect>().size = value ? checkedSize : uncheckedSize;
            onCheckChanged.Raise(value);
        }
    }

    protected override void OnCreated()
    {
        if (uncheckedSprite != null) image?.sprite = uncheckedSprite;
        else image?.color = uncheckedColor;
        Get<Button>()?.onClick += OnClicked;
    }

    public void OnClicked() => Checked = !Checked;
}
