namespace Skarn.Server;

/// <summary>What clients say.</summary>
sealed partial class Connection
{
    const int EchoPause = 1000;

    bool _isWelcome;
    long _nextEcho;

    public Turns.Asker Asker => field ??= new(Address, sendAway: () => CutOff("asks for too much at once"));

    /// <summary>What battles live by, and the echo that tells how late they are, is done at once. All else waits for its turn, and so does the client's goodbye.</summary>
    void Hear()
    {
        var message = (ClientMessage)_reader.ReadInt8();
        var inBattle = message == ClientMessage.battle ? (BattleMessage)_reader.ReadInt8() : default;
        var waits = message switch
        {
            ClientMessage.firstShake => false,
            ClientMessage.idle => lobby.Now < _nextEcho,
            ClientMessage.battle => inBattle != BattleMessage.frameData,
            _ => true,
        };
        if (!waits)
        {
            Read(message, inBattle);
            return;
        }
        var rest = _reader.ReadRest();
        lobby.Turns.Add(Asker, () => Try(() =>
        {
            _reader.SetData(rest, 0, rest.Length);
            Read(message, inBattle);
        }), rest.Length);
    }

    void Read(ClientMessage message, BattleMessage inBattle)
    {
        switch (message)
        {
            case ClientMessage.idle:
                _nextEcho = lobby.Now + EchoPause;
                Send(lobby.Messages.Idle(_reader.ReadDouble(), lobby.LocalTime));
                break;
            case ClientMessage.firstShake:
                // False when the client needs an update. It logs in all the same, and waits.
                _isWelcome = _reader.ReadBoolean();
                break;
            case ClientMessage.login when _isWelcome && Player == null:
                // Once: the account may still have to be stored.
                _isWelcome = false;
                var (uid, token) = (_reader.ReadString(), _reader.ReadString());
                _reader.ReadString();       // device
                _reader.ReadString();       // channel
                var content = _reader.ReadInt32();
                lobby.Entrance.Enter(this, uid, token, GameVersion.Read(program: _reader.GetRemain() > 0 ? _reader.ReadString() : "", content));
                break;
            case ClientMessage.battle when Player != null:
                ReadBattle(inBattle, Player);
                break;
            case ClientMessage.custom when Player != null:
                TakeSerial();
                var custom = (ClientCustom)_reader.ReadInt8();
                WithArguments(args => lobby.Requests.Custom(Player, custom, args));
                break;
            case ClientMessage.chat when Player != null:
                TakeSerial();
                var (type, line) = ((NetClient.ChatType)_reader.ReadInt8(), _reader.ReadString());
                lobby.Chat.Say(Player, type, line, other: type == NetClient.ChatType.whisper ? _reader.ReadString() : "");
                break;
            case ClientMessage.dialogResult when Player != null:
                TakeSerial();
                lobby.Requests.Decide(Player, _reader.ReadInt64(), _reader.ReadInt32());
                break;
            case ClientMessage.rpc when Player != null:
                TakeSerial();
                var (rpc, serial) = ((ClientRpc)_reader.ReadInt16(), _reader.ReadInt64());
                WithArguments(args => lobby.Requests.Rpc(Player, rpc, args, answer =>
                {
                    var result = lobby.Messages.RpcResult(serial, answer);
                    // Battles go on while nothing can be stored, and whatever would change something is refused: with a word that must not wait, too.
                    if (rpc == ClientRpc.queue || lobby.Accounts.IsFailing) Send(result);
                    else SendWhenStored(result);
                }));
                break;
            default:
                Logger.Warning($"{message} of {Player?.Uid} not answered");
                break;
        }
    }

    /// <summary>Refuses a message that was recorded and is sent again. Gaps are usual: some are numbered but never sent.</summary>
    void TakeSerial()
    {
        var serial = _reader.ReadInt32();
        if (serial - _serial < 0) throw new InvalidDataException($"serial {serial} again");
        _serial = serial + 1;
    }

    void WithArguments(Action<VarList> use)
    {
        var args = _reader.ReadVarList();
        // Each may be the name of somebody whom the disk must tell of.
        Count(args.Count);
        var reads = lobby.Accounts.Reads;
        if (IsOpen) use(args);
        CountReads(since: reads);
        args.Release();
    }

    public void CountReads(long since) => Count((int)(lobby.Accounts.Reads - since) * ReadAccount);

    void ReadBattle(BattleMessage message, Player player)
    {
        if (player.Room is not { } room || !room.ListensTo(player)) return;
        switch (message)
        {
            case BattleMessage.selectHero:
                room.SelectHero(player, _reader.ReadInt32());
                break;
            case BattleMessage.selectSkin:
                room.SelectSkin(player, _reader.ReadInt32());
                break;
            case BattleMessage.selectReady:
                room.SetReady(player, _reader.ReadBoolean());
                break;
            case BattleMessage.loadProgess:
                room.SetProgress(player, _reader.ReadInt32());
                break;
            case BattleMessage.loadFinish:
                room.SetFinish(player, _reader.ReadBoolean());
                break;
            case BattleMessage.frameData:
                if (!room.Operate(player, _reader.ReadBinary()) && !room.HasEnded) Count(Nonsense);
                break;
            case BattleMessage.requestFrame:
                // The answer may be long. A client asks for one at a time.
                Count(LongAnswer);
                room.SendFrames(player, _reader.ReadInt32(), _reader.ReadInt32());
                break;
            case BattleMessage.frameStepResult:
                _reader.ReadInt32();        // which of them it is
                room.ReportStep(player, _reader.ReadString());
                break;
            case BattleMessage.frameResult:
                room.Report(player, _reader.ReadString());
                break;
            case BattleMessage.leaveBattle:
                room.Leave(player);
                break;
            case BattleMessage.praise:
                room.Praise(player, _reader.ReadString());
                break;
            default:
                Logger.Warning($"{message} of {player.Uid} not answered");
                break;
        }
    }
}
