namespace Skarn.Client;

/// <summary>Lets players turn the hero on the stage, and tap him.</summary>
public sealed class BindRoleShowInteractEvent : Component, IPointerClick, IDrag
{
    /// <summary>Seconds in which he has time to be glad.</summary>
    const double kInterval = 4;

    double m_lastClickTime;

    protected override void OnCreated() => m_lastClickTime = Time.Now;

    public void OnPointerClick(PointerEvent pointer)
    {
        // The end of a turn is no tap.
        if (pointer.Dragging || Time.Now - m_lastClickTime < kInterval) return;
        RoleShowManager.ClickRole();
        m_lastClickTime = Time.Now;
    }

    public void OnDrag(PointerEvent pointer) => RoleShowManager.RotateRole(pointer.Delta.X);
}
