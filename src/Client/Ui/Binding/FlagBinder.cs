/*
 * Passes the key's flag to Show, flipped by isInvert: true != true gives false.
 */
namespace Skarn.Client;

/// <summary>Follows a yes or no.</summary>
public abstract class FlagBinder : KeyBinder
{
    public bool isInvert;

    protected override void Pull(IBindableDataProvider provider) => Show(provider.GetBool(key) != isInvert);

    protected abstract void Show(bool value);
}
