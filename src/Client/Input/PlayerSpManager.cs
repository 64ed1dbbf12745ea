using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Follows how charged the local player's big skill is: shows it and tells when it is full.</summary>
public sealed class PlayerSpManager : WorldSystem
{
    public sealed class Component
    {
        public static readonly Component Null = new();

        public ClientObject? clientObject;
        public int sp;
        public int maxSp;

        /// <summary>In the frame before.</summary>
        public int lastSp;

        public bool IsNull => clientObject == null;
    }

    readonly Dictionary<int, Component> m_components = [];
    Image? m_spImage;

    static PlayerSpManager() => Application.Ended += static () => (OnSpMaxEvent, OnSpNotMaxEvent) = (null, null);

    public static event Action? OnSpMaxEvent;
    public static event Action? OnSpNotMaxEvent;

    public static PlayerSpManager? current => World.GetCurrentSystem<PlayerSpManager>();

    /// <summary>By the number of the object in the view.</summary>
    public Component GetComponent(int id) => m_components.GetValueOrDefault(id, Component.Null);
    public Component[] components => [.. m_components.Values];
    public int GetCurSp() => GetComponent(VisualManager.localPlayerID).sp;

    public override void OnCreate()
    {
        enabled = ready = true;
        if (SimClientManager.Instance is not { } battle) return;
        battle.playerCreate += OnPlayerCreate;
        battle.playerRemove += OnPlayerRemove;
        battle.onPause += m_components.Clear;
        battle.onStop += m_components.Clear;
    }

    public override void OnDestroy()
    {
        if (SimClientManager.Instance is not { } battle) return;
        battle.playerCreate -= OnPlayerCreate;
        battle.playerRemove -= OnPlayerRemove;
        battle.onPause -= m_components.Clear;
        battle.onStop -= m_components.Clear;
    }

    void OnPlayerCreate(ClientObject player)
    {
        if (player.visualID != VisualManager.localPlayerID) return;
        // It may have one from before a pause.
        player.RemoveAttrCallback(Attr.sp, OnSpChanged);
        player.AddAttrCallback(Attr.sp, OnSpChanged);
        m_components[player.visualID] = new() { clientObject = player, sp = (int)player.QueryAttr(Attr.sp), maxSp = (int)player.QueryAttr(Attr.maxSp) };
    }

    void OnPlayerRemove(ClientObject player)
    {
        if (m_components.Remove(player.visualID)) player.RemoveAttrCallback(Attr.sp, OnSpChanged);
    }

    void OnSpChanged(AttrCallbackPara change)
    {
        if (SimClient.Instance?.clientObjFactory.GetClientObject(change.objId) is not { } player || GetComponent(player.visualID) is not { IsNull: false } component) return;
        component.sp = (int)change.newValue;
        component.maxSp = (int)player.QueryAttr(Attr.maxSp);
    }

    public override void OnUpdate()
    {
        foreach (var component in m_components.Values)
        {
            var (isFull, wasFull) = (component.sp >= component.maxSp, component.lastSp >= component.maxSp);
            if (wasFull && !isFull) OnSpNotMaxEvent?.Invoke();
            if (isFull && !wasFull) OnSpMaxEvent?.Invoke();
            if (!m_spImage) m_spImage = RuntimeUIManager.GetUIComponent<Image>("skillChargeImage");
            m_spImage?.fillAmount = component.maxSp > 0 && !isFull ? (float)component.sp / component.maxSp : 0;
            component.lastSp = component.sp;
        }
    }
}
