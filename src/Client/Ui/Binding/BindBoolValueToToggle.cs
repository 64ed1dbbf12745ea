namespace Skarn.Client;

/// <summary>Keeps a toggle and a flag the same, whichever of them changes.</summary>
public sealed class BindBoolValueToToggle : KeyBinder
{
    /// <summary>Whether the toggle changes the flag.</summary>
    public bool isModel = true;

    protected override void OnCreated()
    {
        Get<Toggle>()?.onChanged += value =>
        {
            if (isModel) m_Provider?.SetBool(key, value);
        };
        base.OnCreated();
    }

    protected override void Pull(IBindableDataProvider provider) => Get<Toggle>()?.isOn = provider.GetBool(key);
}
