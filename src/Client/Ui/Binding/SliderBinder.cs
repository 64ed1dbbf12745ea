/*
 * Shows one value between two others, pulling all three when any of their keys changes.
 */
namespace Skarn.Client;

public abstract class SliderBinder : Binder
{
    public string minKey = "", valueKey = "", maxKey = "";

    protected abstract bool WholeNumbers { get; }

    public override bool CheckObserved(string key) => key == minKey || key == valueKey || key == maxKey;

    protected override void OnCreated()
    {
        Get<Slider>()?.wholeNumbers = WholeNumbers;
        base.OnCreated();
    }

    protected override void Pull(IBindableDataProvider provider)
    {
        if (Get<Slider>() is not { } slider) return;
        // The ends come first: a slider still holding the former range could cut the new value.
        slider.minValue = provider.GetInt(minKey);
        slider.maxValue = provider.GetInt(maxKey);
        slider.value = provider.GetInt(valueKey);
    }
}
