using System.Diagnostics;
using Skarn.Client;
using Skarn.Platform;
using Skarn.Server;

namespace Skarn.Scenarios;

/// <summary>The game as it is shipped, but for the window.</summary>
public sealed class StartTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose()
    {
        Application.End();
        GameManager.startApiUrl = null;
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void The_game_starts_and_asks_a_server_to_let_the_player_in()
    {
        var keys = Keys.Load(Path.Combine(_folder, "keys.json"));
        keys.Use();
        using var server = new GameServer(new() { Folder = Path.Combine(_folder, "server"), Keys = keys, ShowsGuides = false });
        server.Start();
        GameManager.startApiUrl = $"http://127.0.0.1:{server.WebPort}";
        AppFolders.Data = _folder;
        SettingsStore.Current = new(Path.Combine(_folder, "settings.json"));
        GameLoop.Restart();
        ClientStart.Run();
        List<string> progress = [];
        ThisGame.StepUntil(() =>
        {
            if (Label("Percentage") is { } shown && progress.LastOrDefault() != shown) progress.Add(shown);
            return WindowDatabase.GetWindow<LoginWindow>() is { IsShow: true };
        });
        Assert.Equal(["0", "50", "60", "70", "80", "90", "100"], progress.SkipWhile(static shown => shown == ""));
        Assert.Equal(GameState.Login, GameManager.Instance.curState);
        ThisGame.StepUntil(static () => WindowDatabase.GetWindow<LoginWindow>()!.selectLoginTypeForm.Node.ActiveInTree);

        Application.End();
        var log = File.ReadAllLines(Path.Combine(_folder, "skarn.log"));
        Assert.Contains(log, static line => line.EndsWith("|Log|OnApplicationQuit|", StringComparison.Ordinal));
        Assert.DoesNotContain(log, static line => line.Contains("|Error|") || line.Contains("|Exception|"));
    }

    [Theory]
    [InlineData("env -u DISPLAY dotnet Skarn.Game.dll", "The game finds no screen")]
    [InlineData("xvfb-run -a -s '-screen 0 1280x720x24 -extension GLX' dotnet Skarn.Stage.dll", "The game finds no OpenGL 3.3")]
    public void Without_a_window_one_line_says_why(string command, string reason)
    {
        if (!OperatingSystem.IsLinux()) return;
        using var program = Process.Start(new ProcessStartInfo("sh", ["-c", command + " 2>&1"]) { WorkingDirectory = AppContext.BaseDirectory, RedirectStandardOutput = true })!;
        var line = Assert.Single(program.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries));
        program.WaitForExit();
        Assert.StartsWith(reason, line);
        Assert.Equal(1, program.ExitCode);
    }

    [Theory]
    [InlineData("scenes/start")]
    [InlineData("windows/loginwindow")]
    [InlineData("catalogue")]
    public void A_game_with_a_missing_file_names_it(string missing)
    {
        if (missing == "catalogue") missing = PlatformName.Current;
        var whole = AppFolders.Content;
        AppFolders.Data = Path.Combine(_folder, "data");
        AppFolders.Content = Path.Combine(_folder, "content");
        foreach (var file in Directory.GetFiles(whole, "*", SearchOption.AllDirectories))
        {
            var name = Path.GetRelativePath(whole, file);
            if (name == Path.Combine(missing.Split('/'))) continue;
            var copy = Path.Combine(AppFolders.Content, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        try
        {
            GameLoop.Restart();
            try
            {
                ClientStart.Run();
            }
            catch (StartFault fault)
            {
                fault.Show();
            }
            ThisGame.StepUntil(static () => Label("Text") != null);
            Assert.Contains(missing, Label("Text"));
        }
        finally
        {
            Application.End();
            AppFolders.Content = whole;
        }
    }

    static string? Label(string node) => GameLoop.Current.TopNodes.Select(top => top.Find(node)).FirstOrDefault(static found => found is not null)?.Get<Label>()?.text;
}
