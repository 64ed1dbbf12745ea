using Skarn.Client;
using Skarn.Foundation;
using Skarn.Net;
using Skarn.Platform;
using Skarn.Server;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>
/// The whole game of one player, but for the window, with a player who queues for a battle and then presses buttons at random. It is spoken
/// to in plain values: each lives in a <see cref="ProgramMemory"/> of its own.
/// </summary>
public partial class ScriptedPlayer
{
    const float StepTime = 0.02f;

    readonly string _battleType;
    readonly Random _random;
    int _steps;

    public ScriptedPlayer(string folder, string keysFile, string account, int port, string netType, string battleType, string web)
    {
        (_battleType, _random) = (battleType, new(account.Sum(static letter => letter)));
        AppFolders.Data = folder;
        Keys.Load(keysFile).Use();
        GameLoop.Restart();
        GameManager.startApiUrl = web;
        LoginWindow.lobbyEntry = new StartLogin("127.0.0.1", port, netType, Encrypt: true, account, "token of " + account);
        ClientStart.Run();
    }

    /// <summary>The digests of the last battle, a line for each frame.</summary>
    public string Digests { get; private set; } = "";

    /// <summary>As this player's machine worked it out.</summary>
    public string Result { get; private set; } = "";

    public string Status => NetManager.HasInstance() ? NetManager.Instance.status.ToString() : "";

    /// <summary>The room's; empty before there is a lobby.</summary>
    public string BattleState => NetManager.HasInstance() ? NetBattleInfo.Instance.battleState.ToString() : "";

    public string GameState => GameManager.HasInstance() ? GameManager.Instance.curState.ToString() : "";

    /// <summary>Frames that have arrived are still to be computed.</summary>
    public bool IsBehind => ISimEngine.Instance is { } engine && engine.GetThreadState() == SimEngineThreadState.running && FramesPlayed < FramesReceived;

    public int FramesReceived => ISimEngine.Instance?.frameContainer?.FrameCount ?? 0;
    public int FramesPlayed => ISimEngine.Instance is { } engine ? engine.frame + 1 : 0;

    /// <summary>Whether the player sees the battle as it is, and can take part.</summary>
    public bool IsPlaying => GameState == "InBattle" && SimClient.Instance is { simClientState: SimClientState.running, mainPlayer: not null };

    public virtual void Step()
    {
        GameLoop.Current.Step(StepTime);
        if (!NetManager.HasInstance() || NetManager.Instance.status != NetStatus.ingame) return;
        // Before the first frame: the engine starts when the content is loaded.
        if (ISimEngine.Instance is { genFrameMd5s: false } engine) Watch(engine);
        if (_steps++ % 10 == 0) Act();
    }

    void Watch(ISimEngine engine)
    {
        engine.genFrameMd5s = true;
        (Digests, Result) = ("", "");
        NetBattleManager.Instance.StopBattleEvent -= TakeDigests;
        NetBattleManager.Instance.StopBattleEvent += TakeDigests;
        SimClientNetManager.Instance.OnSimStopBattleEvent -= TakeResult;
        SimClientNetManager.Instance.OnSimStopBattleEvent += TakeResult;
    }

    void TakeDigests() => Digests = ISimEngine.Instance?.QueryInfo(SimEngineInfoType.allFrameMd5, "") ?? Digests;

    void TakeResult(string result) => Result = result;

    void Act()
    {
        switch (NetBattleInfo.Instance.battleState)
        {
            case Net.BattleState.unknow when Result == "" && NetQueueInfo.Instance.queueState == QueueState.none:
                NetQueueInfo.Instance.QueueBattle(_battleType);
                break;
            case Net.BattleState.selectHero when NetBattleInfo.Instance.selfPlayerItemInRoom is { ready: false } self:
                if (self.hero != Hero) NetBattleInfo.Instance.SendSelectHero(Hero);
                else NetBattleInfo.Instance.SendReady(true);
                break;
            case Net.BattleState.running when IsPlaying:
                Press(SimClient.Instance!.mainPlayer!);
                break;
        }
    }

    protected virtual int Hero => 3;

    protected virtual void Press(ClientObject player)
    {
        var battle = NetBattleManager.Instance;
        switch (_random.Next(4))
        {
            case 0:
                Walk(player, _random.Next(360));
                break;
            case 1:
                var turn = (SimOperationRotateTarget)battle.GetOperation(SimOperationType.RotateTarget);
                (turn.targetAngle, turn.rotateSpeed) = (_random.Next(360), 0);
                battle.SendOperation(turn);
                break;
            default:
                var button = _random.Next(3);
                var press = (SimOperationUseSkillBegin)battle.GetOperation(SimOperationType.UseSkillBegin);
                (press.skillPos, press.angle) = (button, _random.Next(360));
                battle.SendOperation(press);
                var release = (SimOperationUseSkillEnd)battle.GetOperation(SimOperationType.UseSkillEnd);
                (release.skillPos, release.auto, release.dir) = (button, false, new Point3(_random.Next(200), 0, _random.Next(200)));
                battle.SendOperation(release);
                break;
        }
    }

    /// <summary>Only where the way is free for as long as a walk lasts: the player's own machine keeps him out of walls.</summary>
    static void Walk(ClientObject player, int angle)
    {
        var battle = NetBattleManager.Instance;
        var from = player.position;
        if (player.motionInfo is { moveType: MoveType.moveTarget } motion)
            from = Point3.Translate2D(from, motion.targetPosition, motion.moveSpeed * (SimClientNetManager.Instance.simTick - motion.beginMoveTick) / 1000);
        var to = Point3.Translate(from, angle, 3 * (int)player.QueryAttr("speed"));
        if (!battle.simSceneInfo!.TraceMove(player.collide.radius, from, to, out var arrive) || Point3.Distance2D(to, arrive) > 0) return;
        var move = (SimOperationMove)battle.GetOperation(SimOperationType.Move);
        (move.angle, move.beginPos) = (angle, from);
        battle.SendOperation(move);
    }

    public void LoseConnection() => NetManager.Instance.TestError();

    /// <summary>Closes the window.</summary>
    public void End() => Application.End();
}
