/*
 * Serves what the public methods of SimpleEffectManager have queued. Once a frame OnAfterFrame
 * takes at most one request from each queue, finds or makes the controller for its key, and lets
 * it emit a particle, with a sound if the key has one. After that the controllers of flights and
 * of attached effects move their particles. Controllers are kept by key, apart for each kind and
 * flight type, so one key can own several particle systems. Clear empties particles and queues but
 * keeps the controllers for later use.
 */
using System.Numerics;

namespace Skarn.Client;

public sealed partial class SimpleEffectManager
{
    /// <summary>
    /// Requests for a mere position carry ERROR_ID, as nobody can destroy them afterwards.
    /// </summary>
    readonly record struct CreateObjectRequest(int id, int ownerId, string key, Node? point);

    readonly record struct CreateSceneEffectRequest(string key, Vector3 point, Quaternion? quaternion);

    /// <summary>A source or target that is set counts in place of its point.</summary>
    readonly record struct CreateFlyRequest(string key, Vector3 startPoint, Node? source, Vector3 endPoint, Node? target, float flyTime);

    /// <summary>
    /// One queue for each kind, so a backlog of one does not hold up the others. Five requests of
    /// one kind in the same frame are spread over five frames.
    /// </summary>
    readonly Queue<CreateObjectRequest> m_CreateObjectOnRequestQueue = [], m_CreateObjectPositionRequestQueue = [];
    readonly Queue<CreateSceneEffectRequest> m_CreateSceneEffectRequestQueue = [], m_CreateSceneEffectRequest2Queue = [];

    /// <summary>By <see cref="FlyType"/>, as are their controllers.</summary>
    readonly Queue<CreateFlyRequest>[] m_CreateFlyRequestQueues = [new(), new(), new(), new()];
    readonly Queue<int> m_DestroyObjectOnRequestQueue = [];

    /// <summary>Destroyed before they were made.</summary>
    readonly HashSet<int> m_canceled = [];

    readonly Dictionary<string, SimpleEffectSceneController> m_sceneControllers = [];
    readonly Dictionary<string, SimpleEffectObjectPositionController> m_objectPositionControllers = [];
    readonly Dictionary<string, SimpleEffectObjectOnController> m_objectOnControllers = [];
    readonly Dictionary<string, SimpleEffectFlyController>[] m_flyControllers = [[], [], [], []];

    protected override void OnAfterFrame()
    {
        // The request leaves the queue before the check, so a canceled one uses up this frame's
        // turn. If id 7 was destroyed while it waited, Remove(7) is true, nothing is made, and the
        // set forgets the id.
        if (m_CreateObjectOnRequestQueue.TryDequeue(out var on) && !m_canceled.Remove(on.id)) CreateObjectOn(on);
        if (m_CreateObjectPositionRequestQueue.TryDequeue(out var at)) CreateObjectPosition(at);
        if (m_CreateSceneEffectRequestQueue.TryDequeue(out var scene)) CreateSceneEffect(scene);
        // Scene effects with a rotation wait in their own queue, so a frame can make one of each.
        if (m_CreateSceneEffectRequest2Queue.TryDequeue(out scene)) CreateSceneEffect(scene);
        // The index is the value of FlyType: queue 3 holds O2O, and its controllers are in
        // m_flyControllers[3].
        for (var type = 0; type < m_CreateFlyRequestQueues.Length; type++)
            if (m_CreateFlyRequestQueues[type].TryDequeue(out var flight)) BeginFly((FlyType)type, flight);
        // Must come before the updates: destroying only drops the item, and the controller's
        // update then ends the particle that has none.
        if (m_DestroyObjectOnRequestQueue.TryDequeue(out var id)) DestroyNow(id);

        foreach (var controllers in m_flyControllers)
            foreach (var controller in controllers.Values) controller.OnUpdate();
        foreach (var controller in m_objectOnControllers.Values) controller.OnUpdate();
    }

    /// <summary>None for a key without a template.</summary>
    T? GetController<T>(Dictionary<string, T> controllers, string key, Func<ParticleSystem, T> create) where T : class
    {
        // The first request for a key clones its template, and later ones share that system even
        // if the template is replaced. A missing template is not remembered, so one that is added
        // later is still found.
        if (controllers.TryGetValue(key, out var known)) return known;
        return GetPrefab(key)?.Clone(m_transform).Get<ParticleSystem>() is { } particles ? controllers[key] = create(particles) : null;
    }

    void CreateObjectOn(CreateObjectRequest request)
    {
        // The point may be null, or gone while the request waited.
        if (GetController(m_objectOnControllers, request.key, static particles => new(particles)) is not { } controller || !request.point) return;
        controller.Create(request.ownerId, request.id, request.point);
        PlaySound(request.key, request.point.Position, request.point.Rotation);
    }

    void CreateObjectPosition(CreateObjectRequest request)
    {
        if (GetController(m_objectPositionControllers, request.key, static particles => new(particles)) is not { } controller || !request.point) return;
        controller.Create(request.ownerId, request.point);
        PlaySound(request.key, request.point.Position, request.point.Rotation);
    }

    void CreateSceneEffect(CreateSceneEffectRequest request)
    {
        if (GetController(m_sceneControllers, request.key, static particles => new(particles)) is not { } controller) return;
        controller.Create(request.point, request.quaternion);
        // Without a rotation the particle is given none, but the sound needs one.
        PlaySound(request.key, request.point, request.quaternion ?? Quaternion.Identity);
    }

    void BeginFly(FlyType type, CreateFlyRequest request)
    {
        if (GetController(m_flyControllers[(int)type], request.key, static particles => new(particles)) is not { } controller) return;
        // Gone since it was asked for.
        if (request is { source: not null } && !request.source || request is { target: not null } && !request.target) return;
        // Only the position of the source counts, read once; the target itself goes on to the
        // controller, which steers after it. With a flyTime of 2 and a way of 10 the particle
        // flies at 5 a second.
        var start = request.source?.Position ?? request.startPoint;
        controller.Create(start, request.target?.Position ?? request.endPoint, request.target, request.flyTime);
        PlaySound(request.key, start, Quaternion.Identity);
    }

    void DestroyNow(int id)
    {
        // Ids come from one counter, so at most one controller knows this one and the search can
        // stop there. An unknown id changes nothing.
        foreach (var controller in m_objectOnControllers.Values)
            if (controller.Destroy(id)) return;
    }

    void PlaySound(string key, Vector3 position, Quaternion rotation)
    {
        if (HasEffectAudio(key)) EffectAudioManager.current?.Play(key, position, rotation);
    }

    void Clear()
    {
        foreach (var controller in m_sceneControllers.Values) controller.Clear();
        foreach (var controllers in m_flyControllers)
            foreach (var controller in controllers.Values) controller.Clear();
        foreach (var controller in m_objectPositionControllers.Values) controller.Clear();
        foreach (var controller in m_objectOnControllers.Values) controller.Clear();

        m_CreateObjectOnRequestQueue.Clear();
        m_CreateObjectPositionRequestQueue.Clear();
        m_CreateSceneEffectRequestQueue.Clear();
        m_CreateSceneEffectRequest2Queue.Clear();
        foreach (var queue in m_CreateFlyRequestQueues) queue.Clear();
        m_DestroyObjectOnRequestQueue.Clear();
        // Belongs to the emptied queue: its ids would never be dequeued, and so never be
        // forgotten. The id counter runs on, so an old id cannot hit a new effect.
        m_canceled.Clear();
    }
}
