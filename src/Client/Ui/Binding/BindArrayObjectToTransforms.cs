namespace Skarn.Client;

/// <summary>Shows view models in given places, one in each. Those without a place are not shown.</summary>
public sealed class BindArrayObjectToTransforms : ObjectBinder
{
    public List<Node> parentTransforms = [];

    protected override void Leave() => parentTransforms.ForEach(Clear);

    protected override void Pull(IBindableDataProvider provider)
    {
        if (prefab == null || provider.GetArrayData(key) is not { } elements) return;
        parentTransforms.ForEach(Clear);
        foreach (var (element, parent) in elements.Where(static element => element != null).Zip(parentTransforms)) Make(prefab, parent, element);
    }
}
