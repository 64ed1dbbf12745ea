/*
 * Loads and clears the details of one cell, and passes touches on to them. Load queues the
 * authored details and starts a routine that turns one into a model at each step; Clear undoes
 * this at any point, even halfway. m_hasLoad guards both, so repeated calls do nothing, and an
 * empty cell never counts as loaded.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>The things of one cell, while it is shown. They come one by one.</summary>
public sealed class SceneDetailRuntimeGrid(SceneDetailData.Grid grid, Node parent)
{
    readonly Queue<SceneDetailData.Detail> m_queueAddCommands = [];
    readonly List<SceneDetailRuntimeDetail> m_details = [];
    readonly Queue<SceneDetailRuntimeDetail> m_emptyDetailQueue = [];
    readonly List<Vector3> m_interactPosList = [];
    Routine? m_loadCoroutine;
    bool m_hasLoad;

    public void Load()
    {
        if (grid.empty || m_hasLoad) return;
        m_hasLoad = true;
        foreach (var detail in grid.details) m_queueAddCommands.Enqueue(detail);
        m_loadCoroutine = CoroutineHandler.StartStaticCoroutine(LoadCoroutine());
    }

    Steps LoadCoroutine()
    {
        while (m_queueAddCommands.TryDequeue(out var config))
        {
            var detail = m_emptyDetailQueue.TryDequeue(out var kept) ? kept : new();
            detail.Load(config, parent);
            // Kept even if the pool had no model for it: its Interact and Clear then pass over the
            // missing instance.
            m_details.Add(detail);
            yield return null;
        }
    }

    public void Clear()
    {
        if (!m_hasLoad) return;
        m_hasLoad = false;
        m_interactPosList.Clear();
        // Left running, it would share the queue with the routine of a quick new Load, and two
        // details would come at each step.
        CoroutineHandler.StopStaticCoroutine(m_loadCoroutine);
        m_queueAddCommands.Clear();
        foreach (var detail in m_details)
        {
            detail.Clear();
            m_emptyDetailQueue.Enqueue(detail);
        }
        m_details.Clear();
    }

    /// <summary>Somebody stands there. The things hear of it with the next <see cref="Interact"/>.</summary>
    public void AddInteractPos(Vector3 pos)
    {
        // Heroes at exactly the same place count once.
        if (grid.canInteract && m_hasLoad && !m_interactPosList.Contains(pos)) m_interactPosList.Add(pos);
    }

    public void Interact()
    {
        foreach (var pos in m_interactPosList)
            foreach (var detail in m_details) detail.Interact(pos);
        m_interactPosList.Clear();
    }
}
