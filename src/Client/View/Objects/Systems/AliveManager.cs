using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Knows which players and NPCs are alive, and lets their models die and come back.</summary>
public sealed class AliveManager : WorldSystem
{
    const string DieSound = "die", ReliveSound = "revive";

    public sealed class Component(int id, ClientObject clientObject)
    {
        public readonly int id = id;
        public readonly ClientObject clientObject = clientObject;
        public bool alive = (bool)clientObject.QueryAttr(Attr.alive);
        public Node? gameObject;
    }

    readonly BattleObjects<Component> m_components = new(static obj => obj.simObjType is SimObjectType.player or SimObjectType.npc ? new(obj.visualID, obj) : null);

    static AliveManager() => Application.Ended += static () => onAliveChanged = null;

    /// <summary>With its number in the view. Also for each object that appears.</summary>
    public static event Action<int, bool>? onAliveChanged;

    public static AliveManager? current => World.GetCurrentSystem<AliveManager>();

    public override void OnCreate()
    {
        base.OnCreate();
        m_components.OnAdd = static component => onAliveChanged?.Invoke(component.id, component.alive);
        m_components.OnModel = BindModel;
        m_components.On(SetAlive, Attr.alive);
        m_components.Follow();
    }

    public override void OnDestroy() => m_components.Leave();

    /// <summary>False for what is neither player nor NPC.</summary>
    public bool QueryAlive(int id) => GetComponent(id) is { alive: true };

    public Component? GetComponent(int id) => m_components.Find(id);

    static void SetAlive(Component component, AttrCallbackPara change)
    {
        var alive = (bool)change.newValue;
        if (component.alive == alive) return;
        component.alive = alive;
        onAliveChanged?.Invoke(component.id, alive);
        if (alive) component.gameObject?.Send<IReliveHandler>(static handler => handler.Relive());
        else component.gameObject?.Send<IDieHandler>(static handler => handler.Die());
        // No sound gives away who hides.
        if (component.clientObject.simObjType == SimObjectType.player && component.gameObject is { } model && VisualManager.QueryObjectVisible(component.id))
            EffectAudioManager.current?.Play(alive ? ReliveSound : DieSound, model);
    }

    /// <summary>A model that is made for a dead object lies there dead.</summary>
    static void BindModel(Component component, Node? model)
    {
        component.gameObject = model;
        if (!component.alive) model?.Send<IDieHandler>(static handler => handler.Die());
    }
}
