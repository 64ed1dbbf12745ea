/*
 * Checks that settings outlive their store, that the application tells of pauses and its end, that
 * addresses are refused, and what is read about the device. xUnit makes a new instance for each
 * case, so each starts with its own loop and an empty temporary folder. The settings tests write
 * through one store and read through a second on the same path, so the values must have gone
 * through the file. Application events and environment variables belong to the process, so the
 * tests that touch them put them back.
 */
namespace Skarn.Platform.Tests;

public sealed class DeviceTests : IDisposable
{
    readonly TestLoop _loop = new();
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose()
    {
        Directory.Delete(_folder, recursive: true);
        _loop.Dispose();
    }

    string SettingsPath => Path.Combine(_folder, "settings.json");

    [Fact]
    public void Settings_keep_their_values_and_answer_with_defaults()
    {
        var settings = new SettingsStore(SettingsPath);
        settings.Set("quality", 2);
        settings.Set("volume", 0.3f);
        settings.Set("full", 1f);
        settings.Set("name", "Zoë 巧克力");
        settings.Save();

        settings = new SettingsStore(SettingsPath);
        Assert.Equal((2, 0.3f, 1f, "Zoë 巧克力"), (settings.GetInt("quality"), settings.GetFloat("volume"), settings.GetFloat("full"), settings.GetText("name")));
        // A key of the wrong kind counts like a missing one: "name" holds text, so GetInt gives 7,
        // and "quality" holds a number, so GetText gives "-".
        Assert.Equal((7, 0.5f, "-"), (settings.GetInt("name", 7), settings.GetFloat("none", 0.5f), settings.GetText("quality", "-")));
        Assert.True(settings.Has("quality") && !settings.Has("none"));
    }

    [Fact]
    public void A_crash_in_mid_write_leaves_the_former_settings()
    {
        var settings = new SettingsStore(SettingsPath);
        settings.Set("quality", 2);
        settings.Save();
        // This is a write cut off halfway, beside the good file. Loading must ignore it, and the
        // next Save must succeed although the leftover is there.
        File.WriteAllText(SettingsPath + ".new", "{\"quality\":");

        settings = new SettingsStore(SettingsPath);
        Assert.Equal(2, settings.GetInt("quality"));
        settings.Set("quality", 3);
        settings.Save();
        Assert.Equal(3, new SettingsStore(SettingsPath).GetInt("quality"));
    }

    /// <summary>
    /// The first text is cut off and does not parse. The second is valid JSON but a list, not an
    /// object with keys. Both must end in one told failure and a store that can still be filled and
    /// saved.
    /// </summary>
    [Theory]
    [InlineData("{\"quality\":")]
    [InlineData("[]")]
    public void Damaged_settings_are_told_and_begun_anew(string file)
    {
        File.WriteAllText(SettingsPath, file);
        var settings = new SettingsStore(SettingsPath);
        Assert.Contains("the settings cannot be read", Assert.Single(_loop.TakeFailures()));
        settings.Set("quality", 1);
        settings.Save();
        Assert.Equal(1, new SettingsStore(SettingsPath).GetInt("quality"));
    }

    [Fact]
    public void The_end_tells_first_and_then_takes_everything_out()
    {
        List<string> log = [];
        var kept = new Node();
        kept.KeepAcrossScenes();
        Application.Quitting += Quitting;
        Application.Paused += Paused;
        // Both values are read while the event runs, so "quitting True True" shows that the kept
        // node and the running state outlast the handlers.
        void Quitting() => log.Add($"quitting {(bool)kept} {Application.IsRunning}");
        void Paused(bool paused) => log.Add($"paused {paused}");

        Application.TellPaused(true);
        // Telling the same state again logs nothing, and neither does the second End below: the
        // expected log holds one line for each change.
        Application.TellPaused(true);
        Application.TellPaused(false);
        Application.End();
        Application.End();
        // The events are static, so handlers left on them would run in later tests too.
        Application.Quitting -= Quitting;
        Application.Paused -= Paused;

        Assert.Equal(["paused True", "paused False", "quitting True True"], log);
        Assert.False(kept || Application.IsRunning);
    }

    [Theory]
    [InlineData("/usr/bin/env")]
    [InlineData("file:///etc/passwd")]
    [InlineData("calc.exe")]
    [InlineData("javascript:alert(1)")]
    [InlineData("")]
    public void Only_web_pages_are_opened(string address) => Assert.False(Application.OpenPage(address));

    /// <summary>Who knows it can play as its guest.</summary>
    [Fact]
    public void Other_users_cannot_read_the_name_of_the_device()
    {
        if (OperatingSystem.IsWindows()) return;
        // Reading first makes sure that the id file exists before its mode is changed. Unix modes
        // are not supported on Windows, hence the early return.
        var name = DeviceFigures.Read().Id;
        var path = Path.Combine(AppFolders.Data, "device-id");
        File.SetUnixFileMode(path, (UnixFileMode)0b110_100_100);     // as former versions left it
        // The tuple is evaluated from left to right, so Read runs before the mode is checked. It
        // must keep the id and narrow rw-r--r-- to rw-------.
        Assert.Equal((name, (UnixFileMode)0b110_000_000), (DeviceFigures.Read().Id, File.GetUnixFileMode(path)));
    }

    [Fact]
    public void The_device_tells_its_figures()
    {
        var figures = DeviceFigures.Read();
        Assert.True(figures.ProcessorCount > 0 && figures.SystemMemory > 0);
        Assert.Equal(figures.Id, DeviceFigures.Read().Id);
        Assert.Equal(32, figures.Id.Length);
    }

    /// <summary>
    /// "LLVM" alone proves nothing: two of the names that must give false contain it as well.
    /// </summary>
    [Theory]
    [InlineData("llvmpipe (LLVM 19.1.7, 256 bits)", true)]
    [InlineData("Apple Software Renderer", true)]
    [InlineData("D3D12 (Microsoft Basic Render Driver)", true)]
    [InlineData("AMD Radeon RX 6600 (radeonsi, navi23, LLVM 19.1.7)", false)]
    [InlineData("SVGA3D; build: RELEASE;  LLVM;", false)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", false)]
    public void A_renderer_without_a_graphics_card_is_known_by_its_name(string name, bool byProcessor) =>
        Assert.Equal(byProcessor, DeviceFigures.DrawsByProcessor(name));

    [Theory]
    [InlineData("zh_CN.UTF-8", "CHS")]
    [InlineData("zh_TW.UTF-8", "CHT")]
    [InlineData("de_DE.UTF-8", "ENU")]
    [InlineData("C", "ENU")]
    public void The_language_follows_the_system(string locale, string language)
    {
        // Other systems keep it elsewhere.
        if (!OperatingSystem.IsLinux()) return;
        var before = Environment.GetEnvironmentVariable("LC_ALL");
        Environment.SetEnvironmentVariable("LC_ALL", locale);
        // The cases share one process, so the language must be worked out anew at each Read; a
        // value kept from the first case would fail the next.
        Assert.Equal(language, DeviceFigures.Read().Language);
        Environment.SetEnvironmentVariable("LC_ALL", before);
    }
}
