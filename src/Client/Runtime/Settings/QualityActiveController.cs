namespace Skarn.Client;

/// <summary>Shows its node only from a quality upward.</summary>
public sealed class QualityActiveController : Component
{
    public GameSetting.GameQuality reqiredQuality = GameSetting.GameQuality.Good;

    protected override void OnStarted()
    {
        OnGameQualityChanged(GameSetting.gameQuality);
        // Until the end, for a hidden node has to come back.
        GameSetting.onGameQualityChanged += OnGameQualityChanged;
    }

    protected override void OnDestroyed() => GameSetting.onGameQualityChanged -= OnGameQualityChanged;

    void OnGameQualityChanged(GameSetting.GameQuality quality) => Node.Active = quality >= reqiredQuality;
}
