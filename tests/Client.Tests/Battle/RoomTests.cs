/*
 * Leads a client through battles by opening a BattleRoom in some state, changing the room's
 * attributes and sending it simulation frames, then checks the game state, the engine and what
 * goes to the server. The usual path is Open, a wait with StepUntil where loading has to finish,
 * SendFrames with BattleRoom.Begin(), and CatchUp before anything about the battle is read.
 * Loading and the simulation go on beside the test, so a check made without such a wait would see
 * a half-finished state. Client and battle are reached through singletons such as NetBattleManager
 * and SimClientManager, and _starts counts the battles that really started.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>How the client goes through a battle as its room says.</summary>
public sealed class RoomTests : IDisposable
{
    readonly TestClient _client = new();
    readonly BattleRoom _room;
    /// <summary>
    /// Raised by StartBattleEvent, so a test can tell a battle that was merely opened from one that
    /// started.
    /// </summary>
    int _starts;

    public RoomTests()
    {
        _room = new(_client);
        NetBattleManager.Instance.StartBattleEvent += () => _starts++;
    }

    public void Dispose() => _room.Dispose();

    GameState State => _client.Game.curState;

    [Theory]
    [InlineData(BattleState.unknow, GameState.Lobby, false)]
    [InlineData(BattleState.selectHero, GameState.ReadyBattle, false)]
    [InlineData(BattleState.selectSkin, GameState.ReadyBattle, false)]
    [InlineData(BattleState.loading, GameState.EnterBattle, false)]
    [InlineData(BattleState.waitStart, GameState.EnterBattle, true)]
    [InlineData(BattleState.running, GameState.EnterBattle, true)]
    public void Players_enter_a_room_where_it_stands(BattleState state, GameState expected, bool starts)
    {
        // The state is handed over on opening, so the client has to jump straight to the matching
        // place without passing the earlier ones. The engine exists from waitStart on, but not yet
        // in loading.
        _room.Open(state, BattleType.VantriEscape);
        Assert.Equal((expected, starts), (State, ISimEngine.Instance != null));
        Assert.Equal(("Isle", "VantriEscape", BattleType.VantriEscape), (_client.Game.sceneName, _client.Game.currentMatch, _client.Game.matchType));
        // Closing has to undo both from whatever state the row opened: the client is back in the
        // lobby and the engine is gone.
        _room.Close();
        Assert.Equal((GameState.Lobby, null), (State, ISimEngine.Instance));
    }

    [Fact]
    public void A_battle_leads_from_the_choice_of_heroes_to_its_result()
    {
        _room.Open(BattleState.selectHero);
        _room.Set(RoomAttr.battleState, (byte)BattleState.loading);
        // The scene and the client side of the simulation must both be there before the room moves
        // on, since this test follows a player who loads in time.
        _client.StepUntil(() => SceneLoadManager.IsDone && SimClientManager.HasInstance());
        _room.Set(RoomAttr.battleState, (byte)BattleState.waitStart);
        _room.Set(RoomAttr.battleState, (byte)BattleState.running);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        Assert.Equal((GameState.InBattle, 1), (State, _starts));

        var player = SimClient.Instance!.mainPlayer!;
        // The simulation's main player, the visual found by the local ID and the first entry of
        // the player list have to be one and the same object.
        Assert.Equal((player, player), (VisualManager.GetClientObject(VisualManager.localPlayerID), SimClientManager.Instance!.clientPlayerList[0]));
        // The view reaches 1500 units along x with its edge included: 1500 is still seen, 1501 is
        // not.
        Assert.True(VisualManager.CheckInView(UtilFunc.ToVector3(player.position) + new System.Numerics.Vector3(1500, 0, 0), 0));
        Assert.False(VisualManager.CheckInView(UtilFunc.ToVector3(player.position) + new System.Numerics.Vector3(1501, 0, 0), 0));

        // Play(40) is two seconds of battle, twenty frames to the second, so 28 are left of the 30
        // that the shown and the current time add up to.
        _room.Play(40);
        Assert.Equal((30, 28, 29), (MatchTime.showTime + MatchTime.currentTime, MatchTime.leftTime, MatchTime.maxShowTime));

        _room.SendEmptyFrames(BattleRoom.TotalFrames);
        _room.CatchUp();
        // The room has sent no result yet. This one comes from the client's own simulation, which
        // has run through the whole length of the battle.
        var result = SimClientManager.Instance.battleResult;
        Assert.Equal(4, result!.items!.Count);

        // The server's result is set before waitStop and is an empty object here. It must not
        // replace what the client has computed, while the engine goes away all the same.
        _room.Set(RoomAttr.battleResult, "{}");
        _room.Set(RoomAttr.battleState, (byte)BattleState.waitStop);
        Assert.Equal((result, null), (SimClientManager.Instance.battleResult, ISimEngine.Instance));
    }

    /// <summary>The battle tells it only once, and who still loads the scene does not hear it: the controls were open at once.</summary>
    [Fact]
    public void The_wait_before_the_start_is_known_before_the_battle_tells_anything()
    {
        var wait = 0f;
        // Reads the wait at the very moment of the start. No frame is sent in this test, so the 1
        // can't come from the battle itself.
        NetBattleManager.Instance.StartBattleEvent += () => wait = MatchTime.waitTime;
        _room.Open(BattleState.running);
        _client.StepUntil(() => _starts > 0);
        Assert.Equal(1, wait);
    }

    /// <summary>The server's word counts for who was not there at the end, whatever it is.</summary>
    [Theory]
    [InlineData("""{ "battleType": "Vantri", "gameTime": 60 }""", 60)]
    [InlineData("[1]", null)]
    [InlineData("", null)]
    public void Who_misses_the_end_gets_the_result_from_the_server(string json, int? gameTime)
    {
        _room.Open(BattleState.loading);
        // The scene is there but no frames were sent, so the client has no result of its own and
        // has to take the one in the attribute.
        _client.StepUntil(() => SceneLoadManager.IsDone && SimClientManager.HasInstance());
        _room.Set(RoomAttr.battleResult, json);
        _room.Set(RoomAttr.battleState, (byte)BattleState.waitStop);
        Assert.Equal((GameState.InBattle, gameTime), (State, SimClientManager.Instance!.battleResult?.gameTime));
        // Text that can't be read as a result leaves battleResult null and logs an error that ends
        // in the text itself. For "[1]" that is "DeserializeObject failed, [1]". The good row must
        // not log it.
        Assert.Equal(gameTime == null, _client.TakeErrors().StartsWith("DeserializeObject failed, " + json));
    }

    /// <summary>The battle may be told while the scene is prepared: without the loading window players saw the sea with nothing in it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_loading_window_stays_until_the_scene_is_there(bool endsMeanwhile)
    {
        var scene = new SlowPart();
        // Has to be added before the room opens, because it is what holds SceneLoadManager.IsDone
        // at false while the battle already starts and runs.
        PreloadManager.Add(scene);
        _room.Open(BattleState.running);
        _client.StepUntil(() => SimClientManager.HasInstance() && _starts > 0);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        if (endsMeanwhile)
        {
            _room.Set(RoomAttr.battleResult, """{ "battleType": "Vantri", "gameTime": 60 }""");
            _room.Set(RoomAttr.battleState, (byte)BattleState.waitStop);
            // Gives the client a step to act on the end. It must still stay in EnterBattle, as the
            // scene is no further than before.
            _client.Step();
        }
        Assert.Equal((GameState.EnterBattle, false), (State, SceneLoadManager.IsDone));

        scene.IsReady = true;
        _client.StepUntil(() => SceneLoadManager.IsDone);
        // A battle that goes on needs one more frame to be played before the window may go. One
        // that has ended gets no more frames and has to get there without.
        if (!endsMeanwhile) _room.Play(1);
        _client.Step();
        Assert.Equal(GameState.InBattle, State);
    }

    /// <summary>
    /// A part of the loading that the test holds open: Preload yields until IsReady is set from
    /// outside, and looks at the flag again each time it is resumed.
    /// </summary>
    sealed class SlowPart : IPreloadHandle
    {
        public bool IsReady;

        public float Progress => 0;

        public void Register() { }

        public IEnumerator<IWait?> Preload()
        {
            while (!IsReady) yield return null;
        }
    }

    /// <summary>Who comes back has the whole battle computed before its scene is there: his own end was never told, and he got nothing for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_player_who_is_out_is_told_to_the_server_once(bool comesBack)
    {
        using var server = new OperationListener(_client);
        // For the player who comes back the lobby itself is never ready, so the battle's scene
        // can't follow and the battle is computed without it. For the other one the part is ready
        // at once.
        var lobby = new SlowPart { IsReady = !comesBack };
        PreloadManager.Add(lobby);
        _client.Game.LoadScene("Lobby");
        _room.Open(BattleState.running, BattleType.VantriEscape);
        // With comesBack the scene would never be done, so waiting for it would not end. The start
        // of the battle is enough there.
        _client.StepUntil(() => _starts > 0 && (comesBack || SceneLoadManager.IsDone));
        // Proves that the two rows differ as meant: who comes back has no SimClientManager while
        // the frames are worked off.
        Assert.Equal(!comesBack, SimClientManager.HasInstance());
        _room.SendFrames(BattleRoom.Begin());
        _room.SendEmptyFrames(BattleRoom.TotalFrames);
        _room.CatchUp();

        List<int> steps = [];
        // Reads up to the final frameResult, which closes the list. A step told twice, left out or
        // told in another order would show in the expected 0, 1, 2, 3.
        for (var said = server.Hear(); said.Kind != BattleMessage.frameResult; said = server.Hear())
            if (said.Kind == BattleMessage.frameStepResult) steps.Add(said.Fields.ReadInt32());
        Assert.Equal([0, 1, 2, 3], steps);
    }

    [Fact]
    public void A_room_of_another_version_is_refused_and_the_next_login_updates()
    {
        _client.AddMessageBox();
        // The room names a resource version that the client does not have, so the client stays in
        // the lobby and no engine is made.
        _room.Open(BattleState.running, resVersion: 5);
        Assert.Equal((GameState.Lobby, null), (State, ISimEngine.Instance));
        Assert.False(DlcManager.needRestartUpdate);

        // There must be exactly one message box. The update is asked for after the player has
        // closed it and a step has passed, not when the room is refused.
        Assert.Single(TestClient.Boxes).Close();
        _client.Step();
        Assert.True(DlcManager.needRestartUpdate);
        // The flag is static and would outlive this test, so it is put back by hand.
        DlcManager.needRestartUpdate = false;
    }

    /// <summary>What the first start has set up or still loads must not reach the second battle: the others have never heard of it.</summary>
    [Fact]
    public void A_battle_given_up_while_it_loads_leaves_nothing_to_the_next()
    {
        // Plays the same fifty frames after whatever begin has done and returns the digests of the
        // frames. Two calls give equal text only if nothing of begin reached the simulation.
        string Play(Action begin)
        {
            begin();
            _room.Open(BattleState.waitStart, BattleType.VantriDouble, "Cave");
            // Has to be set before the first frames arrive, so that the digests cover the battle
            // from its beginning.
            ISimEngine.Instance!.genFrameMd5s = true;
            _room.SendFrames(BattleRoom.Begin());
            _room.SendEmptyFrames(50);
            _room.CatchUp();
            var digests = ISimEngine.Instance.QueryInfo(SimEngineInfoType.allFrameMd5, "");
            _room.Close();
            return digests;
        }

        // The first battle has another type and another scene than the one that follows, and is
        // closed after two steps, while its start is still under way.
        var disturbed = Play(() =>
        {
            _room.Open(BattleState.waitStart, BattleType.Vantri, "Isle");
            _client.Step();
            NetBattleManager.Instance.StartBattle(false);
            _client.Step();
            _room.Close();
        });
        // One start is counted although two rooms were opened and StartBattle was called by hand:
        // the battle that was given up does not count.
        Assert.Equal((1, ""), (_starts, _client.TakeErrors()));
        Assert.Equal(Play(() => { }), disturbed);

        // Opened and closed without a step between, so the start that is under way finds no
        // engine. It has to say so in the log and must not raise the event: _starts stays at 2.
        _room.Open(BattleState.waitStart);
        _room.Close();
        var errors = "";
        // The errors are taken inside the condition and kept in the variable, because the call
        // that finds them also takes them out of the log.
        _client.StepUntil(() => (errors = _client.TakeErrors()) != "");
        Assert.Equal((2, "开启战场失败，ISimEngine.Instance == null"), (_starts, errors));
    }

    [Fact]
    public void The_screen_lives_on_while_a_battle_catches_up()
    {
        _client.AddBundle("windows/waitingbox", ("WaitingBox", nameof(Template), """
            <Node><Rect /><Node id="middle" active="false"><Node id="text"><Label /></Node><WaitingBoxUI Message="#text" /></Node><WaitingBox><boxTypes ui="#middle" /></WaitingBox></Node>
            """));
        _client.Run(WaitingBox.LoadDatabase());
        _room.Open(BattleState.running);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        _room.Play(5);
        List<float> progress = [];
        // Collects the reports of the progress, so that their number and values can be checked
        // after the steps.
        SimClientNetManager.Instance.continueProcess += progress.Add;

        // The battle stands still in the middle of its work.
        using var goesOn = new ManualResetEventSlim();
        // Halts the battle's work wherever it logs a warning, until goesOn is set. The limit of a
        // minute keeps a failing test from hanging for good.
        _room.Log.Warned = () => goesOn.Wait(TimeSpan.FromMinutes(1));
        _room.SendEmptyFramesAtOnce(200);
        _client.StepUntil(() => SimClientNetManager.Instance.continueServer);
        _client.Step(1.1f);
        Assert.False(goesOn.IsSet);
        // The reports go on while the work is stuck, and stay at 0 because no frame gets done. The
        // screen is alive, the battle is not.
        Assert.Equal([0, 0, 0, 0, 0, 0], progress);
        Assert.Equal("gamePause0.00%", GameLoop.Current.Find<WaitingBoxUI>()!.Text);
        Assert.True(SimClientManager.Instance!.clientPaused);

        // Taken away first, since goesOn is disposed when the method ends and a later warning
        // would wait on a disposed event.
        _room.Log.Warned = null;
        goesOn.Set();
        _room.CatchUp();
        _client.Step(0.2f);
        // Having caught up is not yet the end: the progress stops short of 1, and the box closes
        // when the next frame is played.
        Assert.InRange(progress[^1], 0.9f, 0.999f);
        _room.Play(1);
        Assert.Null(GameLoop.Current.Find<WaitingBoxUI>());
        Assert.False(SimClientManager.Instance.clientPaused);
    }

    [Fact]
    public void A_minimised_battle_goes_on_when_the_player_is_back()
    {
        _room.Open(BattleState.running);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        var engine = ISimEngine.Instance!;
        Application.TellPaused(true);
        _client.StepUntil(() => engine.GetThreadState() == SimEngineThreadState.paused);
        Application.TellPaused(false);
        // Coming back resumes the battle about a second later. The new pause at 0.9 seconds falls
        // into that delay and must call the resumption off, or the engine would run during the
        // three seconds that follow.
        _client.Step(0.9f);
        Application.TellPaused(true);
        _client.Step(3);
        Assert.Equal(SimEngineThreadState.paused, engine.GetThreadState());

        Application.TellPaused(false);
        // This time the delay passes undisturbed, as 1.1 seconds is more than the one that is
        // waited.
        _client.Step(1.1f);
        _client.StepUntil(() => engine.GetThreadState() == SimEngineThreadState.running);
    }

    [Fact]
    public void The_end_of_a_pause_wakes_no_other_battle()
    {
        _room.Open(BattleState.running);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        Application.TellPaused(true);
        Application.TellPaused(false);
        // 0.98 and 0.04 seconds add up to 1.02, so the delayed resumption falls due just after the
        // second battle has been opened, and must leave it alone.
        _client.Step(0.98f);
        _room.Close();
        _room.Open(BattleState.running);
        _client.Step(0.04f);
        // It still loads.
        Assert.Equal((1, true), (_starts, _room.Log.Errors.IsEmpty));
    }

    [Fact]
    public void What_the_player_does_reaches_the_server_while_the_battle_runs()
    {
        // Port 0 lets the system choose a free one, which is read back from LocalEndpoint for the
        // connection.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var net = NetManager.Instance.netClient;
        var connected = false;
        net.OnConnected += (_, _) => connected = true;
        net.NetType = NetType.Tcp;
        net.Connect("127.0.0.1", ((IPEndPoint)server.LocalEndpoint).Port);
        // The connection reports its events from Update, so it is pumped inside the condition.
        _client.StepUntil(() =>
        {
            net.Update();
            return connected;
        });
        using var stream = server.AcceptTcpClient().GetStream();
        stream.ReadTimeout = 20_000;

        var move = (SimOperationMove)NetBattleManager.Instance.GetOperation(SimOperationType.Move);
        (move.angle, move.beginPos) = (90, new(100, 0, -200));
        // Without a battle, and below in waitStart even after a played frame, an operation is
        // turned down. It is the room's state running that opens the way.
        Assert.False(NetBattleManager.Instance.SendOperation(move));
        _room.Open(BattleState.waitStart);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        _room.Play(1);
        Assert.False(NetBattleManager.Instance.SendOperation(move));

        _room.Set(RoomAttr.battleState, (byte)BattleState.running);
        Assert.True(NetBattleManager.Instance.SendOperation(move));
        NetBattleManager.Instance.AddGMCommand(new(GMCommandType.useSkill));         // nobody allows it
        // The useSkill command above was given before there was a player with accType 1, and is
        // missing in what the server reads. The two that follow are sent.
        var player = TestClient.AddPlayer();
        player.AddAttr(PlayerAttr.accType, VarType.Int32);
        player.SetAttr(PlayerAttr.accType, 1);
        NetBattleManager.Instance.AddGMCommand(new(GMCommandType.setCanMove));
        NetBattleManager.Instance.AddGMCommand(new(GMCommandType.finishBattle));

        // The type comes first, then numbers with the lowest byte in front: 90 is 5A000000, 100 is
        // 64000000 and -200 is 38FFFFFF.
        Assert.Equal("01" + "5A000000" + "64000000" + "00000000" + "38FFFFFF", ReadOperation());
        Assert.Equal("08" + "01000000" + "05000000" + "00000000", ReadOperation());
        Assert.Equal("08" + "01000000" + "07000000" + "00000000", ReadOperation());

        var (moves, turns) = (SimMoveSender.Instance, SimRotateSender.Instance);
        Assert.False(moves.Move(default, 90));              // the battle has not begun
        _room.Play(25);
        Assert.True(moves.Move(new(1, 0, 2), 90));
        Assert.True(moves.Move(new(2, 0, 2), 90));          // is on its way
        // Stopping twice sends one message, and after it the same direction counts as a new move.
        // Without the stop, the repeated Move returned true but sent nothing.
        moves.StopMove(new(3, 0, 2));
        moves.StopMove(new(3, 0, 2));
        Assert.True(moves.Move(new(3, 0, 2), 90));
        moves.forbidSendMove = true;
        Assert.False(moves.Move(new(3, 0, 2), 45));
        moves.forbidSendMove = false;
        // A dead player's moves are turned down, and his StopMove leaves no message either: the
        // next thing the server reads is the rotation.
        SimClient.Instance!.mainPlayer!.SetAttr(Attr.alive, false);
        Assert.False(moves.Move(new(4, 0, 2), 45));
        moves.StopMove(new(4, 0, 2));
        turns.Rotate(90, move_sim: false);
        turns.Rotate(90, move_sim: false);
        // Four messages come of all these calls: the first move, one stop, the move after it and
        // one rotation, since turning twice to 90 is sent once.
        Assert.Equal(
            ["01" + "5A000000" + "01000000" + "00000000" + "02000000", "02" + "03000000" + "00000000" + "02000000", "01" + "5A000000" + "03000000" + "00000000" + "02000000", "00" + "5A000000" + "00000000"],
            Enumerable.Range(0, 4).Select(_ => ReadOperation()));

        // Reads messages until one carries battle frame data and returns its content as hex
        // without the six bytes in front. The length before each message has its highest byte
        // first, unlike the numbers inside.
        string ReadOperation()
        {
            while (true)
            {
                var length = new byte[4];
                stream.ReadExactly(length);
                var message = new byte[BinaryPrimitives.ReadInt32BigEndian(length)];
                stream.ReadExactly(message);
                if (message is [(byte)ClientMessage.battle, (byte)BattleMessage.frameData, ..]) return Convert.ToHexString(message[6..]);
            }
        }
    }
}
