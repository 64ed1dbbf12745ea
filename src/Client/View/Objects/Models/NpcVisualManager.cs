/*
 * Keeps one item for each NPC of the battle, by visual id, and shows it with a pooled model.
 * Battle events add and remove the items, and OnUpdate passes each update on to them. From Add
 * until Remove the NPC's object is also watched for changes of its aiState, which go to the model
 * through ISetAnimatorHandler. QueryNpcCheckCollideDatas lists the NPCs that have a model just
 * now.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The models of NPCs.</summary>
public sealed class NpcVisualManager : WorldSystem
{
    readonly Dictionary<int, Item> m_items = [];
    readonly List<NpcCheckCollideData> m_listItems = [];

    /// <summary>An NPC that may stand in the local player's way, and where the view shows it.</summary>
    public readonly record struct NpcCheckCollideData(ClientObject clientObj, Vector3 position);

    public static NpcVisualManager? current => World.GetCurrentSystem<NpcVisualManager>();

    public static bool IsNpc(string key) => key == LogicType.liveItem;

    public Item[] items => [.. m_items.Values];

    public Item? GetItem(int id) => m_items.GetValueOrDefault(id);

    public override void OnCreate()
    {
        enabled = ready = true;
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear += Clear;
        battle.npcCreate += OnNpcCreate;
        battle.npcRemove += OnNpcRemove;
    }

    public override void OnDestroy()
    {
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear -= Clear;
        battle.npcCreate -= OnNpcCreate;
        battle.npcRemove -= OnNpcRemove;
    }

    public override void OnUpdate()
    {
        foreach (var item in m_items.Values) item.Update();
    }

    void OnNpcCreate(ClientObject npc)
    {
        if (IsNpc(npc.logicType)) Add(npc.visualID, (string)npc.QueryAttr(Attr.itemKey), UtilFunc.ToVector3(npc.position), npc.angle, npc);
    }

    void OnNpcRemove(ClientObject npc)
    {
        if (IsNpc(npc.logicType)) Remove(npc.visualID);
    }

    public void Add(int id, string key, Vector3 position, float angle, ClientObject clientObject)
    {
        // Must come before the new entry: Remove also takes the callback off the former object,
        // which would otherwise be forgotten with the callback still on it.
        Remove(id);
        clientObject.AddAttrCallback(Attr.aiState, OnAiStateChanged);
        m_items[id] = new(id, key, position, angle, clientObject);
    }

    public void Remove(int id)
    {
        if (!m_items.Remove(id, out var item)) return;
        item.clientObj.RemoveAttrCallback(Attr.aiState, OnAiStateChanged);
        item.OnDestroyInstance();
    }

    public void Clear()
    {
        // Goes through Remove instead of just emptying the dictionary, because each object's
        // callback must come off and each model must go.
        foreach (var id in m_items.Keys.ToArray()) Remove(id);
    }

    void OnAiStateChanged(AttrCallbackPara change)
    {
        // The change carries the object's id in the battle, while items are kept by visual id, so
        // the object is looked up in between.
        if (SimClient.Instance?.clientObjFactory.GetClientObject(change.objId) is { } obj) GetItem(obj.visualID)?.ShowAiState((int)change.newValue);
    }

    /// <summary>Everybody who can be met. The list is filled again with the next call.</summary>
    public List<NpcCheckCollideData> QueryNpcCheckCollideDatas()
    {
        m_listItems.Clear();
        // An NPC out of view has no instance and is left out, so it stands in nobody's way.
        foreach (var item in m_items.Values)
            if (item.instance) m_listItems.Add(new(item.clientObj, item.shownPosition));
        return m_listItems;
    }

    /// <summary>One NPC, with a model while it is in view.</summary>
    public sealed class Item(int id, string key, Vector3 position, float angle, ClientObject clientObj) : ViewItem(id, position, angle, VisualManager.SetNpcGameObject)
    {
        public readonly string key = key;
        public readonly ClientObject clientObj = clientObj;

        public override void OnCreateInstance()
        {
            if (instance) return;
            // The angle from TransformManager goes first; without that system the item keeps the
            // angle it has.
            angle = TransformManager.current?.QueryAngle(id, angle) ?? angle;
            instance = ObjectPoolDatabase.Pop(key, position, Heading(angle));
            if (instance is null) return;
            VisualManager.SetNpcGameObject(id, instance);
            instance.Get<NpcVisual>()?.Born();
            instance.Send<ISetVisibleHandler>(static handler => handler.SetVisible(true));
            // State changes that came while there was no model reached nobody. If the state went
            // from 1 to 2 out of view, the new model gets 2 here.
            ShowAiState((int)clientObj.QueryAttr(Attr.aiState));
        }

        public void ShowAiState(int state) => instance?.Send<ISetAnimatorHandler>(handler => handler.SetInteger("AiState", state));
    }
}
