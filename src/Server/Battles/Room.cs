using System.Security.Cryptography;
using static Skarn.Server.ServerObject;

namespace Skarn.Server;

/// <summary>One battle, from the choice of heroes until the last player has seen the result. Its state is what clients follow.</summary>
sealed partial class Room
{
    const string StateAttribute = "battleState", Result = "battleResult", Seed = "randSeed", Version = "resVersion";
    const string Players = "battle_rec", Bots = "battle_ai_rec";
    const int FrameTime = 50;       // milliseconds

    /// <summary>Far more than a client says in a frame's time, even when a stopped network brings seconds at once.</summary>
    const int MostMessages = 200;

    // Seconds.
    const int WaitStartTime = 1;
    const int ResultTime = 300;

    static readonly VarType[] PlayerColumns = [Number, Text, Text, Number, Number, Number, Number, Flag, Number, Number, Number, Flag];

    public static readonly ServerObject.Class Class = new("room",
    [
        new(StateAttribute,   (byte)BattleState.unknow),
        new(Result,           ""),
        new("battleType",     ""),
        new("res",            ""),
        new("groups",         0),
        new("groupPlayers",   0),
        new("battleTime",     0),
        new("lessEndTime",    0),
        new("frameTime",      FrameTime),
        new("canLeaveEarly",  false),
        new("selectHeroTime", 0),
        new("selectSkinTime", 0),
        new("maxLoadingTime", 0),
        new(Seed,             0),
        new(Version,          0),
    ],
    [
        new(Players, PlayerColumns),
        new(Bots,    PlayerColumns),
        new(Praises, [Text, Text]),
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
        public long FirstHeard;     // of the messages that are counted
        public int Messages;
        public string? Result;
        public string? StepResult;
        public int? Out;            // the frame in which he was out, or left
        public bool IsRewarded;
    }

    public Room(Lobby lobby, BattleKind kind, Fighter[] fighters)
    {
        _lobby = lobby;
        _kind = kind;
        _members = [.. fighters.Where(static fighter => fighter.Player != null).Select(static (fighter, index) => new Member(fighter.Player!, fighter.Group, index))];
        _room = new(Guid.NewGuid().ToString("N"), Class);
        Mirror = new(_room, lobby.Messages);

        _room.SetAttr("battleType", kind.Name);
        _room.SetAttr("res", kind.Scene);
        _room.SetAttr("groups", kind.Groups);
        _room.SetAttr("groupPlayers", kind.GroupPlayers);
        _room.SetAttr("battleTime", kind.BattleTime);
        _room.SetAttr("lessEndTime", kind.LeastTime);
        _room.SetAttr("canLeaveEarly", kind.CanLeaveEarly);
        _room.SetAttr("selectHeroTime", kind.SelectHeroTime);
        _room.SetAttr("selectSkinTime", kind.SelectSkinTime);
        _room.SetAttr("maxLoadingTime", kind.LoadingTime);
        _room.SetAttr(Seed, RandomNumberGenerator.GetInt32(int.MaxValue));
        _room.SetAttr(Version, _members[0].Player.ResVersion);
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

    public int ResVersion => _room.GetInt(Version);

    /// <summary>The players look at the result.</summary>
    public bool HasEnded => State == BattleState.waitStop;

    public bool IsOver { get; private set; }

    int SecondsLeft => (int)Math.Max(0, (_deadline - _lobby.Now + 999) / 1000);

    BattleState State => (BattleState)(byte)_room.QueryAttr(StateAttribute);

    IEnumerable<Member> Present => _members.Where(member => !member.HasLeft);

    void AddPlayer(Member member)
    {
        var account = member.Player.Account;
        _room.AddRow(Players,
            member.Group, account.Uid, account.GetText(Account.Name), account.GetInt(Account.Icon), account.GetInt(Account.Level),
            account.GetInt(Account.RankLevel), account.GetInt(Account.Title), false, -1, 0, 0, false);
    }

    void Enter(BattleState state, int seconds)
    {
        _deadline = _lobby.Now + seconds * 1000;
        _room.SetAttr(StateAttribute, (byte)state);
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
                Decide();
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
        for (var row = 0; row < _room.GetRecordRows(Bots); row++)
            yield return ((string)_room.QueryRecordGridValue(Bots, row, (int)BattleRecColumn.name), $"computer, group {_room.GetInt(Bots, row, BattleRecColumn.group)}, hero {_room.GetInt(Bots, row, BattleRecColumn.hero)}");
    }

    /// <summary>Nobody waits for those who are away. Where all are, they may still come back in time.</summary>
    bool AllPlayers(BattleRecColumn column)
    {
        var here = Present.Where(member => member.Player.Connection != null).ToList();
        return here.Count > 0 && here.TrueForAll(member => (bool)_room.QueryRecordGridValue(Players, member.Index, (int)column));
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
        if (State == BattleState.selectHero) _room.SetAttr("selectHeroTime", SecondsLeft);
        if (State == BattleState.selectSkin) _room.SetAttr("selectSkinTime", SecondsLeft);
        Mirror.ShowTo(player.Connection);
        if (Find(player).StepResult is { } result) SendStepResult(player, result);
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
        _lobby.Forget(player);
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
