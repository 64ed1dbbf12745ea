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

    readonly Dictionary<int, Item> m_items = [];
    readonly List<PlayerCheckCollideData> m_listItems = [];

    /// <summary>A player who may stand in the local player's way, and where the view shows it.</summary>
    public readonly record struct PlayerCheckCollideData(ClientObject clientObj, Vector3 position);

    /// <summary>None outside battles.</summary>
    public static PlayerVisualManager? current => s_current ? s_current : null;

    public static bool IsPlayer(string key) => key == LogicType.player;

    public Item[] items => [.. m_items.Values];

    public Item? GetItem(int id) => m_items.GetValueOrDefault(id);

    protected override void OnCreated()
    {
        s_current = this;
        if (SimClientManager.Instance is { } battle)
        {
            battle.onClear += Clear;
            battle.playerCreate += OnPlayerCreate;
            battle.playerRemove += OnPlayerRemove;
        }
        Register();
    }

    protected override void OnDestroyed()
    {
        s_current = null;
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear -= Clear;
        battle.playerCreate -= OnPlayerCreate;
        battle.playerRemove -= OnPlayerRemove;
    }

    protected override void OnFrame()
    {
        foreach (var item in m_items.Values) item.Update();
    }

    void OnPlayerCreate(ClientObject player) => Add(player.visualID, RoleKeyIndexDatabase.GetRoleKey((int)player.QueryAttr(Attr.heroIndex)),
        (int)player.QueryAttr(Attr.skinIndex), UtilFunc.ToVector3(player.position), player.angle, player);

    void OnPlayerRemove(ClientObject player) => Remove(player.visualID);

    public void Add(int id, string roleKey, int skinIndex, Vector3 position, float angle, ClientObject clientObject)
    {
        Remove(id);
        clientObject.AddAttrCallback(Attr.scaleMul, OnScaleMulChanged);
        clientObject.AddAttrCallback(Attr.replaceModel, OnReplaceModelChanged);
        clientObject.AddAttrCallback(Attr.actionSet, OnActionSetChanged);
        var isLocal = id == VisualManager.localPlayerID;
        // The local player sees what its friends see.
        if (!isLocal && SimClient.Instance?.mainPlayer is { } player && !SimRelationManager.IsEnemy(clientObject, player)) VisualManager.AddViewer(id);
        m_items[id] = new(id, position, angle)
        {
            localPlayer = isLocal,
            roleKey = roleKey,
            roleIndex = RoleKeyIndexDatabase.GetRoleIndex(roleKey),
            skinIndex = skinIndex,
            clientObj = clientObject,
            scale = GetScaleFromProp((int)clientObject.QueryAttr(Attr.scaleMul)),
            requestReplaceModel = (string)clientObject.QueryAttr(Attr.replaceModel),
            actionSet = (int)clientObject.QueryAttr(Attr.actionSet),
        };
    }

    public void Remove(int id)
    {
        if (!m_items.Remove(id, out var item)) return;
        item.clientObj.RemoveAttrCallback(Attr.scaleMul, OnScaleMulChanged);
        item.clientObj.RemoveAttrCallback(Attr.replaceModel, OnReplaceModelChanged);
        item.clientObj.RemoveAttrCallback(Attr.actionSet, OnActionSetChanged);
        item.OnDestroyInstance();
    }

    public void Clear()
    {
        foreach (var id in m_items.Keys.ToArray()) Remove(id);
    }

    /// <summary>From percent that are added to the usual size.</summary>
    public static float GetScaleFromProp(int scaleMul) => scaleMul > -100 ? (scaleMul + 100) * 0.01f : 1;

    Item? FindItem(AttrCallbackPara change) => SimClient.Instance?.clientObjFactory.GetClientObject(change.objId) is { } obj ? GetItem(obj.visualID) : null;

    void OnScaleMulChanged(AttrCallbackPara change)
    {
        if (FindItem(change) is not { } item) return;
        item.scale = GetScaleFromProp((int)change.newValue);
        ScaleMessage.Trigger(item.id, item.scale);
    }

    void OnActionSetChanged(AttrCallbackPara change)
    {
        if (FindItem(change) is not { } item) return;
        item.actionSet = Math.Max((int)change.newValue, 0);
        item.instance?.Send<ISetActionSetHandler>(handler => handler.SetActionSet(item.actionSet));
    }

    void OnReplaceModelChanged(AttrCallbackPara change) => FindItem(change)?.SetRepalceModel((string)change.newValue);

    /// <summary>Everybody who can be met but the local player. The list is filled again with the next call.</summary>
    public List<PlayerCheckCollideData> QueryPlayerCheckCollideDatas()
    {
        m_listItems.Clear();
        foreach (var item in m_items.Values)
            if (!item.localPlayer && item.instance) m_listItems.Add(new(item.clientObj, item.shownPosition));
        return m_listItems;
    }
}
