namespace Skarn.Client;

/// <summary>Gives the label beside it a font of the player's language.</summary>
public sealed class RichTextFontAssetWithKeyControl : Component
{
    public string fontName = "";

    protected override void OnCreated() => Refresh();

    public void Refresh()
    {
        if (fontName != "") Get<Label>()?.font = RichTextAssetManager.GetFontAsset(fontName);
    }
}
