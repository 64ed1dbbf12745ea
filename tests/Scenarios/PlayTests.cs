/*
 * Runs the shell script "play" in a temporary folder and counts how often it builds. The
 * constructor lays out the folder: "game" holds the script and "src", while the fake "dotnet", the
 * version and the build log lie one level above. Each test then sends commands through Run, which
 * puts that folder first in PATH so that the script finds the fake. On Windows the tests return
 * early.
 */
using System.Diagnostics;

namespace Skarn.Scenarios;

/// <summary>The script that starts the game, with a stand-in for the SDK: its game is what lies in "src", and it builds by dates as the real one does.</summary>
public sealed class PlayTests : IDisposable
{
    /// <summary>
    /// A build is logged before anything else, so one that fails or finds nothing to do counts as
    /// well. It skips its work when the game exists, the file names are the same and no source is
    /// newer than the game, which is always dated 2010.
    /// </summary>
    const string Sdk = """
        #!/bin/sh
        game=artifacts/bin/Game/release/Skarn.Game.dll
        case $1 in
        --version) cat ../version ;;
        build)
            echo build >>../builds
            [ -e src/fault ] && exit 1
            mkdir -p artifacts/bin/Game/release/runtimes
            [ -e $game ] && [ "$(ls src)" = "$(cat ../names)" ] && [ -z "$(find src -type f -newer $game)" ] && exit
            ls src >../names
            cat src/* ../version >$game
            touch -t 201001010000 $game
            ;;
        *) cat "$@" ;;
        esac
        """;

    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public PlayTests()
    {
        var source = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(source.FullName, "play"))) source = source.Parent!;
        Directory.CreateDirectory(Path.Combine(_folder, "game"));
        File.Copy(Path.Combine(source.FullName, "play"), Path.Combine(_folder, "game", "play"));
        File.WriteAllText(Path.Combine(_folder, "dotnet"), Sdk);
        // Sources from 2000 are older than the game's 2010, so they look unchanged until a command
        // writes or touches them. The file "old" has that date too: copied over src/a with cp -p,
        // it changes the content but gives the fake no reason to rebuild.
        Run("chmod +x ../dotnet; echo 10 >../version; mkdir src; echo sweet >src/a; echo candy >src/b; echo sour >../old; touch -t 200001010000 src/* ../old; echo >.editorconfig");
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The count includes the first ./play, so 1 means that the second start did not even call the
    /// build. With the fault it is 4: the first build, two failed ones and the last, so a failed
    /// build has to be tried again at the next start.
    /// </summary>
    [Theory]
    [InlineData("true", 1)]
    [InlineData("echo salty >src/a", 2)]
    [InlineData("cp -p ../old src/a", 2)]                       // from an archive or a backup, with its old date
    [InlineData("rm src/a", 2)]
    [InlineData("mv src/a src/z", 2)]
    [InlineData("echo 11 >../version; touch src/a", 2)]
    [InlineData("rm -r artifacts", 2)]
    [InlineData("rm artifacts/bin/Game/release/*.dll", 2)]
    [InlineData("echo salty >src/a; dotnet build; echo sweet >src/a", 3)]      // tests of another branch
    [InlineData("touch src/fault; ./play; ./play; rm src/fault", 4)]
    public void The_game_is_built_when_something_has_changed_and_only_then(string change, int builds)
    {
        if (OperatingSystem.IsWindows()) return;
        Run("./play");
        Run(change);

        // The fake game is its sources and the version joined together, so equal output proves
        // that the game was built from what lies there now.
        Assert.Equal(Run("cat src/* ../version"), Run("./play"));
        Assert.Equal(builds, File.ReadAllLines(Path.Combine(_folder, "builds")).Length);
    }

    [Fact]
    public void The_first_start_complains_of_nothing()
    {
        if (OperatingSystem.IsWindows()) return;
        // Errors are merged into the output, so a single complaint would break the equality.
        Assert.Equal("sweet\ncandy\n10\n", Run("./play 2>&1"));
    }

    [Fact]
    public void Options_go_to_the_game()
    {
        if (OperatingSystem.IsWindows()) return;
        Run("./play");
        // The fake prints the game and then the files named by the options. "sour" comes last only
        // if the name with the space arrives as one argument.
        Assert.EndsWith("sour\n", Run("mv ../old '../two words'; ./play '../two words'"));
    }

    string Run(string command)
    {
        if (OperatingSystem.IsWindows()) return "";
        var start = new ProcessStartInfo("sh", ["-c", command]) { WorkingDirectory = Path.Combine(_folder, "game"), RedirectStandardOutput = true };
        start.Environment["PATH"] = $"{_folder}:{start.Environment["PATH"]}";
        using var shell = Process.Start(start)!;
        // Read to the end before waiting: a shell that fills the pipe would otherwise never exit.
        var output = shell.StandardOutput.ReadToEnd();
        shell.WaitForExit();
        return output;
    }
}
