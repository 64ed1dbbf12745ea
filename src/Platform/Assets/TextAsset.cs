namespace Skarn.Platform;

/// <summary>Plain text as it was written.</summary>
public sealed class TextAsset(string text) : Asset
{
    public string Text => text;
}
