namespace Skarn.Client;

/// <summary>Sounds that are heard alike: equally far and from their place.</summary>
public sealed class EffectTypeAudioGroup : DataAsset
{
    public string type = "";
    /// <summary>Says how its sounds are heard.</summary>
    public SoundSource? sourceTemplate;
    public string[] keys = [];
}
