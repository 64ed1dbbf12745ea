namespace Skarn.Client;

/// <summary>Which heroes the content has released.</summary>
public static class RoleOpenDatabase
{
    static readonly Dictionary<int, bool> m_roleOpenInfoDic = [];

    static RoleOpenDatabase() => Application.Ended += m_roleOpenInfoDic.Clear;

    public static void Add(int roleIndex, bool isOpen) => m_roleOpenInfoDic[roleIndex] = isOpen;
    public static void Add(string roleKey, bool isOpen) => Add(RoleKeyIndexDatabase.GetRoleIndex(roleKey), isOpen);

    public static bool CheckRoleIsOpen(int roleIndex) => m_roleOpenInfoDic.GetValueOrDefault(roleIndex);
    public static bool CheckRoleIsOpen(string roleKey) => CheckRoleIsOpen(RoleKeyIndexDatabase.GetRoleIndex(roleKey));
}
