namespace Skarn.Platform;

/// <summary>Small pictures that texts can show between their letters, by name or by number.</summary>
public sealed class SpriteSheet : DataAsset
{
    public Sprite[] sprites = [];

    internal Sprite? Find(ReadOnlySpan<char> key, bool byName)
    {
        if (!byName && int.TryParse(key, out var index)) return index >= 0 && index < sprites.Length ? sprites[index] : null;
        foreach (var sprite in sprites)
            if (key.SequenceEqual(sprite.Name)) return sprite;
        return null;
    }
}
