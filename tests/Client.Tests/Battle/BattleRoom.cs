/*
 * Plays the server to one TestClient: it builds the server's messages by hand and passes them
 * straight to the client's receivers. The constructor enters the lobby, Open shows a room,
 * SendFrames feeds the battle, and CatchUp waits until the engine and its mirror have handled what
 * was sent. Frames holds the number of the next frame and ties these together. The engine computes
 * on its own thread, so the waits step the client until that thread has come far enough. Dispose
 * also disposes the client that was passed in.
 */
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>The server's side of a battle: shows the client a room and sends it frames, without a network. What the battle logs as wrong fails the test.</summary>
sealed class BattleRoom : IDisposable
{
    public const int FrameTime = 50;
    /// <summary>
    /// At 50 milliseconds each, 600 frames make the battle time of 30 seconds that Open sends.
    /// </summary>
    public const int TotalFrames = 600;
    const string Uid = "room-1";
    const string Account = "";           // Nobody has logged in.

    /// <summary>
    /// The position in this table is the attribute's number in messages: EnterLobby sends the
    /// table, WriteAttributes writes indices into it. The type decides how a value is written, and
    /// a type other than Int8 and Int32 goes out as a string.
    /// </summary>
    static readonly (string Name, VarType Type)[] Attributes =
    [
        (RoomAttr.resVersion, VarType.Int32), (RoomAttr.battleState, VarType.Int8), (RoomAttr.battleType, VarType.String), (RoomAttr.res, VarType.String), (RoomAttr.groups, VarType.Int32),
        (RoomAttr.groupPlayers, VarType.Int32), (RoomAttr.battleTime, VarType.Int32), (RoomAttr.frameTime, VarType.Int32), (RoomAttr.battleResult, VarType.String),
    ];

    readonly TestClient _client;
    readonly NetClient _net;

    public BattleRoom(TestClient client)
    {
        _client = client;
        BattleBundles.Add(client);
        _net = NetManager.Instance.netClient;
        // Some test before may have updated it.
        client.Step();
        // Rooms are opened with resVersion 0 unless a test says otherwise, so the client has to
        // stand at the same version.
        client.Game.clientResVersion = 0;
        TestClient.SkipTraining();
        EnterLobby();
    }

    public BattleLog Log { get; } = new();

    /// <summary>How many were sent.</summary>
    public int Frames { get; private set; }

    void EnterLobby()
    {
        // Has to be the first message, since it carries the table by which later ones name
        // attributes.
        var message = Message(ServerMessage.entryGame);
        message.WriteBoolean(false);
        message.WriteDouble(0);
        message.WriteInt16((short)Attributes.Length);
        foreach (var (name, type) in Attributes)
        {
            message.WriteString(name);
            message.WriteInt8((byte)type);
        }
        message.WriteInt16(0);
        WriteObject(message, Account, ObjectClass.player);
        Send(message);
        _client.Game.ChangeState(GameState.Lobby);
        // The lobby has to be loaded before a room can be shown.
        _client.StepUntil(() => SceneLoadManager.IsDone);
    }

    static StoreArchive Message(ServerMessage kind)
    {
        var message = new StoreArchive(256);
        message.WriteInt8((byte)kind);
        return message;
    }

    void Send(StoreArchive message) => _net.Receiver.OnReceive(message.GetData(), 0, message.GetLength());

    static void WriteObject(StoreArchive message, string uid, string classType, params (string Name, VarData Value)[] values)
    {
        message.WriteString(uid);
        message.WriteString(classType);
        WriteAttributes(message, values);
        message.WriteInt16(0);
    }

    static void WriteAttributes(StoreArchive message, params (string Name, VarData Value)[] values)
    {
        message.WriteInt16((short)values.Length);
        foreach (var (name, value) in values)
        {
            // A name that is not in the table gives -1, and the lookup of its type then throws.
            var index = Array.FindIndex(Attributes, attribute => attribute.Name == name);
            message.WriteInt16((short)index);
            _ = Attributes[index].Type switch
            {
                VarType.Int8 => message.WriteInt8((byte)value),
                VarType.Int32 => message.WriteInt32((int)value),
                _ => message.WriteString((string)value),
            };
        }
    }

    /// <summary>Shows the room. Four players or pairs of them find place.</summary>
    public void Open(BattleState state, BattleType mode = BattleType.Vantri, string scene = "Isle", int resVersion = 0)
    {
        var message = Message(ServerMessage.addGameObj);
        // Groups times players per group stays 4: two pairs in the camp and double modes, four
        // single players in the others.
        var groups = mode switch { BattleType.VantriCamp or BattleType.VantriDouble => 2, _ => 4 };
        WriteObject(message, Uid, ObjectClass.room,
            (RoomAttr.resVersion, resVersion), (RoomAttr.battleState, (byte)state), (RoomAttr.battleType, mode.ToString()), (RoomAttr.res, scene), (RoomAttr.groups, groups),
            (RoomAttr.groupPlayers, 4 / groups), (RoomAttr.battleTime, TotalFrames * FrameTime / 1000), (RoomAttr.frameTime, FrameTime));
        Send(message);
        // The frames of a new room are numbered from 0 again.
        Frames = 0;
        ListenToBattle();
    }

    public void Set(string attribute, VarData value)
    {
        var message = Message(ServerMessage.attributes);
        message.WriteString(Uid);
        WriteAttributes(message, (attribute, value));
        Send(message);
        // Hooked up again, so that an engine that exists only since this change logs here too.
        ListenToBattle();
    }

    public void Tell(ServerCustom what, string text)
    {
        var args = new VarList();
        args.Add(text);
        var message = Message(ServerMessage.custom);
        message.WriteInt8((byte)what);
        message.WriteVarList(args);
        Send(message);
    }

    void ListenToBattle()
    {
        // Without an engine there is nothing to hook up; with one, the mirror must exist as well.
        if (ISimEngine.Instance is { } engine) SimClient.Instance!.logger = engine.logger = Log;
    }

    /// <summary>Another battle in the scene of the last one.</summary>
    public void BeginAgain()
    {
        // Reset before anything is sent, as SendFrames writes this number into its message.
        Frames = 0;
        Set(RoomAttr.battleState, (byte)BattleState.waitStart);
        SendFrames(Begin());
        CatchUp();
    }

    public void Close()
    {
        var message = Message(ServerMessage.removeGameObj);
        message.WriteString(Uid);
        Send(message);
    }

    /// <summary>The first frame: the player and three bots.</summary>
    public static byte[] Begin(int seed = 7)
    {
        var writer = new FrameWriter();
        // The player bears the account under which EnterLobby has shown him; the bots use the same
        // hero.
        writer.Add(new BeginRecord { Seed = seed, TotalFrame = TotalFrames, Players = [new(0, Account, BattleBundles.Hero)], Bots = [.. Enumerable.Range(1, 3).Select(i => ($"Bot {i}", BattleBundles.Hero, 1))] });
        return writer.TakeFrame();
    }

    /// <summary>All in one message, as they come after a reconnect.</summary>
    public void SendFrames(params IEnumerable<byte[]> frames)
    {
        var message = Message(ServerMessage.frame);
        // The number of the first frame in the message, so it is written before the loop counts
        // on. After Begin, 120 empty frames go out as number 1 and following, and Frames ends at
        // 121.
        message.WriteInt32(Frames);
        foreach (var frame in frames)
        {
            message.WriteBinary(frame, 0, frame.Length);
            Frames++;
        }
        // Refused frames would leave the later waits without an end, so it fails here.
        Assert.True(_net.frameReceiver!.Input(message.GetData(), 0, message.GetLength()));
    }

    public void SendEmptyFrames(int count) => SendFrames(Enumerable.Repeat<byte[]>([], count));

    /// <summary>The engine rests meanwhile: it finds all of them waiting, however slowly they arrive.</summary>
    public void SendEmptyFramesAtOnce(int count)
    {
        var engine = ISimEngine.Instance!;
        engine.Pause();
        // Pausing takes effect on the engine's thread, so frames sent before that might be
        // computed one by one.
        _client.StepUntil(() => engine.GetThreadState() == SimEngineThreadState.paused);
        SendEmptyFrames(count);
        engine.Resume();
    }

    /// <summary>Until the battle has computed every frame, or is over, and the mirror shows it.</summary>
    public void CatchUp()
    {
        var engine = ISimEngine.Instance!;
        // Frames count from 0: after 121 sent the engine must stand at 120. A thread state of none
        // is also that of an engine not yet started, which is why IsOver asks for a frame above 0.
        _client.WaitFor(() => (engine.frame == Frames - 1 && engine.GetThreadState() != SimEngineThreadState.none) || IsOver());
        if (!IsOver())
        {
            // It counts a frame before it computes it.
            engine.Pause();
            // Once paused, the engine is done with the frame that it had counted.
            _client.WaitFor(() => engine.GetThreadState() == SimEngineThreadState.paused || IsOver());
            engine.Resume();
        }
        // One more step lets the mirror take in what the engine sent last.
        _client.Step(0.1f);

        bool IsOver() => engine.frame > 0 && engine.GetThreadState() == SimEngineThreadState.none;
    }

    /// <summary>One by one, as in a running battle.</summary>
    public void Play(int frames)
    {
        for (; frames > 0; frames--)
        {
            SendEmptyFrames(1);
            // However slow the machine is: who walks meanwhile would get further.
            _client.Step(FrameTime / 1000f);
            // Waits for each frame before the next is sent, so that none pile up and set off a
            // catch-up.
            _client.WaitFor(() => ISimEngine.Instance!.frame == Frames - 1);
        }
        CatchUp();
    }

    public void PlayToEnd()
    {
        // The number of frames is not known beforehand; the inner wait also ends with the result,
        // since the engine may then compute no further frame.
        while (SimClientManager.Instance!.battleResult == null)
        {
            SendEmptyFrames(1);
            _client.StepUntil(() => ISimEngine.Instance!.frame == Frames - 1 || SimClientManager.Instance.battleResult != null);
        }
    }

    public void Dispose()
    {
        // The client goes first, so that errors logged while it shuts down are counted too.
        _client.Dispose();
        Assert.Empty(Log.Errors);
    }
}
