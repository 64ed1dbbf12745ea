namespace Skarn.Client;

/// <summary>Pictures with words in them, by key in the player's language. They are loaded when they are first asked for.</summary>
public static class SpriteAssetManager
{
    /// <summary>None for a key that has no picture.</summary>
    static readonly Dictionary<string, Sprite?> m_Sprites = [];

    static SpriteAssetManager() => Application.Ended += m_Sprites.Clear;

    public static string GetAssetBundleName() => "config/ui/sprite/" + Language.currentLanguage.ToLowerInvariant();

    public static void GetSpriteAsset(string? key, Image? image) => GetSpriteAsset(key, image, sprite => image!.sprite = sprite);
    public static void GetSpriteAsset(string? key, SpriteRenderer? image) => GetSpriteAsset(key, image, sprite => image!.Sprite = sprite);

    /// <summary>What the target shows stays until the load has ended.</summary>
    static void GetSpriteAsset(string? key, Component? target, Action<Sprite?> show)
    {
        if (!target) return;
        if (string.IsNullOrEmpty(key)) show(null);
        else if (m_Sprites.TryGetValue(key, out var sprite)) show(sprite);
        else CoroutineHandler.StartStaticCoroutine(LoadSprite(key, target, show));
    }

    static Steps LoadSprite(string key, Component target, Action<Sprite?> show)
    {
        var bundle = GetAssetBundleName();
        var load = AssetBundleManager.LoadAssetAsync(bundle, key, typeof(Sprite));
        yield return load;
        var sprite = load.GetAsset<Sprite>();
        if (target) show(sprite);
        m_Sprites[key] = sprite;
        yield return Wait.EndOfFrame;
        AssetBundleManager.UnloadAssetBundle(bundle);
    }
}
