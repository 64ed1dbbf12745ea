/*
 * Loads the buffer table and indexes it by asset name for Get, which returns null for an unknown
 * name.
 */
namespace Skarn.Client;

/// <summary>All buffers. Their names must differ.</summary>
public sealed class BufferConfigDict : TableAsset<BufferConfigDict>
{
    public BufferConfig?[] buffers = [];

    readonly Dictionary<string, BufferConfig> m_BufferDict = [];

    public static Steps LoadDatabase() => LoadOnce("configs/buffers", "buffers");

    protected override void OnLoaded()
    {
        // Empty slots are skipped; a second buffer of the same name makes Add throw.
        foreach (var buffer in buffers)
            if (buffer != null) m_BufferDict.Add(buffer.Name, buffer);
    }

    public BufferConfig? Get(string key) => m_BufferDict.GetValueOrDefault(key);
}
