/*
 * Shows one of three images for the kind of connection, and a ping as progress, text and colour.
 * The kind is polled from the device by a routine each second, while the ping is pushed by an
 * event of NetManager. The event only stores the number, and the same routine draws it when it
 * differs from the last one drawn. Creation starts both sources and destruction ends both.
 */
namespace Skarn.Client;

/// <summary>Shows by which way the player is connected, and how fast.</summary>
public sealed class NetworkStatusControl : Component
{
    /// <summary>
    /// Higher pings are cut to this before a look is chosen, and the text shows the cut number too.
    /// </summary>
    const int MostPing = 450;

    /// <summary>
    /// Both start at zero, so the label keeps its authored look until a ping other than zero has
    /// come.
    /// </summary>
    int m_curPing, m_lastPing;
    NetworkKind m_currentNetworkReachability;
    Routine? m_ticking;

    public Image? notReachableImage;
    public ProgressImage? wifiImage, phoneImage;
    public Label? statusText;
    public Sprite? notReachableSprite;
    public Sprite[] wifiSprites = [], phoneSprites = [];
    /// <summary>Key of the text around the ping; the number alone is shown without one.</summary>
    public string m_formatString = "";
    public List<PingProgresConfig> m_pingProgressConfigs = [];

    /// <summary>How a ping above the least and up to the most value looks. The last that fits counts.</summary>
    [Authored]
    public sealed class PingProgresConfig
    {
        public float minValue, maxValue, progress;
        public Color textColor = Color.White;
    }

    protected override void OnCreated()
    {
        statusText?.touchable = false;
        notReachableImage?.touchable = false;
        notReachableImage?.sprite = notReachableSprite;
        wifiImage?.spriteList = [.. wifiSprites];
        phoneImage?.spriteList = [.. phoneSprites];
        m_currentNetworkReachability = DeviceFigures.Read().Network;
        RefreshNetworkReachability();
        NetManager.Instance.OnPingValueChanged += OnPingValueChanged;
        m_ticking = CoroutineHandler.StartStaticCoroutine(Tick());
    }

    protected override void OnDestroyed()
    {
        CoroutineHandler.StopStaticCoroutine(m_ticking);
        // At the end of the program the connection may have gone before.
        if (Application.IsRunning) NetManager.Instance.OnPingValueChanged -= OnPingValueChanged;
    }

    Steps Tick()
    {
        while (true)
        {
            // Nodes are switched only on a change; the first state was already drawn in OnCreated.
            if (DeviceFigures.Read().Network is var reachability && reachability != m_currentNetworkReachability)
            {
                m_currentNetworkReachability = reachability;
                RefreshNetworkReachability();
            }
            if (m_curPing != m_lastPing)
            {
                m_lastPing = m_curPing;
                RefreshPing();
            }
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>
    /// Draws nothing itself: however often pings come, Tick redraws at most once a second.
    /// </summary>
    public void OnPingValueChanged(int ping) => m_curPing = ping;

    public void RefreshNetworkReachability()
    {
        wifiImage?.Node.Active = m_currentNetworkReachability == NetworkKind.Local;
        phoneImage?.Node.Active = m_currentNetworkReachability == NetworkKind.Carrier;
        notReachableImage?.Node.Active = m_currentNetworkReachability == NetworkKind.None;
    }

    public void RefreshPing()
    {
        var ping = Math.Min(m_curPing, MostPing);
        // The lower bound is excluded, so ranges can meet without overlapping: with 0 to 100 and
        // 100 to 450, a ping of 100 takes the first, and 900, cut to 450, the second. When no
        // range fits, the former look stays.
        if (m_pingProgressConfigs.FindLast(config => config.minValue < ping && ping <= config.maxValue) is not { } look) return;
        wifiImage?.Progress = look.progress;
        phoneImage?.Progress = look.progress;
        statusText?.text = m_formatString == "" ? $"{ping}" : TextManager.GetText(m_formatString, ping);
        statusText?.color = look.textColor;
    }

    /// <summary>
    /// RefreshPing goes on writing to the label while it is hidden, so it is up to date when it
    /// returns.
    /// </summary>
    public void OpenOrCloseText() => statusText?.Node.Active = !statusText.Node.Active;
}
