/*
 * Flattens the groups of the bullet table into one dictionary by asset name; the key of a group
 * plays no part in the lookup.
 */
namespace Skarn.Client;

public sealed class BulletConfigDict : TableAsset<BulletConfigDict>
{
    public Group[] m_groups = [];

    readonly OrderedDictionary<string, BulletConfig> m_bulletDict = [];

    public sealed class Group
    {
        public string key = "";
        public BulletConfig?[] bullets = [];
    }

    public static Steps LoadDatabase() => Load("configs/bullets", "bullets");

    protected override void OnLoaded()
    {
        // For a name that occurs twice the later bullet wins, but it keeps the earlier one's place
        // in the order.
        foreach (var bullet in m_groups.SelectMany(group => group.bullets))
            if (bullet != null) m_bulletDict[bullet.Name] = bullet;
    }

    /// <summary>
    /// Builds a new array at each call.
    /// </summary>
    public BulletConfig[] bullets => [.. m_bulletDict.Values];

    public BulletConfig? GetBullet(string key) => m_bulletDict.GetValueOrDefault(key);
}
