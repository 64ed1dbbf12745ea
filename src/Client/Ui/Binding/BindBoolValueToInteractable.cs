namespace Skarn.Client;

/// <summary>Switches the control beside it on and off.</summary>
public sealed class BindBoolValueToInteractable : FlagBinder
{
    protected override void Show(bool value) => Get<Selectable>()?.interactable = value;
}
