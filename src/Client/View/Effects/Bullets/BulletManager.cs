using System.Numerics;

namespace Skarn.Client;

/// <summary>Shows bullets. Each skin has its own: a <see cref="BulletComponent"/> for each kind shows all of them.</summary>
public sealed class BulletManager : WorldSystem
{
    Node m_transform = null!;
    int m_nextID;
    readonly OrderedDictionary<string, BulletComponent> m_bulletControllers = [];

    /// <summary>The keys of bullets that are told of again: by their number in the view, or one of <see cref="GetNextID"/>.</summary>
    readonly Dictionary<int, string> m_bullets = [];
    readonly Dictionary<string, BulletEffect> m_simpleEffects = [];
    (int Id, double Time) m_lastHit = (-1, 0);

    public static BulletManager? current => World.GetCurrentSystem<BulletManager>();

    public static string GetBulletKey(string roleKey, int skinIndex, string name) => $"{roleKey}_{skinIndex}_{name}";

    /// <summary>For a bullet that only the view knows.</summary>
    public int GetNextID() => m_nextID++;

    public string GetBullet(int id) => m_bullets.GetValueOrDefault(id, "");

    public override void OnCreate()
    {
        enabled = ready = true;
        m_transform = new("Bullet Manager Root");
        PreCreateBullets();
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop += Dispose;
        battle.onPause += Dispose;
    }

    public override void OnDestroy()
    {
        Dispose();
        m_transform.Destroy();
    }

    public override void OnUpdate()
    {
        foreach (var controller in m_bulletControllers.Values) controller.UpdateBullets();
    }

    /// <summary>So that no first shot is late.</summary>
    public void PreCreateBullets()
    {
        foreach (var key in BulletVisualConfig.GetAllBulletKeys()) GetController(key);
    }

    /// <summary>Ends everything that flies or bursts; the next bullet of each kind begins anew.</summary>
    public void Dispose()
    {
        foreach (var controller in m_bulletControllers.Values) controller.Dispose();
        m_bulletControllers.Clear();
        foreach (var effect in m_simpleEffects.Values) effect.Destroy();
        m_simpleEffects.Clear();
    }

    /// <summary>None for a key that nobody has registered.</summary>
    public BulletComponent? GetController(string key)
    {
        if (m_bulletControllers.TryGetValue(key, out var known)) return known;
        if (BulletVisualConfig.Get(key) is not { } config || BulletVisualConfig.GetBulletMaxCount(key) is not (> 0 and var maxCount)) return null;
        return m_bulletControllers[key] = new(config, maxCount, m_transform, this);
    }

    // ---- effects of firing, hitting and missing, which bullets with the same templates share

    public BulletEffect? GetSimpleEffect(string key) => m_simpleEffects.GetValueOrDefault(key);

    public void AddSimpleEffect(string key, BulletEffect effect) => m_simpleEffects.TryAdd(key, effect);

    // ---- bullets

    public void CreateFly(Node? go, string key, int id, Vector3 position, Quaternion rotation, float speed)
    {
        if (go is null || key == "") return;
        m_bullets[id] = key;
        GetController(key)?.Fire(id, position, rotation, speed);
    }

    public void CreateBoomerangFly(Node? go, string key, int id, Vector3 position, Quaternion rotation, Vector3 targetPos, float speed)
    {
        if (go is null || key == "") return;
        m_bullets[id] = key;
        GetController(key)?.Fire(go, id, position, rotation, speed, targetPos);
    }

    public void BackFlyBoomerang(int id) => GetController(GetBullet(id))?.FlyBack(id);

    public void CreateLink(Node? go, string key, Vector3 position, Quaternion rotation)
    {
        if (go is not null) GetController(key)?.Fire(go, position, rotation);
    }

    public void DestroyLink(Node? go, string key)
    {
        if (go is not null) GetController(key)?.Destroy(go);
    }

    public void CreateRay(Node? go, string key, Vector3 position, Quaternion rotation, Vector3 targetPos)
    {
        if (go is not null) GetController(key)?.Fire(go, position, rotation, targetPos);
    }

    public void CreateTrace(Node? go, string key, Vector3 position, Quaternion rotation, Node? target, float prepareTime, float hitTime)
    {
        if (go is not null && target is not null) GetController(key)?.Fire(go, position, rotation, target, prepareTime, hitTime);
    }

    public void CreatePos(Node? go, string key, Vector3 position)
    {
        if (go is not null) GetController(key)?.Fire(go, position);
    }

    /// <summary>A bullet that hits many at once bursts once.</summary>
    public void HitFly(int id)
    {
        if (m_lastHit == (id, Time.Now)) return;
        m_lastHit = (id, Time.Now);
        GetController(GetBullet(id))?.Hit(id);
    }

    public void MissFly(int id) => GetController(GetBullet(id))?.Miss(id);

    public void DestroyFly(int id)
    {
        if (m_bullets.Remove(id, out var key)) GetController(key)?.Destroy(id);
    }

    public void Hit(string key, Vector3 position, Quaternion rotation) => GetController(key)?.Hit(position, rotation);
}
