global using static Skarn.Sim.Rules;

using System.Globalization;

namespace Skarn.Sim.Tests;

/// <summary>
/// A running battle of two against two with the content of <see cref="SampleContent"/>: players 0 and 1 (camp 0) start in the west, 2 and 3 (camp 1) in the east; 0 and 2 are archers, 1 and 3 mages.
/// Nothing moves until a test says so, and a test may call the rules directly between two runs. The engine's time is the battle's time, in frames of 50 ms.
/// </summary>
sealed class TestBattle : IDisposable
{
    public const int FrameTime = SampleContent.FrameTime;

    readonly TestEngine _test;
    readonly Dictionary<int, byte[]> _frames = [];
    readonly StoreArchive _operations = new(64);
    readonly List<string> _heard = [];
    short _operationCount;

    public BattleInfo Info { get; }

    /// <param name="type">Decides about camps; in the default mode those are the two sides, and there are floors.</param>
    /// <param name="content">Changes the sample content for this one battle.</param>
    /// <param name="setUp">Changes the set-up: places, groups, born positions.</param>
    /// <param name="begin">Changes who joins, and the seed of the random numbers.</param>
    public TestBattle(BattleType type = BattleType.VantriCamp, Action<ConfigManage>? content = null, Action<BattleInfo>? setUp = null, Action<BeginRecord>? begin = null)
    {
        Info = SampleContent.Info(type);
        setUp?.Invoke(Info);
        var record = SampleContent.Begin();
        begin?.Invoke(record);
        var writer = new FrameWriter();
        writer.Add(record);
        _frames[0] = writer.TakeFrame();
        _test = new(engine =>
        {
            engine.genFrameMd5s = true;
            ISimLogicManage.Create();
            ISimLogicManage.Instance!.Init();
            SampleContent.Fill(Config);
            content?.Invoke(Config);
        }, frames: 1, Info, frame => _frames.GetValueOrDefault(frame, []));
    }

    public void Dispose()
    {
        Engine.Stop();
        ISimLogicManage.Instance!.Shut();
        ISimLogicManage.Release();
        _test.Dispose();
    }

    static byte[] Bytes(StoreArchive writer) => writer.GetData()[..writer.GetLength()];

    /// <summary>Lets the time pass, in whole frames. After the end of the battle it stands still.</summary>
    public void Run(int milliseconds = FrameTime)
    {
        if (Result != null) return;
        if (_operationCount > 0)
        {
            var record = new StoreArchive(64);
            record.WriteInt8(1);
            record.WriteInt16(_operationCount);
            _frames[Engine.frame + 1] = [.. Bytes(record), .. Bytes(_operations)];
            _operations.Seek(0);
            _operationCount = 0;
        }
        _test.Run(Math.Max(milliseconds / FrameTime, 1));
    }

    /// <summary>One frame with this content.</summary>
    public void Run(byte[] frame)
    {
        _frames[Engine.frame + 1] = frame;
        _test.Run(1);
    }

    /// <summary>Puts a player's input into the next frame.</summary>
    public void Do(int playerIndex, ISimOperation operation)
    {
        DoRaw(playerIndex, (byte)operation.opType);
        operation.Serialize(_operations);
    }

    /// <summary>An operation without content, also one that does not exist.</summary>
    public void DoRaw(int playerIndex, byte type)
    {
        _operations.WriteInt8((byte)playerIndex);
        _operations.WriteInt8(type);
        _operationCount++;
    }

    /// <summary>Presses a skill's button, holds it, and releases it toward a place relative to the player.</summary>
    public void UseSkill(int playerIndex, RoleSkillConfig.UIBulletID button, Point3 dir = default, int hold = FrameTime)
    {
        Do(playerIndex, new SimOperationUseSkillBegin { skillPos = (int)button, angle = -1 });
        Run(hold);
        Do(playerIndex, new SimOperationUseSkillEnd { skillPos = (int)button, dir = dir });
        Run();
    }

    public ObjectID Scene => Module<BattleManage>().SimScene;

    public ObjectID Player(int index) => Module<BattleManage>().mPlayerList[index];

    /// <summary>Puts an object exactly there, if that is free.</summary>
    public void Place(ObjectID objId, int x, int z, int angle = 0) => Engine.StopAt(objId, new(x, 0, z), angle, clientImmediately: true, forceUpdate: true);

    /// <summary>Where the object stands, as "x,z" in whole units.</summary>
    public string PlaceOf(ObjectID objId)
    {
        var position = Engine.GetPosition(objId);
        return $"{position.x},{position.z}";
    }

    public ObjectID Spawn(string configName, int x, int z) => Module<ItemManager>().SpawnObject(configName, new(x, 0, z, 0));

    /// <summary>One blow that nobody survives who can be killed.</summary>
    public void Kill(ObjectID victim, ObjectID killer) => Module<FightManager>().DamageTarget(killer, victim, 1_000_000, isCalBeDamage: false, cantKillTarget: false);

    /// <summary>The rows of a record, each as its values with commas between them.</summary>
    public string[] Rows(ObjectID objId, string recName) =>
        [.. Enumerable.Range(0, Engine.GetRecordRows(objId, recName)).Select(row => Engine.QueryRecordRowValues(objId, recName, row)!.ToString())];

    /// <summary>Notes all commands of this kind to an object, for <see cref="TakeHeard"/>.</summary>
    public void Listen(ObjectID objId, params SimCommandID[] commands)
    {
        foreach (var command in commands) Engine.AddCommandCallback(objId, command, para => _heard.Add(para.ToString()));
    }

    /// <summary>The commands since the last call, in the order in which they were sent.</summary>
    public string[] TakeHeard()
    {
        string[] heard = [.. _heard];
        _heard.Clear();
        return heard;
    }

    /// <summary>The rules' messages to the view since the last call, each as its name and its values: "playEffect 3-4,boom".</summary>
    public string[] TakeSent(params SimCustomID[] only)
    {
        string[] sent =
        [
            .. from message in _test.Messages
               where message.Type == SimMessageType.custom
               let bytes = Convert.FromHexString(message.Bytes)
               let reader = new LoadArchive(bytes, 0, bytes.Length)
               let id = (SimCustomID)reader.ReadInt32()
               where only.Length == 0 || only.Contains(id)
               select string.Create(CultureInfo.InvariantCulture, $"{id} {reader.ReadVarList()}"),
        ];
        _test.Messages.Clear();
        return sent;
    }

    /// <summary>The results of players who left early: step, uid and rank.</summary>
    public string[] Steps =>
    [
        .. from message in _test.Messages
           where message.Type == SimMessageType.stepBattle
           let bytes = Convert.FromHexString(message.Bytes)
           let reader = new LoadArchive(bytes, 0, bytes.Length)
           let step = reader.ReadInt32()
           let player = StepResult.Parse(reader.ReadString()).playerInfo
           select $"{step} {player.uid} {player.rank}",
    ];

    /// <summary>The message, as hexadecimal digits, that tells the mirror of all kinds of objects.</summary>
    public string KindsInMirror => _test.Messages.Single(message => message.Type == SimMessageType.syncProto).Bytes;

    /// <summary>Errors in the log since the last call.</summary>
    public string[] TakeErrors() => _test.TakeErrors();

    /// <summary>What the battle ended with; none while it goes on.</summary>
    public BattleResult? Result => _test.BattleResult is { } json ? BattleResult.Parse(json) : null;

    /// <summary>A line for each frame: two battles of the same input must have the same ones.</summary>
    public string Digests => Engine.QueryInfo(SimEngineInfoType.allFrameMd5, "");
}
