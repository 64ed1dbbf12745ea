namespace Skarn.Client;

/// <summary>Shows a whole number between two ends.</summary>
public sealed class BindIntValueToSlider : SliderBinder
{
    protected override bool WholeNumbers => true;
}
