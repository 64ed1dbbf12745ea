/*
 * Copies the key's string into the label on its node at each pull.
 */
namespace Skarn.Client;

/// <summary>Shows a text.</summary>
public sealed class BindStringValueToText : KeyBinder
{
    protected override void Pull(IBindableDataProvider provider) => Get<Label>()?.text = provider.GetString(key);
}
