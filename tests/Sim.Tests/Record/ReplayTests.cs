using Skarn.BattleRunner;

namespace Skarn.Sim.Tests;

/// <summary>The same input makes the same battle, whoever computes it and whatever was computed before.</summary>
public sealed class ReplayTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(BattleType.Vantri)]
    [InlineData(BattleType.VantriCamp)]
    [InlineData(BattleType.VantriDouble)]
    [InlineData(BattleType.VantriEscape)]
    [InlineData(BattleType.VantriTrain)]
    [InlineData(BattleType.VantriGuide)]
    public void Bots_play_every_mode_to_its_end(BattleType type)
    {
        var battle = SampleBattle.Create(type, players: 10, seed: 2);
        var run = new BattleRun(battle);
        Assert.Empty(run.Errors);

        var result = BattleResult.Parse(run.Result);
        Assert.Equal(10, result.items!.Count);
        Assert.NotNull(result.mvp);
        Assert.True(result.items.Sum(item => item.kill) > 0);
        Assert.Equal(type switch { BattleType.VantriCamp => 2, BattleType.VantriDouble => 5, _ => null }, result.groups?.Count);
        if (type == BattleType.VantriEscape) Assert.Equal((1, 0), (result.items.Count(item => item.death == 0), result.items[0].death));
        else Assert.True(result.items.Sum(item => item.score) > 0);

        // Without digests, after a battle of another mode.
        new BattleRun(SampleBattle.Create(BattleType.VantriCamp, players: 6, seed: 3, seconds: 20), digests: false);
        var again = new BattleRun(battle, digests: false);
        Assert.Equal((run.Frames, run.Result, ""), (again.Frames, again.Result, again.Digests));
        Assert.Equal(run.Digests, new BattleRun(battle).Digests);
    }

    /// <summary>Two machines in one battle: each has a main player of its own.</summary>
    [Fact]
    public void Every_peer_computes_the_same_battle()
    {
        Assert.Equal(Play("p0"), Play("p3"));

        static string Play(string mainPlayerUid)
        {
            using var battle = new TestBattle(setUp: info => info.mainPlayerUid = mainPlayerUid);
            var random = new Random(5);
            for (var i = 0; i < 100; i++)
            {
                for (var player = 0; player < 4; player++)
                {
                    var position = Engine.GetPosition(battle.Player(player));
                    var button = random.Next(2, 6);
                    battle.Do(player, random.Next(5) switch
                    {
                        0 => new SimOperationStopMove { stopPos = position },
                        1 => new SimOperationUseSkillBegin { skillPos = button, angle = random.Next(360) },
                        2 => new SimOperationUseSkillEnd { skillPos = button, dir = new(random.Next(-500, 500), 0, random.Next(-500, 500)) },
                        _ => new SimOperationMove { angle = random.Next(360), beginPos = position },
                    });
                }
                battle.Run(100);
            }
            return battle.Digests;
        }
    }

    (int ExitCode, string Output) Run(params string[] args)
    {
        var console = Console.Out;
        using var output = new StringWriter();
        Console.SetOut(output);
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

        // The record of a battle in which bot 2 was turned by hand.
        var battle = BattleData.Load(File.ReadAllBytes(file));
        var frames = battle.frames.Take(battle.PlayedFrames).Select(battle.BytesOf).ToList();
        var writer = new FrameWriter();
        writer.Add(2, new SimOperationRotateTarget { targetAngle = 123 });
        frames[150] = writer.TakeFrame();
        battle.SetFrames([.. frames], battle.battleResult);
        File.WriteAllBytes(file, battle.Save());

        var (exitCode, output) = Run("--replay", file);
        Assert.Equal(1, exitCode);
        Assert.Contains("in frame 150.", output);
        Assert.Contains("now:      150 3-4 angle:123\n", output);
    }
}
