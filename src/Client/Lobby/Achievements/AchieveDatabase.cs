namespace Skarn.Client;

/// <summary>All achievements. The one in use is a copy that knows how far the player is.</summary>
public sealed class AchieveDatabase : DataAsset
{
    static AchieveDatabase? s_current;
    static int m_refCount;

    static AchieveDatabase() => Application.Ended += static () =>
    {
        Forget();
        onLoaded = null;
    };

    public AchieveGroup?[] groups = [];

    /// <summary>Another table is in use. The lobby's scene brings a new one each time.</summary>
    public static event Action? onLoaded;

    /// <summary>The player has come further, or has completed one.</summary>
    public event Action? onChanged;

    /// <summary>Never none: an empty table stands in until one is loaded.</summary>
    public static AchieveDatabase current => s_current ??= new();

    public static bool loaded { get; private set; }

    /// <summary>Each load is given back by <see cref="Release"/>.</summary>
    public static Steps LoadDatabase()
    {
        m_refCount++;
        return loaded ? ContentTables.Nothing() : ContentTables.Load<AchieveDatabase>("achieve", "achieves", static table =>
        {
            if (table == null)
            {
                Logger.Error("读取 AchieveDatabase AB包失败！！ achieves in Assetbundle achieve Failed!");
                return;
            }
            s_current = table.CreateInstance();
            loaded = true;
            Logger.Debug("装载AchieveDatabase");
            onLoaded?.Invoke();
        });
    }

    public static void Release()
    {
        if (!loaded || --m_refCount > 0) return;
        Forget();
        Logger.Debug("释放AchieveDatabase");
    }

    static void Forget() => (s_current, m_refCount, loaded) = (null, 0, false);

    public AchieveDatabase CreateInstance()
    {
        var copy = new AchieveDatabase { groups = [.. groups.Select(static group => group?.CreateInstance())] };
        foreach (var achieve in copy.allAchieves) achieve.onChanged += copy.OnAchieveChanged;
        return copy;
    }

    public AchieveData[] allAchieves => [.. groups.OfType<AchieveGroup>().SelectMany(static group => group.QueryAchieves())];

    public bool anyCanComplete => Array.Exists(allAchieves, static achieve => achieve.canComplete);

    public AchieveData? FindAchieve(int id) => Array.Find(allAchieves, achieve => achieve.id == id);

    public int GetMaxAchievementValue() => allAchieves.Length;
    public int GetCurAchievementValue() => allAchieves.Count(static achieve => achieve.isReached);

    public void OnAchieveChanged(AchieveData? achieve) => onChanged?.Invoke();
}
