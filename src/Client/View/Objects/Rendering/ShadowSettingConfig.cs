namespace Skarn.Client;

/// <summary>How heroes and things darken the ground of a scene.</summary>
public sealed class ShadowSettingConfig : DataAsset
{
    /// <summary>Of the soft spots that stand for shadows.</summary>
    public Color simpleColor = new(0.22f, 0.08f, 0.32f, 0.42f);

    public bool enableDynamicShadow;

    /// <summary>Below it there are only spots.</summary>
    public GameSetting.GameQuality dynamicNeedGameQuality = GameSetting.GameQuality.Good;
}
