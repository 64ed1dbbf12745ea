namespace Skarn.Client;

/// <summary>Gives a buffer to who touches it.</summary>
public sealed class bufferItemConfig : netItemConfig
{
    public string bufferKey = "";

    /// <summary>None for an unknown key: the item is there for its own sake.</summary>
    public BufferConfig? buffer => BufferConfigDict.current.Get(bufferKey);
}
