namespace Skarn.Server;

/// <summary>A hero that may be played, and the numbers of its skins, from 1.</summary>
sealed record Hero(int Index, int[] Skins);

/// <summary>The heroes, by their numbers.</summary>
static class Heroes
{
    /// <summary>Those of new players: a tank, a shooter and a fighter, whom clients choose by themselves.</summary>
    public static readonly int[] First = [1, 2, 3];

    sealed record Role(int RoleIndex, Skin[] SkinDatas, bool IsOpen = true);

    sealed record Skin(int Index);

    public static readonly Hero[] All =
    [
        .. from role in Content.Read<Role>("roles")
           where role.Value.IsOpen
           orderby role.Value.RoleIndex
           select new Hero(role.Value.RoleIndex, [.. role.Value.SkinDatas.Select(static skin => skin.Index)]),
    ];
}
