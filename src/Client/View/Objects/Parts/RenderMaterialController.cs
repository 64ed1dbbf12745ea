namespace Skarn.Client;

/// <summary>Changes the materials of a whole model: 0 are the normal ones, 1 the see-through ones, others as authored.</summary>
public sealed class RenderMaterialController : Component, ISetMaterialHandler
{
    /// <summary>Without authored ones, all renderers with what they have.</summary>
    public ChangeMaterialRenderItem[] m_changeMaterialRenderList = [];

    int m_materialIndex;

    [Authored]
    public sealed class ChangeMaterialRenderItem
    {
        public Renderer? render;
        public Material?[]? materials;
    }

    public int materialIndex => m_materialIndex;

    protected override void OnCreated()
    {
        if (m_changeMaterialRenderList.Length > 0) return;
        m_changeMaterialRenderList = [.. Node.GetAllBelow<Renderer>(includeInactive: true).Select(static render => new ChangeMaterialRenderItem { render = render, materials = [render.SharedMaterial] })];
    }

    // Its next user begins with the normal look.
    protected override void OnDisabled() => SetMaterial(0);

    public void SetMaterial(int index)
    {
        if (index == m_materialIndex) return;
        m_materialIndex = index;
        SetMaterialPlay(index);
    }

    /// <summary>For a while: <see cref="RestoreMaterialPlay"/> ends it.</summary>
    public void SetMaterialPlay(int index)
    {
        foreach (var item in m_changeMaterialRenderList)
            if (item.render && index >= 0 && item.materials?.ElementAtOrDefault(index) is { } material) item.render.SharedMaterial = material;
    }

    public void RestoreMaterialPlay() => SetMaterialPlay(m_materialIndex);

    public void SetMaterialFloat(string name, float value)
    {
        foreach (var item in m_changeMaterialRenderList)
            if (item.render) item.render.Material.Set(name, value);
    }
}
