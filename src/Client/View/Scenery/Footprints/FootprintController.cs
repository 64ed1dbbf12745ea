using System.Numerics;

namespace Skarn.Client;

/// <summary>All footprints of one kind, oldest first.</summary>
public sealed class FootprintController(FootprintDatabase.Item item)
{
    readonly List<Matrix4x4> m_items = [];

    /// <summary>When each of them goes.</summary>
    readonly Queue<double> m_destroyTimes = [];

    public int count => m_items.Count;

    public void Create(Vector3 pos, Quaternion rotation)
    {
        if (m_items.Count >= item.maxCount) RemoveOldest();
        m_items.Add(Matrix4x4.CreateScale(item.scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(pos + Vector3.Transform(item.offset, rotation)));
        m_destroyTimes.Enqueue(Time.Now + item.lifeTime);
    }

    public void OnUpdate()
    {
        // One in a frame: a track fades from its beginning.
        if (m_destroyTimes.TryPeek(out var destroyTime) && destroyTime <= Time.Now) RemoveOldest();
        if (m_items.Count > 0) SceneView.Current.Draw(item.mesh!.StillMesh, item.material!, m_items, item.layerName);
    }

    void RemoveOldest()
    {
        if (!m_destroyTimes.TryDequeue(out _)) return;
        m_items.RemoveAt(0);
    }
}
