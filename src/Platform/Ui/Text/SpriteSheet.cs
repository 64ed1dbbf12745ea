namespace Skarn.Platform;

/// <summary>Small pictures that texts can show between their letters, by name or by number.</summary>
public sealed class SpriteSheet : DataAsset
{
    public Sprite[] sprites = [];
    /// <summary>What texts call them, in their order; their own names when there are none.</summary>
    public string[] names = [];

    public bool Has(string name) => Find(name, byName: true) != null;

    internal Sprite? Find(ReadOnlySpan<char> key, bool byName)
    {
        if (!byName && int.TryParse(key, out var number)) return number >= 0 && number < sprites.Length ? sprites[number] : null;
        for (var index = 0; index < sprites.Length; index++)
            if (key.SequenceEqual(index < names.Length ? names[index] : sprites[index].Name)) return sprites[index];
        return null;
    }
}
