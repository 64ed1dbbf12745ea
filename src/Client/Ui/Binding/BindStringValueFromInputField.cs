/*
 * Sends each edit to the bound view model's key and shows that key's value when it changes.
 */
namespace Skarn.Client;

/// <summary>Hands over what the player types.</summary>
public sealed class BindStringValueFromInputField : KeyBinder
{
    protected override bool PullsWhenBound => false;

    protected override void OnCreated()
    {
        if (Get<InputField>() is { } field)
        {
            field.SetSilently("");
            field.onChanged += text => m_Provider?.SetString(key, text);
        }
        base.OnCreated();
    }

    /// <summary>
    /// Binding does not pull here, so the former view model's text would otherwise stay.
    /// </summary>
    protected override void Leave() => Get<InputField>()?.SetSilently("");

    protected override void Pull(IBindableDataProvider provider) => Get<InputField>()?.SetSilently(provider.GetString(key));
}
