/*
 * Starts the client twice in one process on the same data folder and checks that settings applied
 * in the first run hold in the second. StartGame comes first, as OpenSettings and Hear step the
 * loop that it sets up. The effect of the music settings is measured in the sound output and not
 * only read from the controls.
 */
using Skarn.Client;
using Skarn.Platform;

namespace Skarn.Scenarios;

public sealed class SettingsTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    /// <summary>
    /// Taken before a test replaces the static reader. Dispose puts it back, or later tests in this
    /// process would see the made-up device.
    /// </summary>
    readonly Func<DeviceFigures> _realDevice = DeviceFigures.Read;

    public void Dispose()
    {
        Application.End();
        DeviceFigures.Read = _realDevice;
        Directory.Delete(_folder, recursive: true);
    }

    void StartGame()
    {
        AppFolders.Data = _folder;
        // Each start gets a new store on the same path, so values cannot linger in the old object.
        SettingsStore.Current = new(Path.Combine(_folder, "settings.json"));
        // Only the music is measured: the message that no server answers opens with a sound, and nobody knows when.
        SettingsStore.Current.Set("enableAudio", 0);
        GameLoop.Restart();
        ClientStart.Run();
        // The first start of a process has done so already.
        LODManager.Initialize();
        ThisGame.StepUntil(static () => WindowDatabase.GetWindow<LoginWindow>() is { IsShow: true });
    }

    static SettingWindow OpenSettings()
    {
        WindowDatabase.ShowWindow<SettingWindow>();
        ThisGame.StepUntil(static () => WindowDatabase.GetWindow<SettingWindow>() is { IsShow: true });
        return WindowDatabase.GetWindow<SettingWindow>()!;
    }

    /// <summary>The loudest moment of some seconds, in which pieces fade and their pauses pass.</summary>
    static float Hear()
    {
        // Before the clip is loaded there would be only silence to measure.
        ThisGame.StepUntil(static () => MusicManager.current.GetClip("lobby") != null);
        SoundOutput.Current.HasDevice = true;
        // A fiftieth of a second, the same 0.02 s that each step takes, with two values for each
        // tick of the rate.
        var heard = new float[SoundClip.Rate / 50 * 2];
        var loudest = 0f;
        for (var frame = 0; frame < 200; frame++)
        {
            GameLoop.Current.Step(0.02f);
            SoundOutput.Current.Read(heard);
            // Of 200 frames, or 4 seconds, the first 101 are played but not measured, so a fade
            // from the previous setting does not count.
            if (frame > 100) loudest = MathF.Max(loudest, heard.Max());
        }
        return loudest;
    }

    [Fact]
    public void What_the_player_sets_and_applies_is_there_after_a_restart()
    {
        // One that can show everything, whatever machine this is.
        DeviceFigures.Read = static () => new() { ProcessorCount = 4, SystemMemory = 8000 };
        StartGame();
        var usual = Hear();
        Assert.InRange(usual, 0.01f, 1);
        var window = OpenSettings();
        Assert.True(window.goodQualityToggle!.isOn);
        window.musicVolumeSlider!.value = 0.9f;
        // Apply has not been clicked yet: the slider must be heard at once.
        Assert.True(Hear() > usual * 1.5f);
        window.enableMusicToggle!.isOn = false;
        window.lowQualityToggle!.isOn = true;
        window.applyButton!.Click();
        Assert.InRange(Hear(), 0, 0.001f);
        Application.End();

        StartGame();
        Assert.Equal(DrawQuality.Low, Screen.Quality);
        Assert.InRange(Hear(), 0, 0.001f);
        window = OpenSettings();
        Assert.True(window.lowQualityToggle!.isOn);
        // The volume is kept although the music is off, so switching it on again below must bring
        // back the louder sound.
        Assert.Equal((0.9f, false), (window.musicVolumeSlider!.value, window.enableMusicToggle!.isOn));
        window.enableMusicToggle.isOn = true;
        Assert.True(Hear() > usual * 1.5f);
        Application.End();
    }
}
