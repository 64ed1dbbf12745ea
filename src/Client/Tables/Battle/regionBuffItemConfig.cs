namespace Skarn.Client;

/// <summary>Gives a buffer to who stands in it, and another to who leaves.</summary>
public sealed class regionBuffItemConfig : netItemConfig
{
    public BufferConfig? bufferConfig;
    public BufferConfig? leaveBufferConfig;

    /// <summary>Only players of this camp count. Nobody has -1: then whatever puts the region up must say whose it is.</summary>
    public int defaultCamp = -1;
}
