namespace Skarn.Client;

/// <summary>A part of the reward show behind which the stage is to be seen: all that hides the stage goes as soon as somebody stands there.</summary>
public sealed class StageSight : Component
{
    readonly List<Canvas> m_Hidden = [];
    ReceiveShowWindow? m_Window;

    protected override void OnFrame()
    {
        if (m_Window || !RoleShowManager.isShown) return;
        m_Window = Node.GetAbove<ReceiveShowWindow>();
        m_Window?.back.Active = false;
        m_Hidden.AddRange(WindowDatabase.GetCanvasList().Where(canvas => canvas && canvas.Enabled && canvas.sortingOrder < m_Window?.orderInLayer));
        SetOthers(false);
    }

    protected override void OnDisabled()
    {
        if (m_Window) m_Window.back.Active = true;
        m_Window = null;
        SetOthers(true);
        m_Hidden.Clear();
    }

    void SetOthers(bool shown)
    {
        foreach (var canvas in m_Hidden)
            if (canvas) canvas.Enabled = shown;
    }
}
