/*
 * Runs the command line program of the battle runner inside the test process, to prove that a
 * replay agrees with its record and that a changed battle is reported at the right frame. Run
 * catches the output and exit code; the test plays a battle into a temporary folder, replays it,
 * then alters one frame of the file and replays it again.
 */
using Skarn.BattleRunner;
using Skarn.Sim;

namespace Skarn.Scenarios;

public sealed class BattleRunnerTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    (int ExitCode, string Output) Run(params string[] args)
    {
        var console = Console.Out;
        using var output = new StringWriter();
        Console.SetOut(output);
        // The arguments are wrapped once more because Invoke expects a list of parameters, of
        // which the string array is the only one.
        var exitCode = (int)typeof(BattleRun).Assembly.EntryPoint!.Invoke(null, [args])!;
        Console.SetOut(console);
        return (exitCode, output.ToString());
    }

    [Fact]
    public void Runner_says_where_a_replay_parts_from_its_record()
    {
        var file = Path.Combine(_folder, "playBattle.bin");
        Assert.Equal(0, Run("--mode", "VantriEscape", "--players", "4", "--seed", "7", "--out", _folder).ExitCode);
        Assert.Equal(0, Run("--replay", file).ExitCode);

        // A server stores battles alone: only their end can be compared.
        var stored = Path.Combine(Directory.CreateDirectory(Path.Combine(_folder, "server")).FullName, "1.battle");
        File.Copy(file, stored);
        Assert.Equal(0, Run("--replay", stored).ExitCode);

        // The record of a battle in which bot 2 was turned by hand.
        var battle = BattleData.Load(File.ReadAllBytes(file));
        var frames = battle.frames.Take(battle.PlayedFrames).Select(battle.BytesOf).ToList();
        var writer = new FrameWriter();
        writer.Add(2, new SimOperationRotateTarget { targetAngle = 123 });
        // The old result is kept, and the record beside the file still tells of the untouched
        // battle, so the first difference must be in frame 150.
        frames[150] = writer.TakeFrame();
        battle.SetFrames([.. frames], battle.battleResult);
        File.WriteAllBytes(file, battle.Save());

        var (exitCode, output) = Run("--replay", file);
        Assert.Equal(1, exitCode);
        Assert.Contains("in frame 150.", output);
        Assert.Contains("now:      150 3-4 angle:123\n", output);
    }
}
