namespace Skarn.Client;

/// <summary>Shows view models as that many things below its node. They are made anew whenever the value changes; what else stands there goes.</summary>
public sealed class BindArrayObjectToChildren : ChoosingBinder
{
    protected override void Leave() => Clear(Node);

    protected override void Pull(IBindableDataProvider provider)
    {
        if (provider.GetArrayData(key) is not { } elements) return;
        Clear(Node);
        foreach (var element in elements)
            if (element != null && GetPrefab(element) is { } prefab) Make(prefab, Node, element);
    }
}
