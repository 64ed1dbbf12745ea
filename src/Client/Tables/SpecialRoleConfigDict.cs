using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The models that a player can turn into.</summary>
public sealed class SpecialRoleConfigDict : TableAsset<SpecialRoleConfigDict>
{
    public SpecialRoleConfig[] m_items = [];

    readonly Dictionary<string, SpecialRoleConfig> m_itemDict = [];

    public static Steps LoadDatabase() => Load("configs/specialroles", "specialroles");

    protected override void OnLoaded()
    {
        foreach (var item in m_items) m_itemDict[item.Name] = item;
    }

    public SpecialRoleConfig[] items => m_items;

    /// <summary>All empty for an unknown name.</summary>
    public SpecialRoleConfig GetRole(string key) => m_itemDict.GetValueOrDefault(key);
}
