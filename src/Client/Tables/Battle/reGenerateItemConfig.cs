using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Gives a buffer and comes back after a time.</summary>
public sealed class reGenerateItemConfig : netItemConfig
{
    // Milliseconds.
    public int pickTime;
    public int reGenerateCd;
    public BufferConfig? buffer;
    public string timelineNoticeKey = "";

    /// <summary>Other items, by their names, that may come in its place; in percent.</summary>
    public ItemManager.reGenerateItem.RandomItemGroup[] m_randomGroups = [];
    public bool isCampFlag;
}
