namespace Skarn.Client;

/// <summary>Owns the view's systems. They are created, heard and run in the order in which they were added.</summary>
public class World : Component
{
    static World? s_current;

    readonly List<WorldSystem> m_systems = [];

    /// <summary>The one that was created last; none outside battles and the lobby.</summary>
    public static World? current => s_current ? s_current : null;

    public WorldSystem[] systems => [.. m_systems];

    protected override void OnCreated() => s_current = this;

    public void AddSystem<T>() where T : WorldSystem, new()
    {
        var system = new T { loading = true };
        m_systems.Add(system);
        system.OnCreate();
    }

    public T? GetSystem<T>() where T : WorldSystem
    {
        foreach (var system in m_systems)
            if (system is T found) return found;
        return null;
    }

    public static T? GetCurrentSystem<T>() where T : WorldSystem => current?.GetSystem<T>();

    protected override void OnFrame()
    {
        // By index here and below: systems may add others.
        for (var i = 0; i < m_systems.Count; i++)
        {
            var system = m_systems[i];
            if (!system.loading || !system.ready) continue;
            system.OnReady();
            system.loading = false;
        }
        Update(WorldSystem.UpdateType.EveryFrame);
    }

    protected override void OnAfterFrame() => Update(WorldSystem.UpdateType.AfterFrame);

    protected override void OnFixedStep() => Update(WorldSystem.UpdateType.FixedStep);

    void Update(WorldSystem.UpdateType type)
    {
        for (var i = 0; i < m_systems.Count; i++)
        {
            var system = m_systems[i];
            if (!system.loading && system.ready && system.enabled && system.updateType == type) system.OnUpdate();
        }
    }

    protected override void OnDestroyed() => Clear();

    public void Clear()
    {
        foreach (var system in m_systems) system.OnDestroy();
        m_systems.Clear();
        s_current = null;
    }
}
