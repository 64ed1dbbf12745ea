namespace Skarn.Client;

/// <summary>Shows and hides a whole model with its shadow. Without authored renderers it takes all below.</summary>
public sealed class RenderVisibleController : Component, ISetVisibleHandler
{
    public Renderer[] m_renderList = [];

    bool m_visible = true;

    public bool visible => m_visible;

    protected override void OnCreated()
    {
        if (m_renderList.Length == 0) m_renderList = [.. Node.GetAllBelow<Renderer>(includeInactive: true)];
    }

    // Its next user can be seen.
    protected override void OnDisabled() => SetVisible(true);

    public void SetVisible(bool visible)
    {
        m_visible = visible;
        foreach (var render in m_renderList)
            if (render) render.Enabled = visible;
    }
}
