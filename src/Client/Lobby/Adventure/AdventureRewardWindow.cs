namespace Skarn.Client;

/// <summary>The prizes along the season's adventure, and the tasks that bring players there.</summary>
public sealed class AdventureRewardWindow : Window
{
    AdventureRewardWindowData m_WindowData = null!;
    Routine? m_Refresh;

    /// <summary>The width of a level with its piece of the line.</summary>
    public int itemSizeX = 320;

    /// <summary>Through which the track is seen.</summary>
    public Rect track = null!;

    protected override void OnInit()
    {
        m_WindowData = new(itemSizeX);
        m_WindowData.BindDataToGameObject(Node);
    }

    protected override void OnShow()
    {
        m_WindowData.visibleSizeX = track.area.Width;
        m_WindowData.OnShow();
        m_WindowData.Refresh();
        m_Refresh = StartRoutine(RefreshTimes());
    }

    protected override void OnClose()
    {
        StopRoutine(m_Refresh);
        m_WindowData.OnClose();
    }

    Steps RefreshTimes()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            m_WindowData.Update();
        }
    }
}
