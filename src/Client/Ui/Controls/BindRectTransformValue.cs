/*
 * Copies the source's anchors, pivot, size and position once on creation; later moves are not
 * followed, and without a source nothing changes.
 */
namespace Skarn.Client;

/// <summary>Takes the place of another rectangle when it wakes.</summary>
public sealed class BindRectTransformValue : Component
{
    public Rect? source;

    protected override void OnCreated()
    {
        if (!source) return;
        var rect = Node.GetOrAdd<Rect>();
        (rect.anchorMin, rect.anchorMax, rect.pivot) = (source.anchorMin, source.anchorMax, source.pivot);
        (rect.sizeDelta, rect.anchoredPosition) = (source.sizeDelta, source.anchoredPosition);
    }
}
