namespace Skarn.Client;

/// <summary>Sets the parameter of the animator beside it that has the name of the key.</summary>
public sealed class BindBoolValueToAnimator : FlagBinder
{
    protected override void Show(bool value) => Get<Animator>()?.SetBool(key, value);
}
