/*
 * While enabled, gives the current SceneView the shadow settings of its config, and puts the
 * defaults back when disabled.
 */
namespace Skarn.Client;

/// <summary>Gives the shadows of its scene their looks.</summary>
public sealed class ShadowManager : Component
{
    /// <summary>
    /// One above Good, so as a threshold it lies out of reach even at that quality.
    /// </summary>
    const DrawQuality Never = DrawQuality.Good + 1;

    public ShadowSettingConfig? setting;

    protected override void OnEnabled()
    {
        if (setting == null) return;
        SceneView.Current.Shadows = new()
        {
            RealFrom = setting.enableDynamicShadow ? (DrawQuality)setting.dynamicNeedGameQuality : Never,
            Spot = setting.simpleColor,
        };
    }

    protected override void OnDisabled() => SceneView.Current.Shadows = new();
}
