namespace Skarn.Client;

/// <summary>Shows that something is being waited for. There is one box; it can show an indicator at each place of the screen.</summary>
public sealed class WaitingBox : ModalWindow
{
    const int MostDots = 6;

    static Window? m_waitingBoxPrefab;
    static WaitingBox? m_waitingBox;

    static WaitingBox() => Application.Ended += static () => m_waitingBoxPrefab = null;

    readonly Dictionary<Align, WaitingBoxUI> curBoxUis = [];
    readonly Dictionary<Align, string> mMessages = [];
    readonly HashSet<Align> m_pauses = [];
    Routine? waitClose;
    bool m_autoProgress;

    /// <summary>The indicators that the template has.</summary>
    public List<BoxType> boxTypes = [];

    [Authored]
    public sealed class BoxType
    {
        public Align point = Align.Center;
        public WaitingBoxUI ui = null!;
    }

    public static Steps LoadDatabase() => WindowDatabase.LoadWindowPrefab<WaitingBox>(static template => m_waitingBoxPrefab = template);

    /// <summary>None while the start-up has not loaded it yet. Whether dots follow the message is said by the call that makes the box.</summary>
    public static WaitingBox? Show(string message, bool auto_progress = true, Align position = Align.Center)
    {
        if (!m_waitingBox)
        {
            m_waitingBox = WindowDatabase.CreateWindow<WaitingBox>(m_waitingBoxPrefab, Canvas);
            m_waitingBox?.m_autoProgress = auto_progress;
        }
        m_waitingBox?.ShowAt(position, message);
        return m_waitingBox;
    }

    void ShowAt(Align position, string message)
    {
        if (!curBoxUis.ContainsKey(position) && boxTypes.FindLast(type => type.point == position) is { } type) curBoxUis[position] = type.ui;
        curBoxUis.GetValueOrDefault(position)?.Show();
        SetText(message, position);
        ShowDialog(null);
    }

    /// <summary>Closes by itself after some seconds, or when the player is shown what he has received.</summary>
    public static WaitingBox? ShowLittleWhile(float time, Align position = Align.Center)
    {
        if (Show("", false, position) is not { } box) return null;
        box.waitClose?.Stop();
        box.waitClose = box.StartRoutine(box.CloseAfter(time));
        ShowEvent -= box.CloseEarly;
        ShowEvent += box.CloseEarly;
        return box;
    }

    Steps CloseAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        Close();
    }

    void CloseEarly(string windowName)
    {
        if (windowName != "ReceiveShowWindow") return;
        ShowEvent -= CloseEarly;
        waitClose?.Stop();
        Close();
    }

    public void SetText(string message, Align position = Align.Center)
    {
        mMessages[position] = message;
        if (curBoxUis.TryGetValue(position, out var ui)) ui.Text = message;
    }

    /// <summary>Hides one indicator; the box stays open.</summary>
    public void CloseWaitingBox(Align position = Align.Center) => curBoxUis.GetValueOrDefault(position)?.Close();

    public void Pause(bool pause, Align position = Align.Center)
    {
        if (pause) m_pauses.Add(position);
        else m_pauses.Remove(position);
    }

    protected override void OnShow()
    {
        if (m_autoProgress) StartRoutine(AddDots());
    }

    Steps AddDots()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            foreach (var (position, ui) in curBoxUis)
            {
                if (!ui.IsShow || ui.Text == "" || m_pauses.Contains(position)) continue;
                var message = mMessages[position];
                ui.Text = ui.Text.Length < message.Length + MostDots ? ui.Text + "." : message;
            }
        }
    }

    protected override void OnFixedStep()
    {
        foreach (var (position, ui) in curBoxUis)
            if (!m_pauses.Contains(position)) ui.RotateIcon();
    }

    protected override void OnClose()
    {
        base.OnClose();
        foreach (var ui in curBoxUis.Values) ui.Close();
    }

    protected override void OnShut() => ShowEvent -= CloseEarly;
}
