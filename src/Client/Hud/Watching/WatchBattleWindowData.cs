/*
 * Holds the entries for the players and passes a choice on to the WatchBattleManager. RefreshRoles
 * builds the list anew when players come or go, and Update lets each entry look for changes in
 * between.
 */
namespace Skarn.Client;

public sealed class WatchBattleWindowData : BindableDataProvider
{
    readonly List<WatchBattleRoleData> m_Roles = [];

    /// <summary>Whether the list is folded out.</summary>
    bool m_IsShow = true;

    public void RefreshRoles()
    {
        // New entries take their mark from the manager's current target, so a rebuild keeps the
        // selection.
        m_Roles.Clear();
        if (WatchBattleManager.current is { } watching)
            foreach (var role in watching.roles) m_Roles.Add(new(role, role.id == watching.watchTargetID, Select));
        SetChanged("Roles");
    }

    public void Update()
    {
        foreach (var role in m_Roles) role.Update();
    }

    void Select(string id)
    {
        if (WatchBattleManager.current is not { } watching) return;
        // Somebody who is out cannot be watched: the camera stays, and so does the mark.
        watching.SelectRole(int.Parse(id));
        // Compared as text, since an entry gives its number only as a string.
        foreach (var role in m_Roles) role.IsSelected = role.GetString("ID") == $"{watching.watchTargetID}";
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Roles" ? m_Roles : null;

    public override bool GetBool(string key) => key == "IsShow" && m_IsShow;

    public override void SetBool(string key, bool value)
    {
        // Writing the same value again announces nothing, so a bound switch cannot set itself off.
        if (key != "IsShow" || m_IsShow == value) return;
        m_IsShow = value;
        SetChanged(key);
    }

    public override BindAction? GetAction(string key) => key == "Exit" ? static _ => WatchBattleManager.current?.ExitBattle() : null;
}
