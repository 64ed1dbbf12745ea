namespace Skarn.Client;

/// <summary>How the sounds of effects are played. A key that no group names is never heard.</summary>
public sealed class EffectAudioDatabase : DataAsset
{
    public AudioDelayItem[] audioDelays = [];
    /// <summary>Keys of sounds that follow what makes them.</summary>
    public string[] audioSyncs = [];
    /// <summary>Added to how far the player sees.</summary>
    public float maxPlayDistance = 1000;
    /// <summary>Seconds after a sound's start in which it is not begun again, unless it is much nearer: many equal ones would only be loud.</summary>
    public float equalPause;
    public EffectTypeAudioGroup?[] groups = [];
    /// <summary>For groups without their own.</summary>
    public SoundSource? defaultTypeTemplate;

    readonly Dictionary<string, SoundSource> m_typeTemplates = [];
    readonly Dictionary<string, float> m_delayTimes = [];
    readonly Dictionary<string, string> m_audioTypeDict = [];

    /// <summary>The time is in seconds.</summary>
    public record struct AudioDelayItem(string key, float delayTime);

    protected override void OnLoaded()
    {
        foreach (var group in groups)
        {
            // A gap ends the database.
            if (group == null) return;
            if (group.type == "") continue;
            if (group.sourceTemplate is { } template) m_typeTemplates[group.type] = template;
            foreach (var key in group.keys) m_audioTypeDict[key] = group.type;
        }
        foreach (var delay in audioDelays) m_delayTimes[delay.key] = delay.delayTime;
    }

    /// <summary>Empty for an unknown key.</summary>
    public string GetAudioType(string key) => m_audioTypeDict.GetValueOrDefault(key, "");
    public SoundSource? GetSourceTemplate(string type) => m_typeTemplates.GetValueOrDefault(type) ?? defaultTypeTemplate;
    public float GetDelayTime(string key) => m_delayTimes.GetValueOrDefault(key);
    public bool GetIsSync(string key) => audioSyncs.Contains(key);
}
