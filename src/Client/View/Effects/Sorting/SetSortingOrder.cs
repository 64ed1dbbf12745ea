namespace Skarn.Client;

/// <summary>Draws a renderer together with all of the same material.</summary>
public sealed class SetSortingOrder : Component
{
    /// <summary>Without one the one on this node.</summary>
    public Renderer? render;

    protected override void OnStarted()
    {
        if (!render) render = Get<Renderer>();
        Sort();
    }

    public void Sort()
    {
        if (render && render.Enabled && render.SharedMaterial is { } material) render.SortingOrder = SortingOrderDatabase.GetSortingOrder(material.Name);
    }
}
