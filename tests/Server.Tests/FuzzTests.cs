using System.Buffers.Binary;

namespace Skarn.Server.Tests;

/// <summary>A player who sends broken and hostile messages. Nobody fails, hangs or hoards, and the others play on.</summary>
public sealed class FuzzTests : IDisposable
{
    /// <summary>More by hand: FUZZ=1000000 dotnet test …</summary>
    static readonly int Pieces = int.Parse(Environment.GetEnvironmentVariable("FUZZ") ?? "10000");

    readonly TestGame _game = new(battleTime: 100_000);
    readonly Random _random = new(5);

    public void Dispose() => _game.Dispose();

    /// <summary>A connection that only notes what would be sent.</summary>
    sealed class Recorder(INetHooker hooker, List<byte[]> messages) : INet(hooker)
    {
        protected override bool Queue(byte[] framed, int len)
        {
            messages.Add(framed[4..len]);
            return true;
        }

        public override bool Connect(string addr, int port) => true;
        public override bool ThreadStart() => true;
        public override bool ThreadUpdate() => true;
        public override void ThreadEnd() { }
    }

    /// <summary>Everything that clients say, the goodbye last.</summary>
    static List<byte[]> Vocabulary()
    {
        var messages = new List<byte[]>();
        var net = new NetClient(createNet: (_, hooker) => new Recorder(hooker, messages));
        net.Connect("", 0);
        var say = net.Sender;
        say.Idle();
        say.FirstShake(1);
        say.Login("stranger", "token of a stranger", "device", "channel", 7);
        say.Chat(NetClient.ChatType.whisper, "hello", "anna");
        say.DialogResult(4, 1);
        foreach (var id in Enum.GetValues<ClientCustom>()) say.Custom((byte)id, TestPlayer.List("jump", 1));
        say.Custom((byte)ClientCustom.queue, TestPlayer.List("queue", "Vantri"));
        say.Custom((byte)ClientCustom.queue, TestPlayer.List("cancel"));
        say.Custom((byte)ClientCustom.hero, TestPlayer.List("dressSkin", 3, 1));
        say.Custom((byte)ClientCustom.GMInput, TestPlayer.List("player", "record", "remove", PlayerRec.player_guide_rec, 0));
        say.Rpc((short)ClientRpc.queue, 9, TestPlayer.List("query"));
        say.selectHero(3);
        say.selectSkin(1);
        say.selectReady(true);
        say.loadProgess(50);
        say.loadFinish(true);
        foreach (var operation in ISimOperation.CreateAll())
        {
            var writer = new StoreArchive(100);
            writer.WriteInt8((byte)operation.opType);
            operation.Serialize(writer);
            say.frameData(writer.GetData(), 0, writer.GetLength());
        }
        say.requestFrame(0, 5);
        say.frameStepResult(0, new StepResult { battleType = "Vantri", playerInfo = new() { uid = "eve" } }.ToJson());
        say.frameResult(new BattleResult { battleType = "Vantri", items = [new() { uid = "eve" }] }.ToJson());
        say.praise("anna");
        say.leaveBattle();
        return messages;
    }

    byte[] Mutate(byte[] message)
    {
        var mutated = message[..(_random.Next(8) == 0 ? _random.Next(1, message.Length + 1) : message.Length)];
        for (var count = _random.Next(5); count > 0; count--)
        {
            mutated[_random.Next(mutated.Length)] = _random.Next(3) switch
            {
                0 => 0,
                1 => 255,
                _ => (byte)_random.Next(256),
            };
        }
        return mutated;
    }

    [Fact]
    public void A_hostile_player_disturbs_nobody()
    {
        var messages = Vocabulary();
        var (anna, ben, eve) = (_game.Enter("anna"), _game.Enter("ben", NetType.Udp), _game.Enter("eve"));
        _game.Fight(anna, ben, eve);
        _game.Players.Remove(eve);
        var stranger = new NetClient { Encrypt = true };
        var memory = GC.GetTotalMemory(true);

        for (var count = 0; count < Pieces; count++)
        {
            if (count % 200 == 0) stranger.Connect("127.0.0.1", _game.Server.Port(NetType.Tcp));
            var sender = _random.Next(4) == 0 ? stranger : eve.Net;
            // First as one of them, later from outside.
            var message = Mutate(messages[_random.Next(count < Pieces / 2 ? messages.Count - 1 : messages.Count)]);
            // With an old number they would be refused unread.
            if (message is [(byte)ClientMessage.rpc or (byte)ClientMessage.custom, _, _, _, _, ..]) BinaryPrimitives.WriteInt32LittleEndian(message.AsSpan(1), sender.MsgSerial);
            sender.Sender.Send(message, message.Length);
            if (count % 20 != 0) continue;
            eve.Net.Update();
            stranger.Update();
            eve.Heard.Clear();
            // Whoever is silent for a minute is taken for dead.
            ben.Net.Sender.Idle();
            anna.Operate((byte)SimOperationType.Express, 0, 0, 0, 0);
            _game.Play(1);
        }
        stranger.Clear();
        _game.PlayUntil(() => ben.OperationsOf(0) == (Pieces + 19) / 20);
        _game.Until(() => anna.FrameCount == ben.FrameCount);

        Assert.Equal(anna.Frames, ben.Frames);
        Assert.True(eve.Net.Sender.Idle(), "The hostile player was disconnected: not all was tried.");
        Assert.InRange(GC.GetTotalMemory(true) - memory, long.MinValue, 32 << 20);
    }
}
