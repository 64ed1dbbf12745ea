namespace Skarn.Client;

/// <summary>What the player has set. Changes count at once; <see cref="Restore"/> takes back those made since <see cref="SnapToTemp"/>.</summary>
public static class GameSetting
{
    public enum GameQuality { Low, Normal, Good }

    public const float DefaultMusicVolume = 0.3f, DefaultAudioVolume = 0.3f;

    static GameQuality gameQualityTemp;
    static bool enableMusicTemp, enableAudioTemp;
    static float musicVolumeTemp, audioVolumeTemp, realTimeVoiceVolumeTemp, microphoneVoiceVolumeTemp;

    static GameSetting() => Application.Ended += static () =>
    {
        // Also what changed without the settings window, such as a quality that was too much for the device.
        Save();
        (hasTempValue, isSetting) = (false, false);
    };

    /// <summary>With the quality that comes into force.</summary>
    public static event Action<GameQuality>? onGameQualityChanged;

    /// <summary>Any setting has changed.</summary>
    public static event Action? onSettingChanged;

    public static bool hasTempValue { get; private set; }

    /// <summary>While the settings window is open: a chosen quality is kept, but only comes into force when the player applies it.</summary>
    public static bool isSetting { get; set; }

    static SettingsStore store => SettingsStore.Current;

    public static bool hasGameQuality => store.Has("gameQuality");

    public static GameQuality gameQuality
    {
        get => (GameQuality)store.GetInt("gameQuality");
        set
        {
            LODManager.SetLod(LODType.Low - (int)value);
            store.Set("gameQuality", (int)value);
            if (!isSetting) ApplyQualitySetting();
        }
    }

    public static bool isHighSupports => LODManager.systemLod == LODType.High;
    public static bool isMiddleSupports => LODManager.systemLod <= LODType.Middle;

    public static bool enableMusic { get => IsOn("enableMusic"); set => Switch("enableMusic", value); }
    public static bool enableAudio { get => IsOn("enableAudio"); set => Switch("enableAudio", value); }
    public static bool enableAutoAim { get => IsOn("enableAutoAim"); set => Switch("enableAutoAim", value); }

    public static float musicVolume { get => store.GetFloat("musicVolume", DefaultMusicVolume); set => SetVolume("musicVolume", value); }
    public static float audioVolume { get => store.GetFloat("audioVolume", DefaultAudioVolume); set => SetVolume("audioVolume", value); }
    public static float realTimeVoiceVolume { get => store.GetFloat("realTimeVoiceVolume", 1); set => SetVolume("realTimeVoiceVolume", value); }
    public static float microphoneVoiceVolume { get => store.GetFloat("microphoneVoiceVolume", 1); set => SetVolume("microphoneVoiceVolume", value); }

    static bool IsOn(string key) => store.GetInt(key, 1) == 1;

    static void Switch(string key, bool on)
    {
        store.Set(key, on ? 1 : 0);
        TellSettingChanged();
    }

    static void SetVolume(string key, float volume)
    {
        store.Set(key, volume);
        TellSettingChanged();
    }

    static void TellSettingChanged() => Listeners.Call(onSettingChanged, static listener => listener());

    /// <summary>Brings the chosen quality into force.</summary>
    public static void ApplyQualitySetting()
    {
        var quality = gameQuality;
        Listeners.Call(onGameQualityChanged, listener => listener(quality));
        TellSettingChanged();
        Screen.Quality = (DrawQuality)quality;
    }

    /// <summary>Keeps the present values, all but automatic aiming, for <see cref="Restore"/>.</summary>
    public static void SnapToTemp()
    {
        gameQualityTemp = gameQuality;
        (enableMusicTemp, musicVolumeTemp) = (enableMusic, musicVolume);
        (enableAudioTemp, audioVolumeTemp) = (enableAudio, audioVolume);
        (realTimeVoiceVolumeTemp, microphoneVoiceVolumeTemp) = (realTimeVoiceVolume, microphoneVoiceVolume);
        hasTempValue = true;
    }

    public static void Restore()
    {
        if (!hasTempValue) return;
        gameQuality = gameQualityTemp;
        (enableMusic, musicVolume) = (enableMusicTemp, musicVolumeTemp);
        (enableAudio, audioVolume) = (enableAudioTemp, audioVolumeTemp);
        (realTimeVoiceVolume, microphoneVoiceVolume) = (realTimeVoiceVolumeTemp, microphoneVoiceVolumeTemp);
        hasTempValue = false;
        Save();
    }

    /// <summary>The present values stay.</summary>
    public static void Apply()
    {
        if (!hasTempValue) return;
        hasTempValue = false;
        Save();
        ApplyQualitySetting();
    }

    public static void Save() => store.Save();
}
