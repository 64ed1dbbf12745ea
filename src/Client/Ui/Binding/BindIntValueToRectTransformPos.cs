/*
 * Places its rectangle by two whole numbers; a change of either key counts, and Pull reads both
 * anew.
 */
namespace Skarn.Client;

/// <summary>Moves its rectangle.</summary>
public sealed class BindIntValueToRectTransformPos : Binder
{
    public string xKey = "", yKey = "";

    public override bool CheckObserved(string key) => key == xKey || key == yKey;

    protected override void Pull(IBindableDataProvider provider) => Node.GetOrAdd<Rect>().anchoredPosition = new(provider.GetInt(xKey), provider.GetInt(yKey));
}
