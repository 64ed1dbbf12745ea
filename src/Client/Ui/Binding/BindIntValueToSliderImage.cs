namespace Skarn.Client;

/// <summary>Shows a number as that many pictures.</summary>
public sealed class BindIntValueToSliderImage : KeyBinder
{
    protected override void Pull(IBindableDataProvider provider) => Get<SliderImage>()?.Value = provider.GetInt(key);
}
