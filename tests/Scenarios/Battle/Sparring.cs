using System.Runtime.ExceptionServices;
using Skarn.BattleRunner;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>
/// A hero and a friend against others with the game's own content, on open ground. A script on the engine's own thread plays all of them, so a minute of
/// battle takes a moment: it yields the milliseconds after which it goes on.
/// </summary>
sealed class Sparring : ISimFrameContainer, ISimClient
{
    const int FrameTime = 50;

    /// <summary>From here on along z nobody gets on.</summary>
    const int Wall = 1500;

    /// <summary>So near to it one can stand.</summary>
    public const int AtWall = Wall - 52;

    /// <summary>So much that a blow changes no percent of it.</summary>
    const int Health = 1_000_000;

    /// <summary>Of whoever hits: what he takes is percent.</summary>
    const int Attack = 100;

    readonly ManualResetEventSlim _done = new();
    readonly FrameWriter _input = new();
    readonly IEnumerator<int> _script;
    readonly int[] _heroes;
    readonly (int, int)[] _talents;
    readonly ErrorLog _log;
    ExceptionDispatchInfo? _failure;
    int _wait;

    public static ISimEngine Engine => ISimEngine.Instance!;

    /// <summary>Each two are friends, and enemies of all others.</summary>
    public ObjectID[] Players { get; private set; } = [];
    public Feelings[] Felt { get; private set; } = [];

    /// <summary>Plays the script to its end. Gives what stands in the log.</summary>
    public static string[] Play(GameContent content, int[] heroes, Func<Sparring, IEnumerable<int>> script, params (int Id, int Level)[] talents)
    {
        var battle = BotBattle.Create(BattleType.VantriDouble, heroes.Length, seed: 1, heroes, seconds: 3600);
        ISimEngine.Create("1.0");
        Engine.logger = content.Log;
        ISimLogicManage.Create();
        ISimLogicManage.Instance!.Init();
        var (_, info) = GameContent.LoadBattle(battle);
        var config = ConfigManage.Instance!;
        config.SetWaitStartTime(0);
        config.SetGrassConfig(null);
        config.SetSugarConfig(null);
        config.SetBufferGroundConfig(null);
        config.createDataList.Clear();
        config.getBigBossData(BattleType.VantriDouble)?.bigBossBeginTime = int.MaxValue;
        var sparring = new Sparring(heroes, talents, script, content.Log);
        Engine.frameContainer = sparring;
        Engine.Start(Ground(), sparring, FrameTime, info);
        var ended = sparring._done.Wait(TimeSpan.FromMinutes(1));
        Engine.Stop();
        ISimLogicManage.Instance.Shut();
        ISimLogicManage.Release();
        ISimEngine.Release();
        var errors = content.Log.Take();
        sparring._failure?.Throw();
        Assert.True(ended, "The engine's thread has ended or hangs:\n" + string.Join('\n', errors));
        return errors;
    }

    Sparring(int[] heroes, (int, int)[] talents, Func<Sparring, IEnumerable<int>> script, ErrorLog log) =>
        (_heroes, _talents, _script, _log) = (heroes, talents, script(this).GetEnumerator(), log);

    // ---- what the script does

    public void Do(int player, ISimOperation operation) => _input.Add(player, operation);

    public static int GetInt(ObjectID objId, string attrName) => (int)Engine.QueryAttr(objId, attrName);

    /// <summary>Everybody as new: well, rested, without buffers, and where the script wants them. The first looks along +z.</summary>
    public void Reset(params ReadOnlySpan<(int X, int Z)> places)
    {
        foreach (var kind in (string[])[LogicType.bullet, LogicType.liveItem, LogicType.bufferItem, LogicType.reGenerateItem, LogicType.skillItem])
        {
            foreach (var thing in Engine.GetObjectsByLogicType(kind)?.ToArray() ?? []) Engine.DeststroySimObject(thing);
        }
        for (var i = 0; i < Players.Length; i++)
        {
            var player = Players[i];
            SkillManager.Instance.BreakSkill(player);
            BufferManage.Instance.RemoveAllBuffer(player);
            Engine.ClearRecord(player, Rec.cooldownRec);
            foreach (var (attrName, value) in ((string, int)[])[(Attr.maxHp, Health), (Attr.hp, Health / 2), (Attr.attack, Attack), (Attr.sp, GetInt(player, Attr.maxSp)), (Attr.vaMul, 0), (Attr.backShield, 0), (Attr.moveRecoverHpMul, 0), (Attr.playerExp, 0)])
                Engine.SetAttr(player, attrName, value);
            var (x, z) = i < places.Length ? places[i] : (-2500, -2500 + 200 * i);
            Engine.StopAt(player, new(x, 0, z), 0, clientImmediately: true, forceUpdate: true);
            Felt[i].Clear();
        }
    }

    /// <summary>Leaves him so many percent of his health.</summary>
    public void Hurt(int player, int percent)
    {
        Engine.SetAttr(Players[player], Attr.hp, Health / 100 * percent);
        Get<FightManager>().DamageTarget(Players[^1], Players[player], 1, isCalBeDamage: false, cantKillTarget: false);
        foreach (var felt in Felt) felt.Look(FrameTime);
    }

    /// <summary>Lets the time pass. The first player may stay in the fight, so that nothing comes of its end.</summary>
    public IEnumerable<int> Watch(int time, bool fights = true)
    {
        for (var passed = 0; passed < time; passed += 500)
        {
            if (fights) Get<BattleManage>().ExitOutFightState(Players[0]);
            yield return 500;
            var nests = Engine.GetObjectsByLogicType(LogicType.liveItem)?.ToArray() ?? [];
            Felt[0].Nests = Math.Max(Felt[0].Nests, nests.Length);
            // Where there are several they hide what else was felt.
            if (nests.Length > 1) Array.ForEach(nests, nest => Engine.DeststroySimObject(nest));
        }
    }

    public static T Get<T>() where T : ISimLogic => (T)ISimLogicManage.Instance!.GetLogic(typeof(T).Name)!;

    /// <summary>As somebody's screen tells it: pressed, held, released to where he aims.</summary>
    public IEnumerable<int> Press(int player, RoleSkillConfig.UIBulletID button, bool auto, int hold, Point3 aim)
    {
        var pos = (int)button;
        if (auto) Do(player, new SimOperationUseSkillEnd { skillPos = pos, auto = true, dir = aim });
        else Do(player, new SimOperationUseSkillBegin { skillPos = pos, angle = 0 });
        yield return hold;
        if (auto) Do(player, new SimOperationUseSkillGiveUp { skillPos = pos });
        else Do(player, new SimOperationUseSkillEnd { skillPos = pos, dir = aim });
    }

    // ---- the engine's side

    byte[]? ISimFrameContainer.GetFrame(int frame, out int start, out int length)
    {
        if (frame == 0) _input.Add(new BeginRecord { TotalFrame = 72000, Players = [.. _heroes.Select((hero, i) => new BeginRecord.Entry(i / 2, $"player {i}", hero) { Talents = i == 0 ? _talents : [] })] });
        else Guard(GoOn);
        var bytes = _input.TakeFrame();
        (start, length) = (0, bytes.Length);
        return bytes;
    }

    void GoOn()
    {
        if (Players.Length == 0)
        {
            _log.Take();    // The map's things miss their map.
            Players = [.. Engine.GetObjectsByLogicType(LogicType.player)!];
            Felt = [.. Players.Select(static player => new Feelings(player))];
        }
        foreach (var felt in Felt) felt.Look(FrameTime);
        _wait -= FrameTime;
        if (_wait > 0) return;
        if (_script.MoveNext()) _wait = _script.Current;
        else _done.Set();
    }

    void Guard(Action action)
    {
        if (_done.IsSet) return;
        try
        {
            action();
        }
        catch (Exception e)
        {
            _failure = ExceptionDispatchInfo.Capture(e);
            _done.Set();
        }
    }

    /// <summary>Flat, but for a wall at <see cref="Wall"/>.</summary>
    static SimSceneInfo Ground()
    {
        const int cells = 60, size = 100;
        var heights = new int[cells, cells];
        for (var x = 0; x < cells; x++) heights[x, cells / 2 + Wall / size] = 200;
        return new(new() { BeginX = -cells * size / 2, BeginZ = -cells * size / 2, Rows = cells, Cols = cells, CellSize = size, GridHeights = heights, StepHeight = 50, MinHeight = -50, MaxHeight = 1000 });
    }

    int ISimFrameContainer.FrameCount => _done.IsSet ? Engine.frame + 1 : int.MaxValue;

    bool ISimClient.Input(SimMessageType messageType, byte[]? data, int start, int length)
    {
        if (messageType == SimMessageType.end) _done.Set();
        return true;
    }

    bool ISimClient.Init() => true;
    bool ISimClient.Shut() => true;
}
