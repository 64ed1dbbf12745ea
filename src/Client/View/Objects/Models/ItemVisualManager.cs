using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The models of things that lie about in a battle.</summary>
public sealed class ItemVisualManager : Component, IPreloadHandle
{
    readonly BattleObjects<Item> m_items = new(static item => IsItem(item.logicType) ? new(item) : null);

    /// <summary>A scene without it shows no things.</summary>
    public ItemEffectDatabase? database;

    public float Progress { get; private set; }

    public static bool IsItem(string key) => key is LogicType.bufferItem or LogicType.reGenerateItem or LogicType.skillItem or LogicType.campDropItem
        or LogicType.obstacleItem or LogicType.heartBeatItem;

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        m_items.OnRemove = static item => item.OnDestroyInstance();
        m_items.Follow();
        Register();
        NetBattleManager.Instance.StartBattleEvent += OnStartBattle;
        // After a new start of the program the battle is often there before its scene.
        OnStartBattle();
    }

    protected override void OnDestroyed()
    {
        m_items.Leave();
        if (!Application.IsRunning) return;
        NetBattleManager.Instance.StartBattleEvent -= OnStartBattle;
        SimClientNetManager.Instance.RemoveCustomCallback(SimCustomID.itemEffect, OnPlayEffect);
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
        if (SimClient.Instance?.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(0)) is { } item)
            EffectManager.current?.CreatePosEffect(args.GetString(1), UtilFunc.ToVector3(item.position));
    }

    protected override void OnFrame()
    {
        foreach (var (_, item) in m_items) item.Update();
    }

    /// <summary>One thing, with a model while it is in view.</summary>
    public sealed class Item(ClientObject item) : ViewItem(item, VisualManager.SetItemGameObject)
    {
        public readonly string key = (string)item.QueryAttr(Attr.itemKey);

        public override void OnCreateInstance()
        {
            if (instance) return;
            instance = ObjectPoolDatabase.Pop(key, position, Heading(angle));
            if (instance is not null) VisualManager.SetItemGameObject(id, instance);
        }
    }
}
