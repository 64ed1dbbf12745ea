/*
 * Turns a click into onClicked and then, if a link lies under the pointer, onLinkSelection with
 * that link's id, text and index.
 */
namespace Skarn.Client;

/// <summary>Tells of touches on the label beside it, and on the links in its text.</summary>
public sealed class RichTextEventHandler : Component, IPointerClick
{
    public EventList onClicked = new();
    public EventList<TextLink> onLinkSelection = new();

    protected override void OnCreated() => Get<Label>()?.touchable = true;

    public void OnPointerClick(PointerEvent pointer)
    {
        SendOnClicked();
        // LinkAt is asked with a point in the label's own space. If any step yields nothing, only
        // onClicked is raised.
        if (Get<Label>() is { } label && label.rect.ScreenToLocal(pointer.Position, out var point) && label.LinkAt(point) is { } link)
            SendOnLinkSelection(link.Id, link.Text, link.Index);
    }

    public void SendOnClicked() => onClicked.Raise();
    public void SendOnLinkSelection(string linkId, string linkText, int linkIndex) => onLinkSelection.Raise(new(linkId, linkText, linkIndex));
}
