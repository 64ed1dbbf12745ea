/*
 * Connects the controls with GameSetting, where a change by the player is written at once and not
 * only on applying. OnShow therefore takes a snapshot before it fills the controls, and OnClose
 * calls Restore however the window was closed. The apply button calls Apply first and then closes
 * the window the same way. OnInit connects the handlers, and m_loading keeps them quiet while
 * OnShow sets the values.
 */
namespace Skarn.Client;

/// <summary>Sound, aiming and quality. What is not applied is taken back when the window closes, all but automatic aiming.</summary>
public sealed class SettingWindow : Window
{
    public Slider? musicVolumeSlider, audioVolumeSlider;
    public Toggle? enableMusicToggle, enableAudioToggle, enableAutoAimToggle;
    public Toggle? lowQualityToggle, nomalQualityToggle, goodQualityToggle;
    /// <summary>Over choices that the device cannot show.</summary>
    public Button? nomalQualityDisableBtn, goodQualityDisableBtn;
    public Button? exitButton, logoutButton, applyButton;

    public Node? feedback;

    /// <summary>The controls are being set: what they tell is no wish of the player.</summary>
    bool m_loading;

    protected override void OnInit()
    {
        RefreshSupport();
        exitButton?.onClick += static () => GameManager.Instance.ExitGame();
        logoutButton?.onClick += Logout;
        applyButton?.onClick += ApplySetting;

        Connect(musicVolumeSlider, static volume => GameSetting.musicVolume = volume);
        Connect(audioVolumeSlider, static volume => GameSetting.audioVolume = volume);
        Connect(enableMusicToggle, static on => GameSetting.enableMusic = on);
        Connect(enableAudioToggle, static on => GameSetting.enableAudio = on);
        Connect(enableAutoAimToggle, static on => GameSetting.enableAutoAim = on);
        Connect(lowQualityToggle, GameSetting.GameQuality.Low);
        Connect(nomalQualityToggle, GameSetting.GameQuality.Normal);
        Connect(goodQualityToggle, GameSetting.GameQuality.Good);
        nomalQualityDisableBtn?.onClick += TellUnsupported;
        goodQualityDisableBtn?.onClick += TellUnsupported;
    }

    /// <summary>
    /// m_loading is read when the control reports, not when it is connected, so one handler serves
    /// both filling and use.
    /// </summary>
    void Connect(Slider? slider, Action<float> set) => slider?.onChanged += value =>
    {
        if (!m_loading) set(value);
    };

    void Connect(Toggle? toggle, Action<bool> set) => toggle?.onChanged += on =>
    {
        if (!m_loading) set(on);
    };

    /// <summary>
    /// Only the toggle that goes on writes its quality; the one that goes off is ignored. From Low
    /// to Good, the order of the two reports thus does not matter. It passes through the overload
    /// for bool, so m_loading holds here as well.
    /// </summary>
    void Connect(Toggle? choice, GameSetting.GameQuality quality) => Connect(choice, on =>
    {
        if (on) GameSetting.gameQuality = quality;
    });

    /// <summary>
    /// A quality that is not supported has its toggle locked and a button shown in its place for
    /// clicks, which leads to TellUnsupported. Low has no such check.
    /// </summary>
    void RefreshSupport()
    {
        nomalQualityToggle?.interactable = GameSetting.isMiddleSupports;
        nomalQualityDisableBtn?.Node.Active = !GameSetting.isMiddleSupports;
        goodQualityToggle?.interactable = GameSetting.isHighSupports;
        goodQualityDisableBtn?.Node.Active = !GameSetting.isHighSupports;
    }

    static void TellUnsupported() => PopInfoWindow.ShowInfo(TextManager.GetText("disableQualityBtn"));

    protected override void OnShow()
    {
        GameSetting.isSetting = true;
        // Must come before the player can change anything: this is the state that Restore in
        // OnClose goes back to.
        GameSetting.SnapToTemp();
        m_loading = true;
        musicVolumeSlider?.value = GameSetting.musicVolume;
        audioVolumeSlider?.value = GameSetting.audioVolume;
        enableMusicToggle?.isOn = GameSetting.enableMusic;
        enableAudioToggle?.isOn = GameSetting.enableAudio;
        enableAutoAimToggle?.isOn = GameSetting.enableAutoAim;
        lowQualityToggle?.isOn = GameSetting.gameQuality == GameSetting.GameQuality.Low;
        nomalQualityToggle?.isOn = GameSetting.gameQuality == GameSetting.GameQuality.Normal;
        goodQualityToggle?.isOn = GameSetting.gameQuality == GameSetting.GameQuality.Good;
        m_loading = false;
        exitButton?.Node.Active = WindowDatabase.gameState == GameState.Lobby;
        feedback?.Active = WindowDatabase.gameState == GameState.Lobby;
    }

    protected override void OnClose()
    {
        GameSetting.isSetting = false;
        GameSetting.Restore();
    }

    void ApplySetting()
    {
        // Before Close, because OnClose calls Restore on this way too.
        GameSetting.Apply();
        Close();
    }

    /// <summary>
    /// With briskoManager the window stays open until Leave is called back. With pluvoManager it
    /// closes at once, and nothing here disconnects. Without either, Leave runs immediately.
    /// </summary>
    public void Logout()
    {
        var game = GameManager.Instance;
        if (game.briskoManager)
        {
            game.briskoManager.Logout(Leave);
            return;
        }
        if (game.pluvoManager)
        {
            Close();
            // The connection ends when the service says that it is done.
            game.pluvoManager.Logout();
            return;
        }
        Leave();

        void Leave()
        {
            // Closing first withdraws settings that were not applied while the connection still
            // stands.
            Close();
            NetManager.Instance.Disconnect();
        }
    }
}
