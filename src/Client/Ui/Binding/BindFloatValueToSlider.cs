namespace Skarn.Client;

/// <summary>The same for a slider that stops anywhere; its values come as whole numbers, too.</summary>
public sealed class BindFloatValueToSlider : SliderBinder
{
    protected override bool WholeNumbers => false;
}
