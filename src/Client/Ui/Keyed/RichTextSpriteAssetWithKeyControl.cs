namespace Skarn.Client;

/// <summary>Gives the label beside it the little pictures that its text names.</summary>
public sealed class RichTextSpriteAssetWithKeyControl : Component
{
    public string spriteName = "";

    protected override void OnCreated() => Refresh();

    public void Refresh()
    {
        if (spriteName != "" && Get<Label>() is { rich: true } label) label.sprites = RichTextAssetManager.GetSpriteAsset(spriteName);
    }
}
