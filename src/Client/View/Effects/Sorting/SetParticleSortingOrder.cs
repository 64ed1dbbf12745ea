namespace Skarn.Client;

/// <summary>Draws particles together with all of the same material and the same way of drawing.</summary>
public sealed class SetParticleSortingOrder : Component
{
    /// <summary>Without one the one on this node.</summary>
    public ParticleSystem? m_render;

    protected override void OnStarted()
    {
        if (!m_render) m_render = Get<ParticleSystem>();
        Sort();
    }

    public void Sort()
    {
        if (m_render && m_render.Enabled && m_render.SharedMaterial is { } material)
            m_render.SortingOrder = SortingOrderDatabase.GetSortingOrder(material.Name + m_render.Mode);
    }
}
