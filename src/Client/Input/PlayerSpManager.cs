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

        public void Refresh()
        {
            sp = (int)clientObject!.QueryAttr(Attr.sp);
            maxSp = (int)clientObject.QueryAttr(Attr.maxSp);
        }
    }

    readonly BattleObjects<Component> m_components = new(static player => player.visualID == VisualManager.localPlayerID ? new() { clientObject = player } : null);
    Image? m_spImage;

    static PlayerSpManager() => Application.Ended += static () => (OnSpMaxEvent, OnSpNotMaxEvent) = (null, null);

    public static event Action? OnSpMaxEvent;
    public static event Action? OnSpNotMaxEvent;

    public static PlayerSpManager? current => World.GetCurrentSystem<PlayerSpManager>();

    /// <summary>By the number of the object in the view.</summary>
    public Component GetComponent(int id) => m_components.Find(id) ?? Component.Null;
    public int GetCurSp() => GetComponent(VisualManager.localPlayerID).sp;

    public override void OnCreate()
    {
        enabled = ready = true;
        m_components.OnAdd = static component => component.Refresh();
        m_components.On(static (component, _) => component.Refresh(), Attr.sp);
        m_components.Follow();
    }

    public override void OnDestroy() => m_components.Leave();

    public override void OnUpdate()
    {
        foreach (var (_, component) in m_components)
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
