namespace Skarn.Client;

/// <summary>Gives a buffer to who stands in it, and another to who leaves.</summary>
public sealed class regionBuffItemConfig : netItemConfig
{
    public BufferConfig? bufferConfig;
    public BufferConfig? leaveBufferConfig;

    /// <summary>Only players of this camp count; -1: all do.</summary>
    public int defaultCamp = -1;
}
