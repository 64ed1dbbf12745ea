namespace Skarn.Client;

/// <summary>Draws a sprite together with all others of its name, also when it changes.</summary>
public sealed class SetSpriteSortingOrder : Component
{
    /// <summary>Without one the one on this node.</summary>
    public SpriteRenderer? m_render;

    string m_curKey = "";

    protected override void OnStarted()
    {
        if (!m_render) m_render = Get<SpriteRenderer>();
        Sort();
    }

    protected override void OnFrame()
    {
        if (m_render?.Sprite?.Name != m_curKey) Sort();
    }

    public void Sort()
    {
        if (!m_render || !m_render.Enabled || m_render.Sprite is not { } sprite) return;
        m_curKey = sprite.Name;
        m_render.SortingOrder = SortingOrderDatabase.GetSortingOrder(m_curKey);
    }
}
