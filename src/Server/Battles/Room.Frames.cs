using System.Runtime.InteropServices;

namespace Skarn.Server;

/// <summary>The battle itself: once a frame time all players get what all players did.</summary>
sealed partial class Room
{
    const int LongestAnswer = 0x10000;
    const int LongestDelay = 1000;

    readonly FrameWriter _writer = new();
    readonly List<byte[]> _frames = [];
    long _nextFrame;

    int TotalFrame => _kind.BattleTime * 1000 / FrameTime;

    void Begin()
    {
        _writer.Add(new BeginRecord
        {
            Seed = _room.GetInt(RoomAttr.randSeed),
            TotalFrame = TotalFrame,
            Players = _members.ConvertAll(Entry),
            Bots = [.. Enumerable.Range(0, _room.GetRecordRows(RoomRec.battle_ai_rec)).Select(Bot)],
        });
        _nextFrame = _lobby.Now;
        Enter(BattleState.running, 0);
        RelayFrames();
    }

    BeginRecord.Entry Entry(Member member)
    {
        var account = member.Player.Account;
        var hero = Get(member, BattleRecColumn.hero);
        return new(Get(member, BattleRecColumn.group), account.Uid, hero)
        {
            Name = account.GetText(PlayerAttr.name),
            Level = account.GetInt(PlayerAttr.level),
            Skin = Get(member, BattleRecColumn.skin),
            HeroLevel = account.GetInt(PlayerRec.player_hero_rec, account.FindHero(hero), PlayerHeroRecColumn.level),
            Talents = [.. account.Talents],
            Jewels = [.. account.JewelsIn(account.GetInt(PlayerAttr.jewelPlanNo))],
        };
    }

    (string Name, int Hero, int Skin) Bot(int row) =>
        ((string)_room.QueryRecordGridValue(RoomRec.battle_ai_rec, row, (int)BattleRecColumn.name),
            _room.GetInt(RoomRec.battle_ai_rec, row, BattleRecColumn.hero), _room.GetInt(RoomRec.battle_ai_rec, row, BattleRecColumn.skin));

    /// <summary>Takes one operation as the player's client wrote it. False when it does not get into the battle.</summary>
    public bool Operate(Player player, byte[] operation)
    {
        if (State != BattleState.running || operation.Length == 0) return false;
        var isAllowed = (SimOperationType)operation[0] switch
        {
            // The battle changes skills itself. No client of ours asks for it.
            SimOperationType.ChangeSkill => false,
            SimOperationType.GMCommand => player.Account.IsGameMaster,
            _ => true,
        };
        if (isAllowed) return _writer.Add(Find(player).Index, operation, 0, operation.Length);
        Logger.Warning($"operation {operation[0]} of {player.Uid} refused");
        return false;
    }

    void RelayFrames()
    {
        // The machine slept. The battle goes on where it stood.
        if (_lobby.Now - _nextFrame > LongestDelay) _nextFrame = _lobby.Now;
        var first = _frames.Count;
        for (; _nextFrame <= _lobby.Now; _nextFrame += FrameTime) _frames.Add(_writer.TakeFrame());
        if (_frames.Count == first) return;
        foreach (var member in Present)
        {
            if (member.Player.Connection is not { } connection) continue;
            member.Frames += _frames.Count - first;
            member.LastFrame = _frames.Count - (int)(_lobby.Now - connection.LastHeard) / FrameTime;
        }
        Mirror.Send(_lobby.Messages.Frames(first, CollectionsMarshal.AsSpan(_frames)[first..]));
    }

    /// <summary>Sends frames again. Of a long range only the beginning: the client then asks for the rest.</summary>
    public void SendFrames(Player player, int first, int last)
    {
        if (first < 0 || last < first || first >= _frames.Count) return;
        var end = first;
        for (var size = 0; end <= last && end < _frames.Count && size < LongestAnswer; end++) size += sizeof(int) + _frames[end].Length;
        player.Send(_lobby.Messages.Frames(first, CollectionsMarshal.AsSpan(_frames)[first..end]));
    }
}
