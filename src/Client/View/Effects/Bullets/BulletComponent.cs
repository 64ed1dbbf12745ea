using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// All bullets of one kind of one skin: fires, hits and misses with light and noise, and leaves the flight to the
/// <see cref="BulletRuntime"/> of its <see cref="BulletBehaviour"/>.
/// </summary>
public sealed class BulletComponent
{
    /// <summary>Who flies away from the view this straight is not worth showing: the cosine of 60 degrees.</summary>
    const float AwayFromView = 0.5f;

    readonly BulletManager m_manager;
    readonly string m_fireKey, m_hitKey, m_missKey;
    readonly string m_fireSound, m_hitSound, m_missSound;
    readonly BulletRuntime? m_runtime;

    public BulletComponent(BulletVisualConfig data, int maxCount, Node root, BulletManager bulletManager)
    {
        m_manager = bulletManager;
        (m_fireSound, m_hitSound, m_missSound) = (data.fireSound, data.hitSound, data.missSound);
        m_fireKey = Share(data.firePrefab);
        m_hitKey = Share(data.hitPrefab);
        m_runtime = CreateRuntime(data, maxCount, root);
        m_missKey = Share(data.missPrefab);

        string Share(Node? template)
        {
            if (!template) return "";
            if (m_manager.GetSimpleEffect(template.Name) is null) m_manager.AddSimpleEffect(template.Name, new(template, root, maxCount));
            return template.Name;
        }
    }

    /// <summary>None without a template: then only light and noise of the shot are left.</summary>
    BulletRuntime? CreateRuntime(BulletVisualConfig data, int maxCount, Node root)
    {
        if (data.bulletBehaviour is BulletBehaviour.FlySimple or BulletBehaviour.Boomerang)
        {
            if (!data.simpleBulletPrefab || data.simpleBulletPrefab.Clone(root).Get<ParticleSystem>() is not { } particles) return null;
            return data.bulletBehaviour == BulletBehaviour.FlySimple ? new FlySimpleBulletRuntime(maxCount, particles) : new BoomerangBulletRuntime(maxCount, particles);
        }
        if (data.prefabKey == "") return null;
        ObjectPoolDatabase.PreCreate(data.prefabKey, data.maxCount);
        return data.bulletBehaviour switch
        {
            BulletBehaviour.Fly => new FlyBulletRuntime(maxCount, data.prefabKey, data.state, data.bulletSound),
            BulletBehaviour.Link => new LinkBulletRuntime(data.prefabKey, data.state),
            BulletBehaviour.Ray => new RayBulletRuntime(data.prefabKey, data.state),
            BulletBehaviour.Pos => new PosBulletRuntime(maxCount, data.prefabKey),
            BulletBehaviour.Trace => new TraceBulletRuntime(maxCount, data.prefabKey, this, data.state),
            _ => null,
        };
    }

    // ---- firing, one for each kind of bullet

    /// <summary>Straight on.</summary>
    public void Fire(int id, Vector3 position, Quaternion rotation, float speed)
    {
        DoFire(position, rotation);
        if (m_runtime is StraightBulletRuntime flight && CanComeIntoView(position, rotation)) flight.Fire(id, position, rotation, speed);
    }

    /// <summary>There and back.</summary>
    public void Fire(Node go, int id, Vector3 position, Quaternion rotation, float speed, Vector3 targetPos)
    {
        DoFire(position, rotation);
        (m_runtime as BoomerangBulletRuntime)?.Fire(id, go, position, rotation, speed, targetPos);
    }

    /// <summary>A tie.</summary>
    public void Fire(Node go, Vector3 position, Quaternion rotation)
    {
        DoFire(position, rotation);
        (m_runtime as LinkBulletRuntime)?.Fire(go);
    }

    /// <summary>A ray.</summary>
    public void Fire(Node go, Vector3 position, Quaternion rotation, Vector3 targetPosition)
    {
        DoFire(position, rotation);
        (m_runtime as RayBulletRuntime)?.Fire(go, targetPosition);
    }

    /// <summary>After a target.</summary>
    public void Fire(Node go, Vector3 position, Quaternion rotation, Node target, float prepareTime, float hitTime)
    {
        DoFire(position, rotation);
        (m_runtime as TraceBulletRuntime)?.Fire(go, position, rotation, target, prepareTime, hitTime);
    }

    /// <summary>On a place. The shot is seen at the shooter.</summary>
    public void Fire(Node go, Vector3 position)
    {
        DoFire(go.Position, go.Rotation);
        (m_runtime as PosBulletRuntime)?.Fire(position);
    }

    void DoFire(Vector3 position, Quaternion rotation) => Show(m_fireKey, m_fireSound, position, rotation);

    static bool CanComeIntoView(Vector3 position, Quaternion rotation)
    {
        if (VisualManager.CheckInView(position, 0)) return true;
        var outward = position - (ProximityCheckManager.current?.centerPosition ?? Vector3.Zero);
        return Vector3.Dot(Vector3.Transform(Vector3.UnitZ, rotation), Vector3.Normalize(outward)) <= AwayFromView;
    }

    // ---- what becomes of them

    public void FlyBack(int id) => (m_runtime as BoomerangBulletRuntime)?.FlyBack(id);

    public void Hit(int id)
    {
        if (m_runtime?.GetPositionAndRotation(id, out var position, out var rotation) == true) Hit(position, rotation);
    }

    public void Hit(Vector3 position, Quaternion rotation) => Show(m_hitKey, m_hitSound, position, rotation);

    /// <summary>Boomerangs do not show it: whoever catches his own has missed, too.</summary>
    public void Miss(int id)
    {
        if (m_runtime is StraightBulletRuntime flight && flight.GetPositionAndRotation(id, out var position, out var rotation)) Miss(position, rotation);
    }

    public void Miss(Vector3 position, Quaternion rotation) => Show(m_missKey, m_missSound, position, rotation);

    /// <summary>What cannot be seen may still be heard.</summary>
    void Show(string effect, string sound, Vector3 position, Quaternion rotation)
    {
        if (sound != "") EffectAudioManager.current?.Play(sound, position, rotation);
        if (effect != "" && VisualManager.CheckInView(position, 0)) m_manager.GetSimpleEffect(effect)?.Emit(position, rotation);
    }

    public void Destroy(int id) => m_runtime?.Destroy(id);

    public void Destroy(Node go) => (m_runtime as LinkBulletRuntime)?.Destroy(go);

    public void UpdateBullets() => m_runtime?.OnUpdate();

    public void Dispose() => m_runtime?.Dispose();
}
