namespace Skarn.Client;

/// <summary>How the qualities of skins look. The lobby's scene brings it.</summary>
public sealed class SkinQualityConfig : DataAsset
{
    public Look[] looks = [];

    public record struct Look(SkinQuality quality, Sprite? frame, Color color);

    protected override void OnLoaded()
    {
        foreach (var look in looks) SkinQualityDatabase.Add(look.quality, look.frame, look.color);
    }
}
