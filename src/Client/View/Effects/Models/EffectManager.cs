using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Shows effects that are whole templates, on models or at a place. Whoever wants one only asks for it: at most one of each kind is
/// made and one ended in a frame. Ids begin at 1.
/// </summary>
public sealed class EffectManager : Component
{
    public const int NoEffect = -1;

    static EffectManager? s_current;

    readonly record struct CreateObjectItem(int id, EffectList source, string pool, float initialTime, Node parent, Vector3 offset, bool linkAsChild, PointType pointType, bool canCull, Action<int, Node>? callback);

    readonly record struct CreatePosItem(int id, string pool, Node? parent, Vector3? position, Vector3? targetPos, Node? targetObject, Action<int, Node>? callback);

    public EffectConfigDatabase? database;

    readonly Queue<CreateObjectItem> m_CreateObjectItemRequestQueue = [];
    readonly Queue<CreatePosItem> m_CreatePosItemRequestQueue = [];
    readonly Queue<(int Id, EffectList Source)> m_DeleteObjectItemRequestQueue = [];
    readonly Queue<int> m_DeletePosItemRequestQueue = [];

    /// <summary>Ended before they were made.</summary>
    readonly HashSet<int> m_canceled = [];
    Node? m_transform;
    EffectList? m_posEffectList;
    int m_effectId;

    /// <summary>None in scenes without such effects.</summary>
    public static EffectManager? current => s_current ? s_current : null;

    public EffectList posEffectList => m_posEffectList ??= new Node("PosEffectList", m_transform).Add<EffectList>();

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        s_current = this;
        m_transform = new("Effect Root");
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear += Clear;
    }

    protected override void OnDestroyed() => m_transform?.Destroy();

    /// <summary>What is shown already goes on.</summary>
    void Clear()
    {
        m_CreateObjectItemRequestQueue.Clear();
        m_CreatePosItemRequestQueue.Clear();
        m_DeleteObjectItemRequestQueue.Clear();
        m_DeletePosItemRequestQueue.Clear();
        m_canceled.Clear();
    }

    public int GetEffectID() => ++m_effectId;

    public bool QueryEffectCanCull(string key) => database!.GetItem(key).canCull;

    /// <summary>Outside battles all is in view.</summary>
    public static bool CheckCull(Vector3 position) => ProximityCheckManager.current != null && !VisualManager.CheckInView(position, 0);

    // ---- on models

    public int CreateObjectEffect(EffectList? source, string pool, float initialTime, Node parent, Vector3 offset, bool linkAsChild, PointType pointType, bool canCull, Action<int, Node>? callback)
    {
        if (!source || pool == "") return NoEffect;
        var id = GetEffectID();
        m_CreateObjectItemRequestQueue.Enqueue(new(id, source, pool, initialTime, parent, offset, linkAsChild, pointType, canCull, callback));
        return id;
    }

    public void DeleteObjectEffect(EffectList? source, int effectId)
    {
        if (effectId == NoEffect || !source) return;
        foreach (var waiting in m_CreateObjectItemRequestQueue)
        {
            if (waiting.id != effectId || waiting.source != source) continue;
            m_canceled.Add(effectId);
            return;
        }
        m_DeleteObjectItemRequestQueue.Enqueue((effectId, source));
    }

    // ---- at a place

    public int CreatePosEffect(string pool, Node? parent, Action<int, Node>? callback = null) => CreatePosEffect(pool, parent, null, null, null, callback);

    public int CreatePosEffect(string pool, Vector3 position, Action<int, Node>? callback = null) => CreatePosEffect(pool, null, position, null, null, callback);

    /// <summary>It moves to another place.</summary>
    public int CreatePosEffect(string pool, Vector3 position, Vector3 targetPos, Action<int, Node>? callback = null) => CreatePosEffect(pool, null, position, targetPos, null, callback);

    /// <summary>It moves to an object.</summary>
    public int CreatePosEffect(string pool, Vector3 position, Node? target, Action<int, Node>? callback = null) => CreatePosEffect(pool, null, position, null, target, callback);

    int CreatePosEffect(string pool, Node? parent, Vector3? position, Vector3? targetPos, Node? target, Action<int, Node>? callback)
    {
        if (pool == "") return NoEffect;
        var id = GetEffectID();
        m_CreatePosItemRequestQueue.Enqueue(new(id, pool, parent, position, targetPos, target, callback));
        return id;
    }

    public void DeletePosEffect(int id)
    {
        foreach (var waiting in m_CreatePosItemRequestQueue)
        {
            if (waiting.id != id) continue;
            m_canceled.Add(id);
            return;
        }
        m_DeletePosItemRequestQueue.Enqueue(id);
    }

    // ---- the work

    protected override void OnFrame()
    {
        if (m_CreateObjectItemRequestQueue.TryDequeue(out var onModel) && !m_canceled.Remove(onModel.id)) Create(onModel);
        if (m_DeleteObjectItemRequestQueue.TryDequeue(out var deleted) && deleted.Source) deleted.Source.RemoveEffect(deleted.Id);
        if (m_CreatePosItemRequestQueue.TryDequeue(out var atPlace) && !m_canceled.Remove(atPlace.id)) Create(atPlace);
        if (m_DeletePosItemRequestQueue.TryDequeue(out var id)) m_posEffectList?.RemoveEffect(id);
    }

    void Create(CreateObjectItem request)
    {
        var source = request.source;
        if (!source || !source.Valid || !request.parent || (request.canCull && CheckCull(source.position))) return;
        if (!source.Visible && !database!.GetItem(request.pool).loop) return;
        var instance = request.linkAsChild ? ObjectPoolDatabase.Pop(request.pool, request.parent)
            : ObjectPoolDatabase.Pop(request.pool, request.parent.ToWorld(request.offset), request.parent.Rotation);
        if (instance is null) return;
        if (request.linkAsChild) instance.LocalPosition = request.offset;
        source.AddEffect(request.id, request.pointType, request.linkAsChild, instance);
        Play(instance, request.initialTime);
        PlaySound(instance, canFollow: true);
        request.callback?.Invoke(request.id, instance);
    }

    void Create(CreatePosItem request)
    {
        if (QueryEffectCanCull(request.pool) && CheckCull(request.position ?? Vector3.Zero)) return;
        if (ObjectPoolDatabase.Pop(request.pool, request.parent ? request.parent : null) is not { } instance) return;
        if (request.position is { } position) instance.Position = position;
        if (request.targetPos is { } targetPos) instance.GetOrAdd<PositionTarget>().destion = targetPos;
        PlaySound(instance, canFollow: false);
        posEffectList.AddEffect(request.id, PointType.None, linkAsChild: false, instance);
        if (request.targetObject) BindTargetToPlayable(instance.Get<Director>(), request.targetObject);
        Play(instance, 0);
        request.callback?.Invoke(request.id, instance);
    }

    static void Play(Node instance, float initialTime)
    {
        if (instance.Get<Director>() is { } director)
        {
            director.InitialTime = initialTime;
            director.PlayOnActivation = true;
            if (!director.IsPlaying) director.Play();
            return;
        }
        foreach (var particles in instance.GetAllBelow<ParticleSystem>())
        {
            particles.Play();
            // A frame or two late, what bursts at the very beginning is still to be seen.
            if (initialTime > 0.1f) particles.Time = initialTime;
        }
    }

    static void PlaySound(Node instance, bool canFollow)
    {
        if (EffectAudioManager.current is not { } sounds || !sounds.GetIsNeedPlay(instance.Name)) return;
        if (canFollow && sounds.GetIsSyncPos(instance.Name)) sounds.Play(instance.Name, instance);
        else sounds.Play(instance.Name, instance.Position, instance.Rotation);
    }

    /// <summary>Tells the timeline of an effect what it is to move to.</summary>
    public static void BindTargetToPlayable(Director? director, Node target)
    {
        if (director?.Timeline is not { } timeline) return;
        foreach (var track in timeline.Tracks)
        {
            if (track is not MovePlayableTrack) continue;
            foreach (var clip in track.Clips)
                if (clip is MoveToTargetObjectPlayableClip move) director.Refer(move.targetRef, target);
        }
    }
}
