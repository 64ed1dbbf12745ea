namespace Skarn.Client;

/// <summary>Puts a copy of a template below its node when it wakes. In templates themselves a Use does the same.</summary>
public sealed class NestedPrefab : Component
{
    Node? m_prefab;

    public Template? prefab;

    protected override void OnCreated() => CreatePrefab();

    public void CreatePrefab()
    {
        if (prefab == null || m_prefab != null) return;
        m_prefab = prefab.Clone(Node);
        m_prefab.Name = "_Prefab";
    }
}
