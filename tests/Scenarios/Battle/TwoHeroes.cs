using Skarn.BattleRunner;
using Skarn.Foundation;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>The same hero twice in a new battle: a plain one, and one whose player has got further.</summary>
sealed class TwoHeroes : IDisposable
{
    public const int Mochi = 3;

    readonly string _folder = AppFolders.Data = Directory.CreateTempSubdirectory("skarn-").FullName;
    readonly GameContent _content = new();

    public delegate void Comparison(ISimEngine engine, ObjectID plain, ObjectID better);

    public void Compare(BeginRecord.Entry better, Comparison compare)
    {
        var battle = BotBattle.Create(BattleType.Vantri, players: 2, seed: 1, _content.Heroes);
        var writer = new FrameWriter();
        writer.Add(new BeginRecord { TotalFrame = 2, Players = [new(0, "plain", Mochi), better] });
        battle.SetFrames([writer.TakeFrame(), [], [], []], "");
        var compared = false;
        var run = new BattleRun(_content, battle, digests: false, afterFrame: frame =>
        {
            if (frame != 0) return;
            var players = ISimEngine.Instance!.GetObjectsByLogicType(LogicType.player)!;
            compare(ISimEngine.Instance!, players[0], players[1]);
            compared = true;
        });
        Assert.Empty(run.Errors);
        Assert.True(compared);
    }

    public void Dispose()
    {
        _content.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
