namespace Skarn.Client;

/// <summary>One node of a player's tree.</summary>
public sealed class TalentItem(PlayerTalentData m_talentData, TalentItemConfig m_config, int[] m_connectItems)
{
    /// <summary>0 as long as it is not raised.</summary>
    public int level;

    public TalentItemConfig config => m_config;

    public bool fullLevel => level >= config.maxLevel;
    public bool anyConnectActive => m_connectItems.Any(id => m_talentData.GetLevel(id) > 0);

    /// <summary>Of all others.</summary>
    public bool allTalentFullLevel => m_talentData.items.All(item => item == this || item.fullLevel);

    /// <summary>Whether the player can raise it now. The server decides; this is for showing it.</summary>
    public bool canActive => isLevelReached && !fullLevel && m_talentData.remainTalentPoint > 0 && isLinkOpen;

    /// <summary>Neither raised nor to be had for points yet.</summary>
    public bool isClosed => level < 1 && !(isLevelReached && isLinkOpen);

    public bool isLevelReached => m_talentData.playerLevel >= config.openLevel;

    bool isLinkOpen => config.type switch
    {
        TalentItemType.Begin => true,
        TalentItemType.End => allTalentFullLevel,
        _ => anyConnectActive,
    };
}
