/*
 * Keeps the scene's details loaded round the viewer and lets heroes touch them. OnCreated makes a
 * runtime grid for each authored cell, and the preload fills the pool with their templates. Each
 * fixed step measures how far the viewer is from the last place handled; a large enough move loads
 * near cells and clears far ones. Heroes come in through the player model event, and their moves
 * wait in the cell where they stand until OnPositionChanged delivers them.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Shows the small things of a scene round the viewer, and tells them when somebody walks by.</summary>
public sealed class SceneDetailManager : Component, IPreloadHandle
{
    /// <summary>
    /// So far off that the first real place counts as a move, which brings in the first cells.
    /// </summary>
    static readonly Vector3 Nowhere = new(-100000, -100000, -1000000);

    public SceneDetailData? data;

    readonly Dictionary<Int2, SceneDetailRuntimeGrid> m_gridsDict = [];
    readonly Dictionary<int, InteractComponent> m_components = [];
    Node? m_Transform;
    Int2 m_curGridIndex;
    Vector3 m_lastPosition = Nowhere;

    public float Progress { get; private set; }

    /// <summary>A hero who may touch things.</summary>
    sealed class InteractComponent(Node transform)
    {
        public Vector3 lastPosition = Nowhere;

        public Vector3 position => transform ? transform.Position : Vector3.Zero;
    }

    protected override void OnCreated()
    {
        if (data == null)
        {
            Enabled = false;
            return;
        }
        // Not only with the preload: the first things are taken before that.
        data.OnAdd();
        m_Transform = new("SceneDetail Root");
        foreach (var grid in data.grids) m_gridsDict[grid.index] = new(grid, m_Transform);
        VisualManager.onSetPlayerGameObject += OnSetPlayerGameObject;
        Register();
    }

    protected override void OnDestroyed()
    {
        VisualManager.onSetPlayerGameObject -= OnSetPlayerGameObject;
        foreach (var grid in m_gridsDict.Values) grid.Clear();
        m_Transform?.Destroy();
    }

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        Progress = 0;
        for (var i = 0; i < data!.visualCounts.Length; i++)
        {
            ObjectPoolDatabase.PreCreate(data.visualCounts[i].key, data.visualCounts[i].count);
            // With four kinds this reads 0.25, 0.5, 0.75 and 1; with none the loop is skipped, so
            // nothing is divided by zero.
            Progress = (i + 1f) / data.visualCounts.Length;
            yield return null;
        }
        Progress = 1;
    }

    void OnSetPlayerGameObject(int id, Node? go)
    {
        if (go is null) m_components.Remove(id);
        else m_components[id] = new(go);
    }

    protected override void OnFixedStep()
    {
        if (ProximityCheckManager.current is not { } proximity) return;
        if (CheckPositionChanged(proximity.centerPosition, m_lastPosition))
        {
            m_lastPosition = proximity.centerPosition;
            m_curGridIndex = data!.GetGridIndexFromPos(m_lastPosition);
            OnPositionChanged();
        }
        CheckInteractDetails();
    }

    bool CheckPositionChanged(Vector3 pos, Vector3 lastPos) => Vector3.Distance(pos, lastPos) > data!.thresholdDist;

    void OnPositionChanged()
    {
        foreach (var (index, grid) in m_gridsDict)
        {
            // Must come before Clear, which drops the waiting places untold.
            grid.Interact();
            // With a viewGridCount of 2 and the viewer in column 5, columns 3 to 7 load, 2 and 8
            // stay as they are, and 1 and 9 are cleared.
            if (data!.CheckInSize(m_curGridIndex, index)) grid.Load();
            else if (data.CheckOutSize(m_curGridIndex, index)) grid.Clear();
        }
    }

    void CheckInteractDetails()
    {
        foreach (var (id, hero) in m_components)
        {
            var position = hero.position;
            if (!CheckPositionChanged(position, hero.lastPosition)) continue;
            // Noted for hidden heroes too: otherwise one would touch things on becoming visible,
            // without another step.
            hero.lastPosition = position;
            // What trembles must not give away who hides.
            if (VisualManager.QueryObjectVisible(id)) m_gridsDict.GetValueOrDefault(data!.GetGridIndexFromPos(position))?.AddInteractPos(position);
        }
    }
}
