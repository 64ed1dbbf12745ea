namespace Skarn.Client;

/// <summary>Gives the renderer on its node a place in the order, once.</summary>
public sealed class SetRenderSortingLayer : Component
{
    public SortingLayer sortingLayerName;
    public int sortingOrder;

    /// <summary>It was done before.</summary>
    public bool hasSet;

    protected override void OnFrame()
    {
        if (!hasSet && Get<Renderer>() is { } render) (render.SortingLayer, render.SortingOrder) = (sortingLayerName, sortingOrder);
        hasSet = true;
        Enabled = false;
    }
}
