namespace Skarn.Client;

/// <summary>How long the player has been waiting for a battle, and the way out.</summary>
public sealed class MatchTimeWindow : Window
{
    int m_shownSeconds = -1;

    public Label text = null!;
    public Button cancelButton = null!;
    /// <summary>It stands where the battle button was; over the team's window it has another place.</summary>
    public Node panel = null!, home = null!, team = null!;

    // In place of the panel where another screen than the home has its own buttons.
    public Node? strip;
    public Label? stripText;
    public Button? stripCancelButton;

    /// <summary>Seconds that are shown.</summary>
    public double nowTime { get; private set; }

    /// <summary>Since when, in seconds since 1970; 0 for now.</summary>
    public long queueTime
    {
        get;
        set
        {
            field = value;
            nowTime = value == 0 ? 0 : Math.Max(0, (DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds - value);
        }
    }

    protected override void OnInit()
    {
        cancelButton.onClick += NetQueueInfo.Instance.CancelQueue;
        stripCancelButton?.onClick += NetQueueInfo.Instance.CancelQueue;
    }

    protected override void OnShow()
    {
        if (WindowDatabase.GetWindow<EnrollReadyWindow>() is { IsShow: true }) Close();
        else Place();
    }

    void Place()
    {
        var teamWindow = WindowDatabase.GetWindow<TeamWindow>() is { IsShow: true } open ? open : null;
        var screen = WindowDatabase.GetScreen().GetTopWindow();
        var place = teamWindow ? team : home;
        if (panel.Parent != place) panel.SetParent(place);
        var hasPanel = strip == null || teamWindow || screen is null or MainWindow;
        panel.Active = hasPanel;
        strip?.Active = !hasPanel;
        if ((teamWindow ?? screen) is { } below) StayOver(below);
    }

    /// <summary>It may have been opened later. What is opened from it lies on top.</summary>
    void StayOver(Window below)
    {
        var index = below.Node.SiblingIndex;
        if (below.Node.Parent == Node.Parent && Node.SiblingIndex < index) Node.SiblingIndex = index;
    }

    protected override void OnFrame()
    {
        Place();
        nowTime += Time.Delta;
        var seconds = (int)nowTime;
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        text.text = $"{seconds % 3600 / 60:D2}:{seconds % 60:D2}";
        stripText?.text = text.text;
    }
}
