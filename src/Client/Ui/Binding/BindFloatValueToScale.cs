/*
 * Sets the local scale from one float; an axis switched off gets 1, so 2 without scaleY gives (2,
 * 1, 2).
 */
namespace Skarn.Client;

/// <summary>Makes its node larger and smaller.</summary>
public sealed class BindFloatValueToScale : KeyBinder
{
    public bool scaleX = true, scaleY = true, scaleZ = true;

    protected override void Pull(IBindableDataProvider provider)
    {
        var scale = provider.GetFloat(key);
        Node.LocalScale = new(scaleX ? scale : 1, scaleY ? scale : 1, scaleZ ? scale : 1);
    }
}
