namespace Skarn.Client;

/// <summary>Shows the sprite of that number from a group of <see cref="SpriteDatabase"/>.</summary>
public sealed class BindIntValueToImage : KeyBinder
{
    public string spriteKey = "sprites";

    protected override void Pull(IBindableDataProvider provider) => Get<Image>()?.sprite = SpriteDatabase.current.GetSprite(spriteKey, provider.GetInt(key));
}
