using System.Security.Cryptography;
using static Skarn.Server.ServerObject;

namespace Skarn.Server;

/// <summary>One battle, from the choice of heroes until the last player has seen the result. Its state is what clients follow.</summary>
sealed partial class Room
{
    const int FrameTime = 50;       // milliseconds

    /// <summary>Far more than a client says in a frame's time, even when a stopped network brings seconds at once.</summary>
    const int MostMessages = 200;

    // Seconds.
    const int WaitStartTime = 1;
    const int ResultTime = 300;

    static readonly VarType[] PlayerColumns = [Number, Text, Text, Number, Number, Number, Number, Flag, Number, Number, Number, Flag];

    public static readonly ServerObject.Class Class = new(ObjectClass.room,
    [
        new(RoomAttr.battleState,    (byte)BattleState.unknow),
        new(RoomAttr.battleResult,   ""),
        new(RoomAttr.battleType,     ""),
        new(RoomAttr.res,            ""),
        new(RoomAttr.groups,         0),
        new(RoomAttr.groupPlayers,   0),
        new(RoomAttr.battleTime,     0),
        new(RoomAttr.lessEndTime,    0),
        new(RoomAttr.frameTime,      FrameTime),
        new(RoomAttr.canLeaveEarly,  false),
        new(RoomAttr.selectHeroTime, 0),
        new(RoomAttr.selectSkinTime, 0),
        new(RoomAttr.maxLoadingTime, 0),
        new(RoomAttr.randSeed,       0),
        new(RoomAttr.resVersion,     0),
    ],
    [
        new(RoomRec.battle_rec,        PlayerColumns),
        new(RoomRec.battle_ai_rec,     PlayerColumns),
        new(RoomRec.battle_praise_rec, [Text, Text]),
    ]);

    readonly Lobby _lobby;
    readonly BattleKind _kind;
    readonly ServerObject _room;
    readonly List<Member> _members;
    long _deadline;

    /// <summary>A player of this battle. The index is that of its row and, in the battle, its own.</summary>
    sealed class Member(Player player, int group, int index)
    {
        public readonly Player Player = player;
        public readonly int Group = group;
        public readonly int Index = index;
        public bool HasLeft;
        public int Frames;          // that it was here for
        public int LastFrame;       // in which it said something
        public long FirstHeard;     // of the messages that are counted
        public int Messages;
        public bool HasReported;
        public string? Result;
        public string? StepResult;
        public BattleResult.Item? Own;      // what that says of the player
        public int? Out;            // the frame in which he was out, or left
        public VarList? Reward;     // what the battle has brought him, once he is told
    }

    public Room(Lobby lobby, BattleKind kind, Fighter[] fighters)
    {
        _lobby = lobby;
        _kind = kind;
        _members = [.. fighters.Where(static fighter => fighter.Player != null).Select(static (fighter, index) => new Member(fighter.Player!, fighter.Group, index))];
        _room = new(Guid.NewGuid().ToString("N"), Class);
        Mirror = new(_room, lobby.Messages);
        Game = _members[0].Player.Game;

        _room.SetAttr(RoomAttr.battleType, kind.Name);
        _room.SetAttr(RoomAttr.res, kind.Scene);
        _room.SetAttr(RoomAttr.groups, kind.Groups);
        _room.SetAttr(RoomAttr.groupPlayers, kind.GroupPlayers);
        _room.SetAttr(RoomAttr.battleTime, kind.BattleTime);
        _room.SetAttr(RoomAttr.lessEndTime, kind.LeastTime);
        _room.SetAttr(RoomAttr.canLeaveEarly, kind.CanLeaveEarly);
        _room.SetAttr(RoomAttr.selectHeroTime, kind.SelectHeroTime);
        _room.SetAttr(RoomAttr.selectSkinTime, kind.SelectSkinTime);
        _room.SetAttr(RoomAttr.maxLoadingTime, kind.LoadingTime);
        _room.SetAttr(RoomAttr.randSeed, RandomNumberGenerator.GetInt32(int.MaxValue));
        _room.SetAttr(RoomAttr.resVersion, Game.Content);
        foreach (var member in _members) AddPlayer(member);
        AddBots([.. fighters.Where(static fighter => fighter.Player == null)]);
        Enter(BattleState.selectHero, kind.SelectHeroTime);

        foreach (var member in _members)
        {
            member.Player.Room = this;
            Return(member.Player);
        }
    }

    public Mirror Mirror { get; }

    /// <summary>Of all its players.</summary>
    public GameVersion Game { get; }

    /// <summary>The players look at the result.</summary>
    public bool HasEnded => State == BattleState.waitStop;

    public bool IsOver { get; private set; }

    int SecondsLeft => (int)Math.Max(0, (_deadline - _lobby.Now + 999) / 1000);

    BattleState State => (BattleState)(byte)_room.QueryAttr(RoomAttr.battleState);

    IEnumerable<Member> Present => _members.Where(member => !member.HasLeft);

    void AddPlayer(Member member)
    {
        var account = member.Player.Account;
        _room.AddRow(RoomRec.battle_rec,
            member.Group, account.Uid, account.GetText(PlayerAttr.name), account.GetInt(PlayerAttr.iconIndex), account.GetInt(PlayerAttr.level),
            account.GetInt(PlayerAttr.rankLevel), account.GetInt(PlayerAttr.displayTitle), false, -1, 0, 0, false);
    }

    void Enter(BattleState state, int seconds)
    {
        _deadline = _lobby.Now + seconds * 1000;
        _room.SetAttr(RoomAttr.battleState, (byte)state);
    }

    public void Update()
    {
        var isTimeUp = _lobby.Now >= _deadline;
        switch (State)
        {
            case BattleState.selectHero when isTimeUp || AllPlayers(BattleRecColumn.ready):
                ChooseForTheUndecided();
                Enter(BattleState.selectSkin, _kind.SelectSkinTime);
                break;
            case BattleState.selectSkin when isTimeUp:
                Enter(BattleState.loading, _kind.LoadingTime);
                break;
            case BattleState.loading when isTimeUp || AllPlayers(BattleRecColumn.finish):
                Enter(BattleState.waitStart, WaitStartTime);
                break;
            case BattleState.waitStart when isTimeUp:
                Begin();
                break;
            case BattleState.running:
                RelayFrames();
                break;
            case BattleState.waitStop when isTimeUp:
                Close();
                break;
        }
    }

    /// <summary>Who is in the battle, and how it stands with each, for game masters.</summary>
    public IEnumerable<(string Name, string State)> Describe()
    {
        yield return ("state", $"{State}");
        foreach (var member in _members)
        {
            var place = member.HasLeft ? "left" : member.Player.Connection == null ? "away" : "here";
            yield return (member.Player.Uid, $"{place}, group {member.Group}, hero {Get(member, BattleRecColumn.hero)}");
        }
        for (var row = 0; row < _room.GetRecordRows(RoomRec.battle_ai_rec); row++)
        {
            var (name, hero, _) = Bot(row);
            yield return (name, $"computer, group {_room.GetInt(RoomRec.battle_ai_rec, row, BattleRecColumn.group)}, hero {hero}");
        }
    }

    /// <summary>Nobody waits for those who are away. Where all are, they may still come back in time.</summary>
    bool AllPlayers(BattleRecColumn column)
    {
        var here = Present.Where(member => member.Player.Connection != null).ToList();
        return here.Count > 0 && here.TrueForAll(member => (bool)_room.QueryRecordGridValue(RoomRec.battle_rec, member.Index, (int)column));
    }

    /// <summary>False for a player who floods the battle. Nearly all that one says goes to everybody, and who cannot keep up is disconnected.</summary>
    public bool ListensTo(Player player)
    {
        var member = Find(player);
        if (_lobby.Now - member.FirstHeard >= FrameTime) (member.FirstHeard, member.Messages) = (_lobby.Now, 0);
        if (++member.Messages == MostMessages + 1) Logger.Warning($"{player.Uid} says too much");
        return member.Messages <= MostMessages;
    }

    Member Find(Player player) => _members.First(member => member.Player == player);

    /// <summary>Shows a player who comes, or comes back, how things stand. Missing frames its client asks for itself.</summary>
    public void Return(Player player)
    {
        if (player.Connection == null) return;
        // Clients count down from the time that they are told when they come.
        if (State == BattleState.selectHero) _room.SetAttr(RoomAttr.selectHeroTime, SecondsLeft);
        if (State == BattleState.selectSkin) _room.SetAttr(RoomAttr.selectSkinTime, SecondsLeft);
        Mirror.ShowTo(player.Connection);
        // Who comes back has forgotten both.
        var member = Find(player);
        if (member.StepResult is { } result) SendStepResult(player, result);
        if (member.Reward is { } reward) SendReward(player, reward);
    }

    public void Leave(Player player)
    {
        var member = Find(player);
        member.HasLeft = true;
        member.Out ??= _frames.Count;
        if (State == BattleState.running) RewardWhoIsOut();
        Release(player);
        if (!Present.Any()) Close();
    }

    void Release(Player player)
    {
        player.Room = null;
        player.Returned = _lobby.Now;
        if (player.Connection != null) Mirror.HideFrom(player.Connection);
        _lobby.Entrance.Forget(player);
    }

    void Close()
    {
        if (State == BattleState.running)
        {
            Save();
            AddStepHistory();
        }
        Enter(BattleState.close, 0);
        foreach (var member in Present) Release(member.Player);
        IsOver = true;
    }
}
