namespace Skarn.Client;

/// <summary>Shows or hides the image beside it.</summary>
public sealed class BindBoolValueToImageEnable : FlagBinder
{
    protected override void Show(bool value) => Get<Image>()?.Enabled = value;
}
