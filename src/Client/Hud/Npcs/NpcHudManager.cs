using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Hangs health bars over the models of NPCs.</summary>
public sealed class NpcHudManager : Component, IPreloadHandle
{
    static readonly string[] Watched = [Attr.hp, Attr.maxHp];

    readonly Dictionary<int, Item> m_items = [];

    public NpcHudDatabase? database;

    public float Progress { get; private set; }

    public sealed class Item(ClientObject npc)
    {
        public readonly string key = (string)npc.QueryAttr(Attr.itemKey);
        public readonly ClientObject clientObject = npc;
        public int hp = (int)npc.QueryAttr(Attr.hp), maxHp = (int)npc.QueryAttr(Attr.maxHp);

        /// <summary>None while there is no model.</summary>
        public NpcHud? hud;

        public void Refresh() => hud?.Refresh(hp, maxHp);

        public void RefreshColor()
        {
            if (SimClient.Instance?.mainPlayer != null) hud?.SetColorByCamp(clientObject);
        }

        public void DropHud()
        {
            if (hud) hud!.Node.Active = false;
            hud = null;
        }
    }

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        if (SimClientManager.Instance is { } battle)
        {
            battle.onClear += Clear;
            battle.npcCreate += OnNpcCreated;
            battle.npcRemove += OnNpcRemoved;
        }
        VisualManager.onSetNpcGameObject += OnSetModel;
        Register();
    }

    protected override void OnDestroyed()
    {
        if (database == null) return;
        if (SimClientManager.Instance is { } battle)
        {
            battle.onClear -= Clear;
            battle.npcCreate -= OnNpcCreated;
            battle.npcRemove -= OnNpcRemoved;
        }
        VisualManager.onSetNpcGameObject -= OnSetModel;
    }

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        database!.OnAdd();
        Progress = 1;
        yield break;
    }

    public static bool IsNpc(string logicType) => logicType == LogicType.liveItem;

    public Item? GetItem(int visualId) => m_items.GetValueOrDefault(visualId);

    public Item? GetItem(ObjectID objId) => SimClient.Instance?.clientObjFactory.GetClientObject(objId) is { } npc ? GetItem(npc.visualID) : null;

    public NpcHudDatabase.NpcHudConfig? GetConfig(string key) => database?.GetConfig(GameManager.Instance.matchType, key);

    void OnNpcCreated(ClientObject npc)
    {
        if (IsNpc(npc.logicType)) Add(npc.visualID, npc);
    }

    void OnNpcRemoved(ClientObject npc)
    {
        if (IsNpc(npc.logicType)) Remove(npc.visualID);
    }

    public void Add(int visualId, ClientObject? npc)
    {
        if (npc == null) return;
        m_items[visualId] = new(npc);
        foreach (var attribute in Watched) npc.AddAttrCallback(attribute, OnHpChanged);
        npc.AddAttrCallback(Attr.camp, OnCampChanged);
        if (VisualManager.GetGameObject(visualId) is { } model) OnSetModel(visualId, model);
    }

    public void Remove(int visualId)
    {
        if (!m_items.Remove(visualId, out var item)) return;
        item.DropHud();
        foreach (var attribute in Watched) item.clientObject.RemoveAttrCallback(attribute, OnHpChanged);
        item.clientObject.RemoveAttrCallback(Attr.camp, OnCampChanged);
    }

    public void Clear()
    {
        foreach (var id in m_items.Keys.ToArray()) Remove(id);
    }

    void OnSetModel(int visualId, Node? model)
    {
        if (GetItem(visualId) is not { } item) return;
        item.DropHud();
        if (!model || GetConfig(item.key) is not { } config || ObjectPoolDatabase.Pop(config.poolKey, model) is not { } hud) return;
        hud.LocalPosition = config.hudOffset;
        item.hud = hud.Get<NpcHud>();
        item.Refresh();
        item.RefreshColor();
    }

    void OnHpChanged(AttrCallbackPara change)
    {
        if (GetItem(change.objId) is not { } item) return;
        if (change.attrName == Attr.hp) item.hp = (int)change.newValue;
        else item.maxHp = (int)change.newValue;
        item.Refresh();
    }

    void OnCampChanged(AttrCallbackPara change) => GetItem(change.objId)?.RefreshColor();

    protected override void OnAfterFrame()
    {
        if (CameraManager.camera is not { } camera) return;
        foreach (var item in m_items.Values)
            if (item.hud) item.hud!.Node.Rotation = camera.Node.Rotation;
    }
}
