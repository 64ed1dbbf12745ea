namespace Skarn.Client;

/// <summary>Lowers the quality by one step when the picture has often been slow.</summary>
public sealed class GameQualityController : Component
{
    const int standardFps = 24;
    const float sampleRate = 0.1f;
    const float fpsMeasureInverval = 2;

    /// <summary>So many slow samples are borne.</summary>
    public int thresholdCount = 100;

    int m_totalCount, m_frameCount, m_fPS;
    float m_sampleElapsed, m_fpsElapsed;

    protected override void OnCreated() => OnGameQualityChanged(GameSetting.gameQuality);
    protected override void OnEnabled() => GameSetting.onGameQualityChanged += OnGameQualityChanged;
    protected override void OnDisabled() => GameSetting.onGameQualityChanged -= OnGameQualityChanged;

    void OnGameQualityChanged(GameSetting.GameQuality quality)
    {
        // Below the lowest there is nothing to go to: it stays off for the rest of its life.
        Enabled = quality != GameSetting.GameQuality.Low;
        (m_fpsElapsed, m_frameCount, m_fPS) = (0, 0, standardFps);
    }

    protected override void OnFrame()
    {
        MeasureFps();
        m_sampleElapsed += Time.Delta;
        if (m_sampleElapsed < sampleRate) return;
        m_sampleElapsed -= sampleRate;
        if (m_fPS >= standardFps || ++m_totalCount <= thresholdCount) return;
        (m_totalCount, m_sampleElapsed) = (0, 0);
        GameSetting.gameQuality--;
    }

    void MeasureFps()
    {
        m_frameCount++;
        m_fpsElapsed += Time.Delta;
        if (m_fpsElapsed < fpsMeasureInverval) return;
        m_fPS = (int)(m_frameCount / m_fpsElapsed);
        (m_fpsElapsed, m_frameCount) = (0, 0);
    }
}
