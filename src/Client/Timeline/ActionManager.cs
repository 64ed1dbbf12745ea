namespace Skarn.Client;

/// <summary>Plays actions from content at the place of a model: timelines with scenery of their own, used again once they have stopped.</summary>
public static class ActionManager
{
    static readonly Dictionary<string, Director> m_Prefabs = [];
    /// <summary>By the names of the templates. Some may have been destroyed while they waited.</summary>
    static readonly Dictionary<string, Queue<Director>> m_Pools = [];

    static ActionManager() => Application.Ended += Clear;

    /// <summary>Says what an output of the action acts on, after the action's own choice.</summary>
    public delegate void BindAction(TimelineTrack track, Director instance, Node source);

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    /// <summary>Instances go with their scene.</summary>
    public static void Clear()
    {
        m_Prefabs.Clear();
        m_Pools.Clear();
    }

    /// <summary>Actions that cannot be had are not played.</summary>
    public static void Play(string key, Node? source, BindAction? bindAction)
    {
        if (GetInstance(key) is { } instance) PlayInstance(instance, source, bindAction);
        else CoroutineHandler.StartStaticCoroutine(LoadInstance(key, loaded => PlayInstance(loaded, source, bindAction)));
    }

    static Director? GetInstance(string key)
    {
        while (m_Pools.TryGetValue(key, out var pool) && pool.TryDequeue(out var idle))
        {
            if (!idle) continue;
            idle.Node.Active = true;
            return idle;
        }
        return m_Prefabs.TryGetValue(key, out var template) ? CraeteInstance(template) : null;
    }

    static Steps LoadInstance(string key, Action<Director> callback) =>
        ContentTables.Load<Template>("actions/" + key.ToLowerInvariant(), key, found =>
        {
            if (!m_Prefabs.ContainsKey(key) && found?.Root.Get<Director>() is { } loaded) m_Prefabs[key] = loaded;
            if (m_Prefabs.TryGetValue(key, out var template)) callback(CraeteInstance(template));
        });

    static Director CraeteInstance(Director template)
    {
        var instance = template.Node.Clone().Get<Director>()!;
        instance.PlayOnActivation = false;
        instance.Stopped += OnPlayableStop;
        return instance;
    }

    static void OnPlayableStop(Director director)
    {
        director.Node.Active = false;
        if (!m_Pools.TryGetValue(director.Node.Name, out var pool)) m_Pools[director.Node.Name] = pool = new();
        pool.Enqueue(director);
    }

    static void PlayInstance(Director instance, Node? source, BindAction? bindAction)
    {
        if (!source)
        {
            // Gone while the action was on its way.
            OnPlayableStop(instance);
            return;
        }
        (instance.Node.Position, instance.Node.Rotation) = (source.Position, source.Rotation);
        foreach (var track in instance.Timeline?.Tracks ?? [])
        {
            if (track is AnimationTrack && track.Name.Contains("Source") && source.Get<Animator>() is { } animator && source.Get<AnimationList>() is { } movements)
            {
                instance.Bind(track, animator);
                movements.Retarget(track);
            }
            bindAction?.Invoke(track, instance, source);
        }
        instance.Play();
    }
}
