namespace Skarn.Client;

/// <summary>Which heroes belong to which class, and the orders in which lists show heroes.</summary>
public static class RoleTypeDatabase
{
    static readonly Dictionary<RoleType, List<int>> m_typeRoles = [];
    static readonly Dictionary<int, RoleType> m_roleTypes = [];

    static RoleTypeDatabase() => Application.Ended += static () =>
    {
        m_typeRoles.Clear();
        m_roleTypes.Clear();
    };

    /// <summary>A hero whose class changes stays in the list of the old one too.</summary>
    public static void Add(RoleType type, int roleIndex)
    {
        m_roleTypes[roleIndex] = type;
        if (!m_typeRoles.TryGetValue(type, out var roles)) m_typeRoles[type] = roles = [];
        if (!roles.Contains(roleIndex)) roles.Add(roleIndex);
    }

    public static RoleType GetType(int roleIndex) => m_roleTypes.GetValueOrDefault(roleIndex);

    public static int[] GetRoleIndexs(RoleType type, Func<int, bool>? filterFunc = null) =>
        [.. m_typeRoles.GetValueOrDefault(type, []).Where(role => filterFunc?.Invoke(role) ?? true)];

    public static int[] GetRoles(RoleType type, Func<int, bool>? filterFunc = null) => GetRoleIndexs(type, filterFunc);

    /// <summary>By number.</summary>
    public static int[] GetAllRoleIndexs(Func<int, bool>? filterFunc = null) => [.. GetAllRoles(filterFunc).Order()];

    /// <summary>Class by class.</summary>
    public static int[] GetAllRoles(Func<int, bool>? filterFunc = null) =>
        [.. Enumerable.Range(0, (int)RoleType.count).SelectMany(type => GetRoleIndexs((RoleType)type, filterFunc))];

    /// <summary>What the player owns, then what is open, then the rest.</summary>
    public static int[] SortRoleIndexs(int[] roles) => [.. roles.OrderBy(role => UtilFunc.HasHero(role) ? 0 : RoleOpenDatabase.CheckRoleIsOpen(role) ? 1 : 2)];

    public static int[] SortAllRoleIndexs() => SortRoleIndexs(GetAllRoleIndexs());

    /// <summary>What the player owns, then the rest.</summary>
    public static int[] SortRoles(int[] roles) => [.. roles.OrderBy(role => !UtilFunc.HasHero(role))];
}
