using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Knows which players and NPCs are alive, and lets their models die and come back.</summary>
public sealed class AliveManager : WorldSystem
{
    public sealed class Component(int id, ClientObject clientObject)
    {
        public readonly int id = id;
        public readonly ClientObject clientObject = clientObject;
        public bool alive = (bool)clientObject.QueryAttr(Attr.alive);
        public Node? gameObject;
    }

    readonly Dictionary<int, Component> m_components = [];

    static AliveManager() => Application.Ended += static () => onAliveChanged = null;

    /// <summary>With its number in the view. Also for each object that appears.</summary>
    public static event Action<int, bool>? onAliveChanged;

    public static AliveManager? current => World.GetCurrentSystem<AliveManager>();

    public Component[] items => [.. m_components.Values];

    public override void OnCreate()
    {
        base.OnCreate();
        if (SimClientManager.Instance is { } battle)
        {
            battle.playerCreate += Add;
            battle.npcCreate += Add;
            battle.playerRemove += Remove;
            battle.npcRemove += Remove;
            battle.onClear += Clear;
        }
        VisualManager.onSetPlayerGameObject += BindComponentGameObject;
        VisualManager.onSetNpcGameObject += BindComponentGameObject;
    }

    public override void OnDestroy()
    {
        if (SimClientManager.Instance is { } battle)
        {
            battle.playerCreate -= Add;
            battle.npcCreate -= Add;
            battle.playerRemove -= Remove;
            battle.npcRemove -= Remove;
            battle.onClear -= Clear;
        }
        VisualManager.onSetPlayerGameObject -= BindComponentGameObject;
        VisualManager.onSetNpcGameObject -= BindComponentGameObject;
    }

    /// <summary>False for what is neither player nor NPC.</summary>
    public bool QueryAlive(int id) => GetComponent(id) is { alive: true };

    public Component? GetComponent(int id) => m_components.GetValueOrDefault(id);

    void Add(ClientObject obj) => Add(obj.visualID, obj);

    void Remove(ClientObject obj) => Remove(obj.visualID);

    public void Add(int id, ClientObject clientObject)
    {
        var component = m_components[id] = new(id, clientObject);
        clientObject.AddAttrCallback(Attr.alive, OnAliveCallback);
        onAliveChanged?.Invoke(id, component.alive);
    }

    public void Remove(int id)
    {
        if (m_components.Remove(id, out var component)) component.clientObject.RemoveAttrCallback(Attr.alive, OnAliveCallback);
    }

    public void Clear()
    {
        foreach (var id in m_components.Keys.ToArray()) Remove(id);
    }

    void OnAliveCallback(AttrCallbackPara change)
    {
        if (SimClient.Instance?.clientObjFactory.GetClientObject(change.objId) is not { } obj) return;
        if ((bool)change.newValue) Relive(obj.visualID);
        else Die(obj.visualID);
    }

    public void Die(int id)
    {
        if (GetComponent(id) is not { alive: true } component) return;
        component.alive = false;
        onAliveChanged?.Invoke(id, false);
        component.gameObject?.Send<IDieHandler>(static handler => handler.Die());
    }

    public void Relive(int id)
    {
        if (GetComponent(id) is not { alive: false } component) return;
        component.alive = true;
        onAliveChanged?.Invoke(id, true);
        component.gameObject?.Send<IReliveHandler>(static handler => handler.Relive());
    }

    /// <summary>A model that is made for a dead object lies there dead.</summary>
    public void BindComponentGameObject(int id, Node? model)
    {
        if (GetComponent(id) is not { } component) return;
        component.gameObject = model;
        if (!component.alive) model?.Send<IDieHandler>(static handler => handler.Die());
    }
}
