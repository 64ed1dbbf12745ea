using BenchmarkDotNet.Attributes;
using Skarn.BattleRunner;
using Skarn.Foundation;
using Skarn.Platform;
using Skarn.Sim;
using static Skarn.Sim.Rules;

namespace Skarn.Bench;

/// <summary>
/// A frame of a five-minute battle. On one core a replay must run 300 times as fast as the battle did: 167 µs a frame, with less than 1 KB allocated.
/// When ten players fight without pause, with 100 bullets in the air, a frame may take 250 µs.
/// </summary>
[MemoryDiagnoser]
public class BattleBenchmarks
{
    const int Frames = 6001;
    const int Bullets = 100;

    static readonly int[] Buttons = [(int)RoleSkillConfig.UIBulletID.skillAttack, (int)RoleSkillConfig.UIBulletID.skill1, (int)RoleSkillConfig.UIBulletID.skill2, (int)RoleSkillConfig.UIBulletID.skillBig];

    // Nothing of the player who measures counts.
    static BattleBenchmarks() => AppFolders.Data = Path.Combine(Path.GetTempPath(), "skarn-battles");

    // The mode without an early end.
    readonly BattleData _battle = BotBattle.Create(BattleType.VantriTrain, players: 10, seed: 7, heroes: [1, 2, 3, 4, 5, 6], seconds: 300);
    readonly GameContent _content = new();
    readonly SimOperationMove _move = new();
    readonly SimOperationUseSkillBegin _press = new() { angle = -1 };
    readonly SimOperationUseSkillEnd _release = new();

    [Benchmark(OperationsPerInvoke = Frames)]
    public string Replay() => Play(null);

    [Benchmark(OperationsPerInvoke = Frames)]
    public string Fight() => Play(KeepFighting);

    string Play(Action<int>? afterFrame)
    {
        var run = new BattleRun(_content, _battle, digests: false, afterFrame);
        return run is { Frames: Frames, Errors: [] } ? run.Result : throw new InvalidOperationException($"{run.Frames} frames; {string.Join('\n', run.Errors.Take(5))}");
    }

    /// <summary>Lets nobody die, rest or run out of ammunition.</summary>
    void KeepFighting(int frame)
    {
        var players = Module<BattleManage>().mPlayerList;
        var operations = Module<OperationManage>();
        if (players.Count == 0) return;
        for (var i = 0; i < players.Count; i++)
        {
            var player = players[i];
            Engine.SetAttr(player, Attr.hp, Engine.GetInt(player, Attr.maxHp));
            switch ((frame + i) % 10)
            {
                case 0:
                    _move.beginPos = Engine.GetPosition(player);
                    // Only a player's own machine keeps it from walking into the sea.
                    _move.angle = Point3.Distance2D(_move.beginPos, Point3.Zero) > 1200 ? Point3.GetAngle(Point3.Zero - _move.beginPos) : Engine.Range(0, 360);
                    operations.ExecuteOperation(player, _move);
                    break;
                case 3:
                    _press.skillPos = _release.skillPos = Buttons[Engine.Range(0, Buttons.Length)];
                    operations.ExecuteOperation(player, _press);
                    operations.ExecuteOperation(player, _release);
                    break;
            }
        }
        for (var flying = Engine.GetObjectsByLogicType(LogicType.bullet)?.Count ?? 0; flying < Bullets; flying++)
        {
            var shooter = players[Engine.Range(0, players.Count)];
            Module<BulletManager>().CreateBullet("SodaShot", shooter, Engine.GetPosition(shooter), Engine.Range(0, 360), 0);
        }
    }
}
