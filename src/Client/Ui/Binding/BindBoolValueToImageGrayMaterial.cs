/*
 * Gives each listed image the gray effect for true and none for false, replacing whatever effect
 * it had.
 */
namespace Skarn.Client;

/// <summary>Takes the colours out of images.</summary>
public sealed class BindBoolValueToImageGrayMaterial : FlagBinder
{
    public List<Image> images = [];

    protected override void Show(bool value)
    {
        foreach (var image in images)
            if (image) image.effect = value ? FlatEffect.Gray : FlatEffect.None;
    }
}
