namespace Skarn.Client;

/// <summary>Shows one view model as one thing below its node.</summary>
public sealed class BindObjectToChildren : ChoosingBinder
{
    Node? m_Instance;

    protected override void Leave() => Remove(m_Instance);

    protected override void Pull(IBindableDataProvider provider)
    {
        Remove(m_Instance);
        m_Instance = provider.GetData(key) is { } element && GetPrefab(element) is { } prefab ? Make(prefab, Node, element) : null;
    }
}
