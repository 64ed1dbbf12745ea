/*
 * Tests of the player's settings and of the picture quality, which depends on what the device can
 * do. DeviceFigures.Read is replaced by a function with made-up figures, and LODManager.Initialize
 * then works out the quality as at a start of the game. Settings go to a file of their own. Both
 * replacements are static, so Dispose puts back the real reader and the usual store for the tests
 * that follow.
 */
using Skarn.Platform;
using static Skarn.Client.GameSetting;

namespace Skarn.Client.Tests;

public sealed class SettingTests : IDisposable
{
    /// <summary>
    /// Each number lies just above a limit: a memory of 3000, a frequency of 2500 or three
    /// processors already cost quality.
    /// </summary>
    static readonly DeviceFigures Strong = new() { SystemMemory = 3001, ProcessorCount = 4, ProcessorFrequency = 2501, GraphicsKind = GraphicsKind.Vulkan };

    /// <summary>
    /// Kept from before the constructor replaces it, so that Dispose can give it back.
    /// </summary>
    readonly Func<DeviceFigures> _realDevice = DeviceFigures.Read;
    readonly TestClient _client = new();

    public SettingTests()
    {
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, "setting-tests.json"));
        Start(Strong);
    }

    public void Dispose()
    {
        _client.Dispose();
        File.Delete(Path.Combine(AppFolders.Data, "setting-tests.json"));
        DeviceFigures.Read = _realDevice;
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, "settings.json"));
    }

    static void Start(DeviceFigures device)
    {
        // The figures have to be in place before Initialize, which draws the best quality from
        // them.
        DeviceFigures.Read = () => device;
        LODManager.Initialize();
    }

    /// <summary>
    /// Each row but the first weakens Strong, mostly in one figure, so the result shows what that
    /// figure decides. A desktop with a frequency of 0 still counts as good.
    /// </summary>
    public static TheoryData<DeviceFigures, GameQuality> Devices => new()
    {
        { Strong, GameQuality.Good },
        { Strong with { GraphicsKind = GraphicsKind.Desktop, ProcessorFrequency = 0 }, GameQuality.Good },
        { Strong with { ProcessorCount = 3 }, GameQuality.Normal },
        { Strong with { SupportsInstancing = false }, GameQuality.Normal },
        { Strong with { SystemMemory = 3000 }, GameQuality.Low },
        { Strong with { ProcessorFrequency = 2500 }, GameQuality.Low },
        { Strong with { SupportsImageEffects = false }, GameQuality.Low },
        { Strong with { GraphicsKind = GraphicsKind.OpenGLES3 }, GameQuality.Low },
    };

    [Theory]
    [MemberData(nameof(Devices))]
    public void A_device_begins_with_the_best_that_it_can_show_and_is_never_asked_for_more(DeviceFigures device, GameQuality best)
    {
        foreach (var chosen in Enum.GetValues<GameQuality>())
        {
            gameQuality = chosen;
            Start(device);
            // The lesser of the two: a modest choice is kept on a strong device, and one that is
            // too high comes down to the best possible.
            Assert.Equal(chosen < best ? chosen : best, gameQuality);
            Assert.Equal((DrawQuality)gameQuality, Screen.Quality);
        }
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, "setting-tests.json"));
        Start(device);
        Assert.Equal(best, gameQuality);
    }

    /// <summary>
    /// Builds a window with only the controls these tests touch, so the window has to cope with the
    /// absence of the rest. The ids are the names of its fields.
    /// </summary>
    SettingWindow Open()
    {
        _client.AddWindow<SettingWindow>("""
            <Node><Rect />
              <Node><Slider id="musicVolumeSlider" /></Node>
              <Node><Toggle id="enableAutoAimToggle" /></Node>
              <Node><Toggle id="goodQualityToggle" /></Node>
              <Node><Toggle id="lowQualityToggle" /></Node>
              <Node><Button id="goodQualityDisableBtn" /></Node>
              <SettingWindow /></Node>
            """);
        WindowDatabase.ShowWindow<SettingWindow>();
        return WindowDatabase.GetWindow<SettingWindow>()!;
    }

    [Fact]
    public void Closing_the_window_takes_back_what_was_not_applied()
    {
        List<GameQuality> inForce = [];
        onGameQualityChanged += inForce.Add;
        var window = Open();
        // Filling the controls with the present values must not count as a change by the player,
        // which would store a default as if it had been chosen.
        Assert.False(SettingsStore.Current.Has("musicVolume"), "opening the window has set something");

        window.musicVolumeSlider!.value = 0.8f;
        window.enableAutoAimToggle!.isOn = false;
        window.lowQualityToggle!.isOn = true;
        Assert.Equal((0.8f, GameQuality.Low), (musicVolume, gameQuality));
        // The new values can be read at once, but the event waits: nothing has been put in force
        // yet.
        Assert.Empty(inForce);

        window.Close();
        // This takes off the handler added above though it is another delegate object, since
        // delegates of the same method and the same list are equal. It comes after Close, whose
        // event is wanted in the list.
        onGameQualityChanged -= inForce.Add;
        Assert.Equal((DefaultMusicVolume, GameQuality.Good), (musicVolume, gameQuality));
        Assert.Equal([GameQuality.Good], inForce);
        // Only volume and quality are taken back. The toggle for aiming holds at once, without
        // being applied.
        Assert.False(enableAutoAim);
    }

    [Fact]
    public void A_quality_that_the_device_cannot_show_is_locked()
    {
        // Two processors allow no more than normal quality, so the toggle for good is locked and
        // the button that covers it is shown.
        Start(Strong with { ProcessorCount = 2 });
        var window = Open();
        Assert.False(window.goodQualityToggle!.interactable);
        Assert.True(window.goodQualityDisableBtn!.Node.Active);
    }

    /// <summary>
    /// At 0.05 s a frame, 12 s are just too short, 13 s cost one level and 25 s cost two. Frames of
    /// 0.04 s do not count as slow, even for a minute.
    /// </summary>
    [Theory]
    [InlineData(0.05f, 12, GameQuality.Good)]       // it takes 101 slow samples, and 2 s for the first measure
    [InlineData(0.05f, 13, GameQuality.Normal)]
    [InlineData(0.05f, 25, GameQuality.Low)]
    [InlineData(0.04f, 60, GameQuality.Good)]
    public void A_picture_that_is_slow_for_long_gets_simpler(float frame, int seconds, GameQuality quality)
    {
        var node = new Node("Quality");
        node.Add<GameQualityController>();
        var detail = new Node("Detail");
        detail.Add<QualityActiveController>();
        // Steps the loop itself, because the length of a single frame is what is being measured.
        for (var time = 0f; time < seconds; time += frame) GameLoop.Current.Step(frame);
        Assert.Equal(quality, gameQuality);
        Assert.Equal(quality == GameQuality.Good, detail.Active);

        // Setting the quality brings the detail back at once, with no step in between.
        gameQuality = GameQuality.Good;
        Assert.True(detail.Active);
    }
}
