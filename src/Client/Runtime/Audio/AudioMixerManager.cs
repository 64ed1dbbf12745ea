namespace Skarn.Client;

/// <summary>The mixer through which all sound goes. It follows the player's volumes from the moment in which it is loaded.</summary>
public static class AudioMixerManager
{
    public const string MusicGroup = "Music/BGM", UIAudioGroup = "SFX/UI", EffectAudioGroup = "SFX/Effect";

    /// <summary>In decibels.</summary>
    public const int MinVolume = -10, MaxVolume = 20, silentVolume = -80;

    static SoundMixer? m_mixer;

    static AudioMixerManager()
    {
        GameSetting.onSettingChanged += Refresh;
        Application.Ended += static () => m_mixer = null;
    }

    public static bool isLoad => m_mixer != null;

    public static Steps LoadDatabase() => ContentTables.Load<SoundMixer>("audiomixer", "audiomixer", static mixer =>
    {
        if (mixer == null) return;
        m_mixer = mixer;
        MusicManager.current.SetAudioGroup(GetMusicGroup());
        UIAudioManager.current.SetAudioGroup(GetUIAudioGroup());
        Refresh();
        TransitionTo("Normal", 0);
    });

    /// <summary>None before the mixer is loaded: sounds then play at their full volume.</summary>
    public static SoundGroup? GetGroup(string subPath) => m_mixer?.FindGroup(subPath);

    public static SoundGroup? GetMusicGroup() => GetGroup(MusicGroup);
    public static SoundGroup? GetUIAudioGroup() => GetGroup(UIAudioGroup);
    public static SoundGroup? GetEffectAudioGroup() => GetGroup(EffectAudioGroup);

    /// <summary>"Normal" or, softer, "Loading".</summary>
    public static void TransitionTo(string key, float time) => m_mixer?.TransitionTo(key, time);

    public static void Refresh()
    {
        SetMusicVolume(GameSetting.enableMusic ? GameSetting.musicVolume : 0);
        SetAudioVolume(GameSetting.enableAudio ? GameSetting.audioVolume : 0);
    }

    /// <summary>From 0 to 1.</summary>
    public static void SetMusicVolume(float value) => m_mixer?.SetFloat("MusicVolume", GetVolumeFromRatio(value));
    public static void SetAudioVolume(float value) => m_mixer?.SetFloat("SFXVolume", GetVolumeFromRatio(value));

    public static int GetVolumeFromRatio(float value) =>
        value > 0 ? MinVolume + (int)(Math.Min(value, 1) * (MaxVolume - MinVolume)) : silentVolume;
}
