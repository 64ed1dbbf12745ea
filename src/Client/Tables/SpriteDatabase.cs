namespace Skarn.Client;

/// <summary>Icons that do not depend on the language: by the key of a group and a number.</summary>
public sealed class SpriteDatabase : TableAsset<SpriteDatabase>
{
    public SpriteGroup[] groups = [];

    readonly Dictionary<string, SpriteGroup> m_Groups = [];

    public static Steps LoadDatabase() => LoadOnce("sprites", "sprites");

    protected override void OnLoaded()
    {
        foreach (var group in groups)
        {
            m_Groups[group.key] = group;
            group.Load();
        }
    }

    public Sprite? GetSprite(string key, int index) => m_Groups.GetValueOrDefault(key)?.GetSprite(index);

    public sealed class SpriteGroup
    {
        /// <summary>For authors only.</summary>
        public string desc = "";
        public string key = "";
        public Sprite?[] sprites = [];

        /// <summary>Further ones by their numbers; they go before <see cref="sprites"/>.</summary>
        public SpriteItem[] indexSprites = [];

        /// <summary>For every number without a sprite.</summary>
        public Sprite? defaultSprite;

        readonly Dictionary<int, Sprite?> m_SpritesItem = [];

        public void Load()
        {
            m_SpritesItem.Clear();
            for (var i = 0; i < sprites.Length; i++) m_SpritesItem[i] = sprites[i];
            foreach (var item in indexSprites) m_SpritesItem[item.index] = item.sprite;
        }

        public Sprite? GetSprite(int index) => m_SpritesItem.GetValueOrDefault(index) ?? defaultSprite;
    }

    public sealed class SpriteItem
    {
        public int index;
        public Sprite? sprite;
    }
}
