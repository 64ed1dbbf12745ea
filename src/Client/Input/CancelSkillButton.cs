namespace Skarn.Client;

/// <summary>Where an aimed skill is taken back. It is there only while one is held.</summary>
public sealed class CancelSkillButton : SingleComponent<CancelSkillButton>, IPointerEnter, IPointerExit
{
    MoveButtonInputUseSkill? m_user;

    public EventList onEnterButton = new();
    public EventList onExitButton = new();

    protected override void OnCreated()
    {
        base.OnCreated();
        Node.Active = false;
    }

    public void ShowX(MoveButtonInputUseSkill user)
    {
        if (Node.Active) return;
        Node.Active = true;
        m_user = user;
    }

    public void CloseX()
    {
        if (!Node.Active) return;
        Node.Active = false;
        onExitButton.Raise();
    }

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (!m_user) return;
        m_user.doNotUseNextSkill = true;
        onEnterButton.Raise();
    }

    public void OnPointerExit(PointerEvent pointer)
    {
        if (!m_user) return;
        m_user.doNotUseNextSkill = false;
        onExitButton.Raise();
    }
}
