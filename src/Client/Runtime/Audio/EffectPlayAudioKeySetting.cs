namespace Skarn.Client;

/// <summary>The effects that are heard whenever they are seen: by a sound of the same name.</summary>
public sealed class EffectPlayAudioKeySetting : DataAsset
{
    public string[] playAudioKeys = [];

    readonly HashSet<string> m_Keys = [];

    protected override void OnLoaded() => m_Keys.UnionWith(playAudioKeys);

    public bool GetIsNeedPlay(string key) => m_Keys.Contains(key);
}
