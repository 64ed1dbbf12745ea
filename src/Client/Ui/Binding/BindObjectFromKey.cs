namespace Skarn.Client;

/// <summary>Lets everything else on its node and below follow a view model that the outer one holds.</summary>
public sealed class BindObjectFromKey : KeyBinder
{
    // All below has heard of it when this was bound, awake or not.
    protected override void OnCreated() { }

    protected override void Leave() => Hand(null);

    protected override void Pull(IBindableDataProvider provider) => Hand(provider.GetData(key));

    /// <summary>Without one all is shown empty, not as it was.</summary>
    void Hand(IBindableDataProvider? inner) => (inner ?? new BindableDataProvider()).BindTo(Node.SourcesBelow(except: this));
}
