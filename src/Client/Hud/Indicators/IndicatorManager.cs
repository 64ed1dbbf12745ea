using System.Numerics;

namespace Skarn.Client;

/// <summary>Points from the edge of the screen at important things that are out of sight.</summary>
public sealed class IndicatorManager : Component
{
    /// <summary>In place of an indicator's number when there is no such kind.</summary>
    public const int ERROR_ID = -1;

    static IndicatorManager? s_current;

    readonly Dictionary<int, IndicatorInstance> m_indicators = [];
    Rect m_RectTransform = null!;

    // Numbers are not used again.
    int m_nextID = 1;

    public IndicatorDatabase? database;

    /// <summary>None outside battles.</summary>
    public static IndicatorManager? current => s_current ? s_current : null;

    public sealed class IndicatorInstance(int id, IndicatorUI ui)
    {
        public readonly int id = id;
        public readonly IndicatorUI ui = ui;

        /// <summary>Of the thing, in the scene.</summary>
        public Vector3 position;
        public bool visible = true;

        /// <summary>0 to 1.</summary>
        public float progress;
    }

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        s_current = this;
        // Not among the windows: those of the state in which scenes are loaded go when the battle begins.
        var canvas = WindowDatabase.CreateCanvasInScene("Indicators", database.canvasOrderInLayer);
        m_RectTransform = new Node("Indicator RectTransform", canvas.Node).Add<Rect>();
        WindowDatabase.SetRectTransformScretchUtility(m_RectTransform);
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop += OnClear;
        battle.onPause += OnClear;
    }

    /// <summary>A new indicator, by the key of its kind. Its number is what all else here asks for.</summary>
    public int Add(string key)
    {
        if (database?.GetPrefab(key) is not { } prefab) return ERROR_ID;
        var ui = prefab.Node.Clone(m_RectTransform.Node).Get<IndicatorUI>()!;
        // Until its place is known.
        ui.Visible = false;
        m_indicators[m_nextID] = new(m_nextID, ui);
        return m_nextID++;
    }

    public void Remove(int id)
    {
        if (m_indicators.Remove(id, out var indicator)) indicator.ui.Node.Destroy();
    }

    public IndicatorInstance? GetIndicator(int id) => m_indicators.GetValueOrDefault(id);

    public void SetPosition(int id, Vector3 position) => GetIndicator(id)?.position = position;
    public void SetProgress(int id, float progress) => GetIndicator(id)?.progress = progress;
    public void SetVisible(int id, bool visible) => GetIndicator(id)?.visible = visible;

    /// <summary>Plays a timeline on the indicator, by its name.</summary>
    public void PlayEffect(int id, string playable) => GetIndicator(id)?.ui.GetUIComponent()?.Play(playable, false);

    public void OnClear() => Clear();

    public void Clear()
    {
        foreach (var indicator in m_indicators.Values) indicator.ui.Node.Destroy();
        m_indicators.Clear();
    }

    protected override void OnFixedStep()
    {
        var player = VisualManager.localPlayerPosition;
        foreach (var indicator in m_indicators.Values)
        {
            var ui = indicator.ui;
            var inProximity = VisualManager.CheckInView(indicator.position, database!.viewMargin);
            if (!inProximity) ui.Visible = indicator.visible;
            if (!ui.Active) continue;
            ui.OnUpdate(new(indicator.position.X - player.X, indicator.position.Z - player.Z), inProximity);
            ui.CountDown = indicator.progress;
        }
    }
}
