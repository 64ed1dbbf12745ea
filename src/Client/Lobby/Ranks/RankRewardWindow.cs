namespace Skarn.Client;

/// <summary>The season's prizes along the rank's score.</summary>
public sealed class RankRewardWindow : Window
{
    RankRewardWindowData m_WindowData = null!;

    /// <summary>The width of a prize with its piece of the line.</summary>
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
    }

    protected override void OnClose() => m_WindowData.OnClose();
}
