using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The models of NPCs.</summary>
public sealed class NpcVisualManager : WorldSystem
{
    readonly BattleObjects<Item> m_items = new(static npc => IsNpc(npc.logicType) ? new(npc) : null);
    readonly List<NpcCheckCollideData> m_listItems = [];

    /// <summary>An NPC that may stand in the local player's way, and where the view shows it.</summary>
    public readonly record struct NpcCheckCollideData(ClientObject clientObj, Vector3 position);

    public static NpcVisualManager? current => World.GetCurrentSystem<NpcVisualManager>();

    public static bool IsNpc(string key) => key == LogicType.liveItem;

    public override void OnCreate()
    {
        enabled = ready = true;
        m_items.OnRemove = static item => item.OnDestroyInstance();
        m_items.On(static (item, _) => item.ShowAiState(), Attr.aiState);
        m_items.Follow();
    }

    public override void OnDestroy() => m_items.Leave();

    public override void OnUpdate()
    {
        foreach (var (_, item) in m_items) item.Update();
    }

    /// <summary>Everybody who can be met. The list is filled again with the next call.</summary>
    public List<NpcCheckCollideData> QueryNpcCheckCollideDatas()
    {
        m_listItems.Clear();
        foreach (var (_, item) in m_items)
            if (item.instance) m_listItems.Add(new(item.clientObj, item.shownPosition));
        return m_listItems;
    }

    /// <summary>One NPC, with a model while it is in view.</summary>
    public sealed class Item(ClientObject clientObj) : ViewItem(clientObj, VisualManager.SetNpcGameObject)
    {
        public readonly string key = (string)clientObj.QueryAttr(Attr.itemKey);
        public readonly ClientObject clientObj = clientObj;

        public override void OnCreateInstance()
        {
            if (instance) return;
            angle = TransformManager.current?.QueryAngle(id, angle) ?? angle;
            instance = ObjectPoolDatabase.Pop(key, position, Heading(angle));
            if (instance is null) return;
            VisualManager.SetNpcGameObject(id, instance);
            instance.Get<NpcVisual>()?.Born();
            instance.Send<ISetVisibleHandler>(static handler => handler.SetVisible(true));
            ShowAiState();
        }

        public void ShowAiState() => instance?.Send<ISetAnimatorHandler>(handler => handler.SetInteger("AiState", (int)clientObj.QueryAttr(Attr.aiState)));
    }
}
