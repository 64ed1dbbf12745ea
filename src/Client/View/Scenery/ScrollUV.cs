namespace Skarn.Client;

/// <summary>Lets the texture of a renderer's material wander.</summary>
public sealed class ScrollUV : Component
{
    // Sizes of the texture a second.
    public float scrollSpeedX = 0.5f, scrollSpeedY = 0.5f;

    /// <summary>None for the one beside this.</summary>
    public Renderer? m_render;

    Material? m_material;

    protected override void OnEnabled()
    {
        m_render ??= Get<Renderer>();
        if (!m_render) return;
        m_material = m_render.Material;
        m_material.Texture?.Repeat = true;
        ScrollUVManager.current.AddComponent(m_material, new(scrollSpeedX, scrollSpeedY));
    }

    protected override void OnDisabled() => ScrollUVManager.current.RemoveComponent(m_material);
}
