using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// The effects on a model: hidden, coloured and moved with it. Of each template it wears one at most; the newest stays.
/// </summary>
public sealed class EffectList : Component, IEffectPlayable
{
    readonly List<Item> m_effectList = [];
    PointList? m_pointList;
    bool m_visible = true, m_dead;
    int m_matIndex;

    /// <summary>An effect that ends by itself goes back to the pool, and may be on another model the next moment.</summary>
    public readonly record struct Item(int id, PoolLoan loan, PointType point, bool linkAsChild)
    {
        public Director? director => loan.Instance?.Get<Director>();

        public void Clear()
        {
            director?.Stop();
            loan.Return();
        }
    }

    public Item[] items => [.. m_effectList];
    public bool Valid => Running;
    public Vector3 position => Node.Position;

    [JsonIgnore]
    public bool Visible
    {
        get => m_visible;
        set
        {
            if (m_visible == value) return;
            m_visible = value;
            ShowAll();
        }
    }

    /// <summary>Buffers outlast their owner's death: meanwhile only what he says is seen, over his head.</summary>
    [JsonIgnore]
    public bool Dead
    {
        get => m_dead;
        set
        {
            if (m_dead == value) return;
            m_dead = value;
            ShowAll();
        }
    }

    void ShowAll()
    {
        foreach (var item in m_effectList) item.loan.Instance?.Get<RenderVisibleController>()?.SetVisible(Shows(item.point));
    }

    bool Shows(PointType point) => m_visible && (!m_dead || point == PointType.Hud);

    public void SetMaterial(int index)
    {
        if (m_matIndex == index) return;
        m_matIndex = index;
        foreach (var item in m_effectList) item.loan.Instance?.Get<RenderMaterialController>()?.SetMaterial(index);
    }

    /// <summary>The places of a new model. Effects that hang on a place which it lacks are left where they are.</summary>
    [JsonIgnore]
    public PointList? pointList
    {
        get => m_pointList;
        set
        {
            if (m_pointList == value) return;
            m_pointList = value;
            if (!value) return;
            foreach (var item in m_effectList)
            {
                if (!item.linkAsChild) continue;
                var place = value.FindPointTransform(item.point);
                item.loan.Instance?.SetParent(place, keepWorld: place is null);
            }
        }
    }

    public static void RebindEffectPoints(EffectList? source, PointList? points)
    {
        if (source && points) source.pointList = points;
    }

    public Node GetPointTransform(PointType type) => m_pointList ? m_pointList.GetPointTransform(type) : Node;

    protected override void OnCreated() => m_pointList = Get<PointList>();

    // Whoever wears it next begins without effects, and can be seen.
    protected override void OnDisabled()
    {
        Clear();
        m_visible = true;
        m_dead = false;
        m_matIndex = 0;
    }

    public int CreateEffect(string pool, PointType point, Vector3 offset, bool linkAsChild, Action<int, Node>? onFinish) => EffectManager.current is { } effects
        ? effects.CreateObjectEffect(this, pool, 0, GetPointTransform(point), offset, linkAsChild, point, effects.QueryEffectCanCull(pool), onFinish)
        : EffectManager.NoEffect;

    /// <summary>Also one that still waits to be made.</summary>
    public void DestroyEffect(int id, float destroyTime)
    {
        if (!RemoveEffect(id)) EffectManager.current?.DeleteObjectEffect(this, id);
    }

    public void AddEffect(int id, PointType pointType, bool linkAsChild, Node? instance)
    {
        if (!instance) return;
        for (var i = m_effectList.Count - 1; i >= 0; i--)
        {
            var item = m_effectList[i];
            if (item.loan.Instance is { } worn && (worn.Name != instance.Name || item.point == PointType.None)) continue;
            item.Clear();
            m_effectList.RemoveAt(i);
        }
        m_effectList.Add(new(id, new(instance), pointType, linkAsChild));
        if (!Shows(pointType)) instance.Get<RenderVisibleController>()?.SetVisible(false);
        if (m_matIndex != 0) instance.Get<RenderMaterialController>()?.SetMaterial(m_matIndex);
    }

    public bool RemoveEffect(int id)
    {
        var index = m_effectList.FindLastIndex(item => item.id == id && item.loan.Holds);
        if (index < 0) return false;
        m_effectList[index].Clear();
        m_effectList.RemoveAt(index);
        return true;
    }

    public void SetEffectTime(int id, float time) => m_effectList.FindLast(item => item.id == id && item.loan.Holds).director?.Time = time;

    public void Clear()
    {
        for (var i = m_effectList.Count - 1; i >= 0; i--) m_effectList[i].Clear();
        m_effectList.Clear();
    }
}
