using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// The models of all players of a battle. This file follows the players; <c>PlayerVisualManager.Item.cs</c> makes and changes
/// their models, <c>PlayerVisualManager.Preload.cs</c> loads what they need.
/// </summary>
public sealed partial class PlayerVisualManager : Component
{
    static PlayerVisualManager? s_current;

    readonly BattleObjects<Item> m_items = new(static player => IsPlayer(player.logicType) ? new(player) : null);
    readonly List<PlayerCheckCollideData> m_listItems = [];

    /// <summary>A player who may stand in the local player's way, and where the view shows it.</summary>
    public readonly record struct PlayerCheckCollideData(ClientObject clientObj, Vector3 position);

    /// <summary>None outside battles.</summary>
    public static PlayerVisualManager? current => s_current ? s_current : null;

    public static bool IsPlayer(string key) => key == LogicType.player;

    protected override void OnCreated()
    {
        s_current = this;
        m_items.OnAdd = OnAdd;
        m_items.OnRemove = static item => item.OnDestroyInstance();
        m_items.On(OnScaleMulChanged, Attr.scaleMul);
        m_items.On(static (item, change) => item.SetRepalceModel((string)change.newValue), Attr.replaceModel);
        m_items.On(OnActionSetChanged, Attr.actionSet);
        m_items.Follow();
        Register();
    }

    protected override void OnDestroyed()
    {
        s_current = null;
        m_items.Leave();
    }

    protected override void OnFrame()
    {
        foreach (var (_, item) in m_items) item.Update();
    }

    /// <summary>Takes the model away. One who lives gets another as soon as it comes into view.</summary>
    public void Remove(int id) => m_items.Find(id)?.OnDestroyInstance();

    /// <summary>The local player sees what its friends see.</summary>
    static void OnAdd(Item item)
    {
        if (!item.localPlayer && SimClient.Instance?.mainPlayer is { } player && !SimRelationManager.IsEnemy(item.clientObj, player)) VisualManager.AddViewer(item.id);
    }

    /// <summary>From percent that are added to the usual size.</summary>
    public static float GetScaleFromProp(int scaleMul) => scaleMul > -100 ? (scaleMul + 100) * 0.01f : 1;

    static void OnScaleMulChanged(Item item, AttrCallbackPara change)
    {
        item.scale = GetScaleFromProp((int)change.newValue);
        ScaleMessage.Trigger(item.id, item.scale);
    }

    static void OnActionSetChanged(Item item, AttrCallbackPara change)
    {
        item.actionSet = Math.Max((int)change.newValue, 0);
        item.instance?.Send<ISetActionSetHandler>(handler => handler.SetActionSet(item.actionSet));
    }

    /// <summary>Everybody who can be met but the local player. The list is filled again with the next call.</summary>
    public List<PlayerCheckCollideData> QueryPlayerCheckCollideDatas()
    {
        m_listItems.Clear();
        foreach (var (_, item) in m_items)
            if (!item.localPlayer && item.instance) m_listItems.Add(new(item.clientObj, item.shownPosition));
        return m_listItems;
    }
}
