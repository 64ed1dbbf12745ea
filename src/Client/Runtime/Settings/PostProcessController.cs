namespace Skarn.Client;

/// <summary>Lays light and mood over the picture, at the best quality only.</summary>
public sealed class PostProcessController : Component
{
    /// <summary>The canvas with them, on its own node.</summary>
    Canvas? layer;

    protected override void OnStarted()
    {
        layer = Get<Canvas>();
        OnGameQualityChanged(GameSetting.gameQuality);
    }

    protected override void OnEnabled() => GameSetting.onGameQualityChanged += OnGameQualityChanged;
    protected override void OnDisabled() => GameSetting.onGameQualityChanged -= OnGameQualityChanged;

    void OnGameQualityChanged(GameSetting.GameQuality quality) => layer?.Enabled = quality == GameSetting.GameQuality.Good;
}
