namespace Skarn.Client;

/// <summary>Its clips put new pieces of UI where their references lead to; played on an element, onto that.</summary>
public sealed class RectTransformCreateTrack : TimelineTrack
{
    /// <summary>Says where the director puts them.</summary>
    public void ReferTo(Director director, Rect element)
    {
        foreach (var clip in Clips)
            if (clip is RectTransformBaseCreateAsset { rectTransformRef: not "" } creating) director.Refer(creating.rectTransformRef, element);
    }
}
