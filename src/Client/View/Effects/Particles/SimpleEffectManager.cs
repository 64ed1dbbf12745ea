using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Shows small effects that are one particle each: all of a key share one particle system. Whoever wants one only asks for it;
/// <c>SimpleEffectManager.Requests.cs</c> makes at most one of each kind in a frame.
/// </summary>
public sealed partial class SimpleEffectManager : Component, IPreloadHandle
{
    public const int ERROR_ID = -1;

    /// <summary>What an effect flies from and to: a point, or an object wherever it is.</summary>
    public enum FlyType { P2P, P2O, O2P, O2O }

    static SimpleEffectManager? s_current;

    public SimpleEffectVisualSetting? visualSetting;

    Node m_transform = null!;
    int m_nextId;

    /// <summary>None outside battles.</summary>
    public static SimpleEffectManager? current => s_current ? s_current : null;

    public float Progress { get; private set; }

    protected override void OnCreated()
    {
        if (visualSetting == null)
        {
            Enabled = false;
            return;
        }
        s_current = this;
        m_transform = new("Simple Effect Root");
        if (SimClientManager.Instance is { } battle) battle.onClear += Clear;
        Register();
    }

    protected override void OnDestroyed() => m_transform?.Destroy();

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        visualSetting!.OnAdd();
        Progress = 1;
        yield break;
    }

    public float GetFlyTime(string key) => SimpleEffectDatabase.GetFlyTime(key);
    public Node? GetPrefab(string key) => SimpleEffectDatabase.GetPrefab(key);
    public bool HasEffectAudio(string key) => SimpleEffectDatabase.HasEffectAudio(key);
    public int GetNextID() => ++m_nextId;

    // ---- what others ask for; without a key nothing

    /// <summary>Stays on the point for as long as its particle lives, the owner has a model and nobody destroys it.</summary>
    public int CreateObjectOn(int ownerId, string key, Node? point)
    {
        if (key == "") return ERROR_ID;
        var id = GetNextID();
        m_CreateObjectOnRequestQueue.Enqueue(new(id, ownerId, key, point));
        return id;
    }

    public void DestroyObjectOn(int id)
    {
        if (id == ERROR_ID) return;
        foreach (var waiting in m_CreateObjectOnRequestQueue)
        {
            if (waiting.id != id) continue;
            m_canceled.Add(id);
            return;
        }
        m_DestroyObjectOnRequestQueue.Enqueue(id);
    }

    /// <summary>Where the point is now, unless its owner is hidden.</summary>
    public void CreateObjectPosition(int ownerId, string key, Node? point)
    {
        if (key != "") m_CreateObjectPositionRequestQueue.Enqueue(new(ERROR_ID, ownerId, key, point));
    }

    public void CreateSceneEffect(string key, Vector3 point)
    {
        if (key != "") m_CreateSceneEffectRequestQueue.Enqueue(new(key, point, null));
    }

    public void CreateSceneEffect(string key, Vector3 point, Quaternion rotation)
    {
        if (key != "") m_CreateSceneEffectRequest2Queue.Enqueue(new(key, point, rotation));
    }

    // Flights last some seconds, or as long as the template's speed needs when the time is 0.

    public void CreateFlyP2P(string key, Vector3 start, Vector3 end, float flyTime) => CreateFly(FlyType.P2P, new(key, start, null, end, null, flyTime));

    public void CreateFlyP2O(string key, Vector3 start, Node? target, float flyTime)
    {
        if (target) CreateFly(FlyType.P2O, new(key, start, null, default, target, flyTime));
    }

    public void CreateFlyO2P(string key, Node? source, Vector3 end, float flyTime)
    {
        if (source) CreateFly(FlyType.O2P, new(key, default, source, end, null, flyTime));
    }

    public void CreateFlyO2O(string key, Node? source, Node? target, float flyTime)
    {
        if (source && target) CreateFly(FlyType.O2O, new(key, default, source, default, target, flyTime));
    }

    void CreateFly(FlyType type, CreateFlyRequest request)
    {
        if (request.key != "") m_CreateFlyRequestQueues[(int)type].Enqueue(request);
    }
}
