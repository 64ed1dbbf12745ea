namespace Skarn.Client;

/// <summary>Writes a fixed number into the view model, such as the page that a template stands for.</summary>
public sealed class ModelIntValue : KeyBinder
{
    public int value;

    protected override void Pull(IBindableDataProvider provider) => provider.SetInt(key, value);
}
