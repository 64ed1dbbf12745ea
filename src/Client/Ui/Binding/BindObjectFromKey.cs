namespace Skarn.Client;

/// <summary>Binds its node and all below to a view model that the outer one holds.</summary>
public sealed class BindObjectFromKey : KeyBinder
{
    protected override void Pull(IBindableDataProvider provider) => provider.GetData(key)?.BindDataToGameObject(Node);
}
