namespace Skarn.Client;

/// <summary>What one kind of bullet of a skin looks and sounds like. Everything may be missing.</summary>
public sealed class BulletVisualConfig : DataAsset
{
    static readonly OrderedDictionary<string, BulletVisualConfig> m_bulletAssets = [];

    /// <summary>Skins that several players have register theirs as often, and get as many bullets.</summary>
    static readonly Dictionary<string, int> m_bulletMaxCounts = [];

    static BulletVisualConfig() => Application.Ended += Clear;

    public BulletBehaviour bulletBehaviour;

    // Their particles come in bursts, one set each time.
    public Node? firePrefab;
    public Node? hitPrefab;
    public Node? missPrefab;

    public string fireSound = "";
    public string hitSound = "";
    public string missSound = "";

    /// <summary>Follows the bullet.</summary>
    public string bulletSound = "";
    public SoundClip? fireClip;
    public SoundClip? hitClip;
    public SoundClip? missClip;
    public SoundClip? bulletClip;

    /// <summary>The bullet itself, unless it is a single particle, and the key under which the pool keeps it.</summary>
    public Node? bulletPrefab;
    public string prefabKey = "";

    /// <summary>The bullet's particle, for the kinds that are one.</summary>
    public Node? simpleBulletPrefab;

    /// <summary>At once.</summary>
    public int maxCount = 50;

    /// <summary>For a <see cref="PlayStateBehaviour"/> of the bullet.</summary>
    public int state;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    public static void Clear()
    {
        m_bulletAssets.Clear();
        m_bulletMaxCounts.Clear();
    }

    /// <summary>The first of a key stays.</summary>
    public static void Add(string key, BulletVisualConfig? asset)
    {
        if (key == "" || asset == null) return;
        asset.OnAdd();
        m_bulletAssets.TryAdd(key, asset);
        m_bulletMaxCounts[key] = GetBulletMaxCount(key) + asset.maxCount;
    }

    public static BulletVisualConfig? Get(string key) => m_bulletAssets.GetValueOrDefault(key);

    public static int GetBulletMaxCount(string key) => m_bulletMaxCounts.GetValueOrDefault(key);

    public static string[] GetAllBulletKeys() => [.. m_bulletAssets.Keys];

    public void OnAdd()
    {
        ObjectPoolDatabase.Add(prefabKey, bulletPrefab);
        AudioDatabase.Add(fireSound, fireClip);
        AudioDatabase.Add(missSound, missClip);
        AudioDatabase.Add(hitSound, hitClip);
        AudioDatabase.Add(bulletSound, bulletClip);
    }
}
