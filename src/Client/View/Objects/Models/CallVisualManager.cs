/*
 * Gives each called NPC of the battle an item that takes its model from the object pool.
 * BattleObjects makes the items by the rule given here and follows the battle from OnCreate until
 * OnDestroy, while OnUpdate passes each update on to the items. A model is registered with
 * VisualManager under its item's id, by which messages find it.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The models of NPCs that heroes call. Each skin has its own.</summary>
public sealed class CallVisualManager : WorldSystem
{
    readonly BattleObjects<Item> m_items = new(static obj => obj.simObjType == SimObjectType.npc && IsCall(obj) ? new(obj) : null);

    public static CallVisualManager? current => World.GetCurrentSystem<CallVisualManager>();

    public static bool IsCall(ClientObject obj) => (bool)obj.QueryAttr(Attr.isCall);

    /// <summary>Under which the pool lends its model.</summary>
    public static string GetVisualKey(ClientObject obj) =>
        RoleVisualDatabase.GetRoleKey(RoleKeyIndexDatabase.GetRoleKey((int)obj.QueryAttr(Attr.heroIndex)), (int)obj.QueryAttr(Attr.skinIndex), (string)obj.QueryAttr(Attr.itemKey));

    public override void OnCreate()
    {
        enabled = ready = true;
        m_items.OnRemove = static item => item.OnDestroyInstance();
        m_items.Follow();
    }

    public override void OnDestroy() => m_items.Leave();

    public override void OnUpdate()
    {
        foreach (var (_, item) in m_items) item.Update();
    }

    /// <summary>One of them, with a model while it is in view.</summary>
    public sealed class Item(ClientObject clientObj) : ViewItem(clientObj, VisualManager.SetCallGameObject)
    {
        /// <summary>
        /// Hero "Mochi", skin 1 and item key "cat" give "Mochi_1_cat", the form in which
        /// SkinVisualConfig adds its callPrefabs.
        /// </summary>
        public readonly string key = GetVisualKey(clientObj);

        public override void OnCreateInstance()
        {
            if (instance) return;
            angle = TransformManager.current?.QueryAngle(id, angle) ?? angle;
            instance = ObjectPoolDatabase.Pop(key, position, Heading(angle));
            // When the pool has nothing to give, the item stays without a model, and a later call
            // tries again.
            if (instance is null) return;
            VisualManager.SetCallGameObject(id, instance);
            instance.Get<NpcVisual>()?.Born();
            instance.Send<ISetVisibleHandler>(static handler => handler.SetVisible(true));
        }
    }
}
