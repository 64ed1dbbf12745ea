using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The models of things that lie about in a battle.</summary>
public sealed class ItemVisualManager : Component
{
    readonly Dictionary<int, Item> m_items = [];

    // Not built yet: effects of items, such as when they are taken.

    public static bool IsItem(string key) => key is LogicType.bufferItem or LogicType.reGenerateItem or LogicType.skillItem or LogicType.campDropItem
        or LogicType.obstacleItem or LogicType.heartBeatItem;

    public Item[] items => [.. m_items.Values];

    public Item? GetItem(int id) => m_items.GetValueOrDefault(id);

    protected override void OnCreated()
    {
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop += Clear;
        battle.onPause += Clear;
        battle.itemCreate += OnItemCreate;
        battle.itemRemove += OnItemRemove;
    }

    protected override void OnDestroyed()
    {
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop -= Clear;
        battle.onPause -= Clear;
        battle.itemCreate -= OnItemCreate;
        battle.itemRemove -= OnItemRemove;
    }

    protected override void OnFrame()
    {
        foreach (var item in m_items.Values) item.Update();
    }

    void OnItemCreate(ClientObject item)
    {
        if (IsItem(item.logicType)) Add(item.visualID, (string)item.QueryAttr(Attr.itemKey), UtilFunc.ToVector3(item.position), item.angle);
    }

    void OnItemRemove(ClientObject item)
    {
        if (IsItem(item.logicType)) Remove(item.visualID);
    }

    public void Add(int id, string key, Vector3 pos, float angle)
    {
        Remove(id);
        m_items[id] = new(id, key, pos, angle);
    }

    public void Remove(int id)
    {
        if (m_items.Remove(id, out var item)) item.OnDestroyInstance();
    }

    public void Clear()
    {
        foreach (var id in m_items.Keys.ToArray()) Remove(id);
    }

    /// <summary>One thing, with a model while it is in view.</summary>
    public sealed class Item(int id, string key, Vector3 position, float angle) : ViewItem(id, position, angle)
    {
        public readonly string key = key;

        public override void OnCreateInstance()
        {
            if (instance) return;
            instance = ObjectPoolDatabase.Pop(key, position, Heading(angle));
            if (instance is not null) VisualManager.SetItemGameObject(id, instance);
        }

        public override void OnDestroyInstance()
        {
            if (!instance) return;
            instance!.Active = false;
            instance = null;
            VisualManager.SetItemGameObject(id, null);
        }
    }
}
