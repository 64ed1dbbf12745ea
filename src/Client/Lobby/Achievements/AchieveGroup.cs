/*
 * Holds one group of the achievement table, either its own achievements or a row of sub groups, as
 * hasSubGroup decides. AchieveDatabase copies the groups when it is loaded, and the widgets query
 * those copies. The searches and counts go through QueryAchieves, which builds a new array on each
 * call, so no result is kept that could grow stale.
 */
namespace Skarn.Client;

/// <summary>Achievements that belong together, or groups of them.</summary>
public sealed class AchieveGroup : DataAsset
{
    [TextKey]
    public string title = "";
    public Sprite? icon;

    /// <summary>Of its bars.</summary>
    public Color labelColor = new(1, 0.92156863f, 0.015686275f);

    /// <summary>Then its own achievements are passed over.</summary>
    public bool hasSubGroup;
    public AchieveData?[] archieves = [];
    public AchieveGroup?[] subGroups = [];

    public AchieveGroup CreateInstance()
    {
        // A shallow copy still shares both arrays with its source. The one that QueryAchieves
        // reads is replaced by copied entries, empty places included.
        var copy = (AchieveGroup)MemberwiseClone();
        if (hasSubGroup) copy.subGroups = [.. subGroups.Select(static group => group?.CreateInstance())];
        else copy.archieves = [.. archieves.Select(static achieve => achieve?.CreateInstance())];
        return copy;
    }

    public AchieveData[] QueryAchieves(Func<AchieveData, bool>? filter = null)
    {
        // Reads one level down: a sub group gives its own archieves, even if it has sub groups
        // itself. Empty places are dropped here.
        var all = hasSubGroup ? subGroups.SelectMany(static group => group?.archieves ?? []) : archieves;
        return [.. all.OfType<AchieveData>().Where(filter ?? (static _ => true))];
    }

    /// <summary>What can be taken first, what is complete last.</summary>
    public AchieveData[] QuerySortedAchieves() => [.. QueryAchieves().OrderBy(static achieve => achieve.order)];

    public AchieveData? FindAchieve(int id) => Array.Find(QueryAchieves(), achieve => achieve.id == id);

    /// <summary>
    /// Each achievement is worth one point: 5 reached out of 12 show as 5/12.
    /// </summary>
    public int maxPoint => QueryAchieves().Length;
    public int curPoint => QueryAchieves(static achieve => achieve.isReached).Length;
}
