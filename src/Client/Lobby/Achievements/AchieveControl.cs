namespace Skarn.Client;

/// <summary>The way to the achievements, which tells when a reward waits there.</summary>
public sealed class AchieveControl : Component
{
    AchieveDatabase? m_Table;

    public UIComponent mark = null!;

    protected override void OnEnabled()
    {
        m_Table = AchieveDatabase.current;
        m_Table.onChanged += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => m_Table?.onChanged -= Refresh;

    void Refresh()
    {
        mark.Node.Active = m_Table!.anyCanComplete;
        if (mark.Node.Active) mark.Play("NewMark", loop: true);
    }
}
