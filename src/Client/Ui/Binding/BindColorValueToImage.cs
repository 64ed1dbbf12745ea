namespace Skarn.Client;

/// <summary>Colours the image beside it.</summary>
public sealed class BindColorValueToImage : KeyBinder
{
    protected override void Pull(IBindableDataProvider provider) => Get<Image>()?.color = provider.GetColor(key);
}
