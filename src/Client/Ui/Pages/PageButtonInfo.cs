namespace Skarn.Client;

/// <summary>The looks that a <see cref="PageContainer"/> gives its tabs.</summary>
[Authored]
public sealed class PageButtonInfo
{
    public Sprite? unselectImage, selectImage;
    public Color unselectColor, selectColor;
    public Color fontUnselectColor, fontSelectColor;
    public int fontSize;
}
