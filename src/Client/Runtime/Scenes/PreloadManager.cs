namespace Skarn.Client;

/// <summary>What the components of a new scene want to prepare, one after another.</summary>
public static class PreloadManager
{
    static readonly Queue<IPreloadHandle> m_preloadQueue = [];
    static IPreloadHandle? m_CurrentHandle;
    static float m_Total, m_Pass;

    static PreloadManager() => Application.Ended += static () =>
    {
        m_preloadQueue.Clear();
        m_CurrentHandle = null;
        m_Total = 0;
    };

    public static float Progress => m_Total <= 0 ? 1 : Math.Clamp(((m_CurrentHandle?.Progress ?? 0) + m_Pass) / m_Total, 0, 1);

    /// <summary>For the next preload phase only.</summary>
    public static void Add(IPreloadHandle? handle)
    {
        if (handle != null && !m_preloadQueue.Contains(handle)) m_preloadQueue.Enqueue(handle);
    }

    public static Steps Load()
    {
        m_Total = m_preloadQueue.Count;
        m_Pass = 0;
        // Some add others while they run.
        while (m_preloadQueue.TryDequeue(out m_CurrentHandle))
        {
            yield return CoroutineHandler.StartStaticCoroutine(m_CurrentHandle.Preload());
            m_Pass++;
        }
    }
}
