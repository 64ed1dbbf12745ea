namespace Skarn.Client;

/// <summary>Switches its node on and off.</summary>
public sealed class BindBoolValueToActive : FlagBinder
{
    protected override void Show(bool value) => Node.Active = value;
}
