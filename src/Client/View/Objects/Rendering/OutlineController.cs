/*
 * Turns the OutlineRenderers on its own node on or off by the game quality, at the start and with
 * each change while it is enabled.
 */
namespace Skarn.Client;

/// <summary>Switches the outlines of its camera with the quality.</summary>
public sealed class OutlineController : Component
{
    protected override void OnStarted()
    {
        // The event tells only of changes, so the starting quality is applied here.
        if (OutlineSystem.supports) OnGameQualityChanged(GameSetting.gameQuality);
        else Destroy();
    }

    protected override void OnEnabled() => GameSetting.onGameQualityChanged += OnGameQualityChanged;
    protected override void OnDisabled() => GameSetting.onGameQualityChanged -= OnGameQualityChanged;

    void OnGameQualityChanged(GameSetting.GameQuality quality)
    {
        foreach (var component in Node.Components)
            if (component is OutlineRenderer outline) outline.Enabled = OutlineSystem.CheckEnable(quality);
    }
}
