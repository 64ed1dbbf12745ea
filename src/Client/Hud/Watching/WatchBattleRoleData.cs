/*
 * Presents one player as an entry in the list of those to watch. Kills and death are kept as
 * copies, which Update compares with the player's attributes so that only real changes are
 * announced; name and icon are read when asked for. A click goes to the action handed in, and the
 * owner of the list sets IsSelected.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>A player who can be watched while he is alive.</summary>
public sealed class WatchBattleRoleData(WatchBattleManager.Component role, bool isSelected, BindAction onSelect) : BindableDataProvider
{
    int m_KillCount = ReadKills(role);
    bool m_IsDead = !role.IsAlive;

    public bool IsSelected
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SetChanged("IsSelected");
        }
    } = isSelected;

    static int ReadKills(WatchBattleManager.Component role) => (int)role.clientObject.QueryAttr(Attr.killCount);

    public void Update()
    {
        // One value says dead and the other alive, so equal means outdated: stored false with
        // IsAlive false is a player who has just died.
        if (m_IsDead == role.IsAlive)
        {
            m_IsDead = !role.IsAlive;
            SetChanged("IsDead");
        }
        if (m_KillCount == ReadKills(role)) return;
        m_KillCount = ReadKills(role);
        SetChanged("Kill");
    }

    public override string GetString(string key) => key switch
    {
        "ID" => role.id.ToString(),
        "Name" => TextManager.WithoutTags((string)role.clientObject.QueryAttr(Attr.name)),
        "Kill" => m_KillCount.ToString(),
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? RoleIconDatabase.GetHeadIcon((int)role.clientObject.QueryAttr(Attr.heroIndex), 1) : null;

    public override bool GetBool(string key) => key switch
    {
        "IsDead" => m_IsDead,
        "IsSelected" => IsSelected,
        _ => false,
    };

    public override BindAction? GetAction(string key) => key == "Select" ? onSelect : null;
}
