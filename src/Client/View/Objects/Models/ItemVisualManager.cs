/*
 * Shows the battle's things as pooled models, one item for each visual id. OnCreated joins the
 * preloading and listens to the battle: itemCreate and itemRemove add and drop items, onClear
 * drops them all, and OnFrame updates those that are left. A separate message from the battle
 * plays an effect where a thing lies. Items leave through Remove, which also lets go of their
 * model.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The models of things that lie about in a battle.</summary>
public sealed class ItemVisualManager : Component, IPreloadHandle
{
    readonly Dictionary<int, Item> m_items = [];

    /// <summary>A scene without it shows no things.</summary>
    public ItemEffectDatabase? database;

    public float Progress { get; private set; }

    public static bool IsItem(string key) => key is LogicType.bufferItem or LogicType.reGenerateItem or LogicType.skillItem or LogicType.campDropItem
        or LogicType.obstacleItem or LogicType.heartBeatItem;

    /// <summary>
    /// A new array with each call, so the caller may add or remove things while going through it.
    /// </summary>
    public Item[] items => [.. m_items.Values];

    public Item? GetItem(int id) => m_items.GetValueOrDefault(id);

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        Register();
        NetBattleManager.Instance.StartBattleEvent += OnStartBattle;
        // After a new start of the program the battle is often there before its scene.
        OnStartBattle();
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear += Clear;
        battle.itemCreate += OnItemCreate;
        battle.itemRemove += OnItemRemove;
    }

    protected override void OnDestroyed()
    {
        if (Application.IsRunning)
        {
            NetBattleManager.Instance.StartBattleEvent -= OnStartBattle;
            SimClientNetManager.Instance.RemoveCustomCallback(SimCustomID.itemEffect, OnPlayEffect);
        }
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear -= Clear;
        battle.itemCreate -= OnItemCreate;
        battle.itemRemove -= OnItemRemove;
    }

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        database!.OnAdd();
        return database.Preload(progress => Progress = progress);
    }

    void OnStartBattle() => SimClientNetManager.Instance.AddCustomCallback(SimCustomID.itemEffect, OnPlayEffect);

    static void OnPlayEffect(VarList args)
    {
        // Argument 0 is the object in the battle and argument 1 the effect's key. The place is the
        // object's own position, so no model is needed; an unknown object plays nothing.
        if (SimClient.Instance?.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(0)) is { } item)
            EffectManager.current?.CreatePosEffect(args.GetString(1), UtilFunc.ToVector3(item.position));
    }

    protected override void OnFrame()
    {
        foreach (var item in m_items.Values) item.Update();
    }

    void OnItemCreate(ClientObject item)
    {
        // The item key names the pool entry from which the model comes; types that IsItem does not
        // list are passed over.
        if (IsItem(item.logicType)) Add(item.visualID, (string)item.QueryAttr(Attr.itemKey), UtilFunc.ToVector3(item.position), item.angle);
    }

    void OnItemRemove(ClientObject item)
    {
        if (IsItem(item.logicType)) Remove(item.visualID);
    }

    public void Add(int id, string key, Vector3 pos, float angle)
    {
        // A second thing with the same id takes the place of the first, whose model must go before
        // its entry is overwritten.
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
    public sealed class Item(int id, string key, Vector3 position, float angle) : ViewItem(id, position, angle, VisualManager.SetItemGameObject)
    {
        public readonly string key = key;

        public override void OnCreateInstance()
        {
            // Keeps a second call from taking another object out of the pool and losing hold of
            // the first.
            if (instance) return;
            instance = ObjectPoolDatabase.Pop(key, position, Heading(angle));
            if (instance is not null) VisualManager.SetItemGameObject(id, instance);
        }
    }
}
