namespace Skarn.Client;

/// <summary>Colours the text beside it.</summary>
public sealed class BindColorValueToLabel : KeyBinder
{
    protected override void Pull(IBindableDataProvider provider) => Get<Label>()?.color = provider.GetColor(key);
}
