namespace Skarn.Server;

/// <summary>Brings what players write to whoever may hear it. Who is away finds it later.</summary>
sealed class Chat
{
    const int MostAtOnce = 8, Pause = 1000;
    const int MostToAll = 4, PauseToAll = 3000;
    const int MostOfAddress = 20, PauseOfAddress = 500;
    const int BroadcastPause = 600_000;

    /// <summary>Who hears a line in one pass: each takes time again when it leaves.</summary>
    const int Listeners = 100;

    /// <summary>Lines that all are still to hear. Nobody could read as many.</summary>
    const int MostWaiting = 50;

    /// <summary>Voices are named by their recording, and no service keeps any.</summary>
    const string VoiceMark = "@@";

    readonly Lobby _lobby;
    readonly Allowance _lines, _linesToAll, _linesOfAddress;
    readonly Queue<(Packet Line, string From)> _toAll = [];
    readonly Queue<Player> _listeners = [];
    readonly Round<Player> _giftCodes;
    long _lastBroadcast;
    int _broadcasts;

    public Chat(Lobby lobby, TimeProvider clock)
    {
        _lobby = lobby;
        _lines = new(clock, MostAtOnce, Pause);
        _linesToAll = new(clock, MostToAll, PauseToAll);
        _linesOfAddress = new(clock, MostOfAddress, PauseOfAddress);
        _giftCodes = new(TellGiftCodes);
    }

    MessageWriter Messages => _lobby.Messages;

    public void Say(Player player, NetClient.ChatType type, string content, string other)
    {
        // Our clients send nothing else.
        if (content.Length > ChatLine.Longest || content.StartsWith(VoiceMark, StringComparison.Ordinal)) return;
        var line = ChatLine.Clean(content).Trim();
        if (line == "") return;
        if (!(type == NetClient.ChatType.world ? MaySayToAll(player) : _lines.TrySpend(player.Uid)))
        {
            player.Send(Messages.Info(NetClient.InfoType.tips, "sendChatCD"));
            return;
        }
        switch (type)
        {
            case NetClient.ChatType.whisper:
                Whisper(player, other, line);
                break;
            case NetClient.ChatType.world:
                _toAll.Enqueue((Write(player.Account, type, line, _lobby.LocalTime), player.Uid));
                break;
            case NetClient.ChatType.team when player.Team is { } team:
                Tell(team.Players);
                break;
            case NetClient.ChatType.battleGroup or NetClient.ChatType.battle when player.Room is { } room:
                Tell(room.Listeners(player, onlyGroup: type == NetClient.ChatType.battleGroup));
                break;
        }

        // Also to the player himself: his client shows the line when it comes back.
        void Tell(IEnumerable<Player> listeners)
        {
            var packet = Write(player.Account, type, line, _lobby.LocalTime);
            foreach (var listener in listeners)
                if (!Ignores(listener.Account, player.Uid)) listener.Send(packet);
        }
    }

    bool MaySayToAll(Player player) =>
        _toAll.Count < MostWaiting && _linesToAll.TrySpend(player.Uid) && (player.Connection is not { } connection || _linesOfAddress.TrySpend($"{connection.Address}"));

    /// <summary>One line after the other, each to a few in a pass.</summary>
    void TellAll()
    {
        for (var count = 0; count < Listeners && _toAll.TryPeek(out var next); count++)
        {
            if (_listeners.Count == 0)
            {
                foreach (var player in _lobby.Players) _listeners.Enqueue(player);
            }
            if (_listeners.TryDequeue(out var listener) && !Ignores(listener.Account, next.From)) listener.Send(next.Line);
            if (_listeners.Count == 0) _toAll.Dequeue();
        }
    }

    static bool Ignores(Account account, string uid) => account.GroupOf(uid) == SocialityGroup.blackList;

    Packet Write(Account from, NetClient.ChatType type, string line, DateTime time) =>
        Messages.Chat(type, line, time, isOffline: false, from.Uid, from.GetText(PlayerAttr.name), from.GetInt(PlayerAttr.iconIndex), from.GetInt(PlayerAttr.level));

    // ---- from one to another

    void Whisper(Player player, string uid, string line)
    {
        // Nobody learns that he is ignored.
        if (uid == player.Uid || _lobby.FindAccount(uid) is not { } other || Ignores(other, player.Uid)) return;
        _lobby.Sociality.Meet(player.Account, uid);
        _lobby.Sociality.Meet(other, player.Uid);
        if (ComputerFriends.Is(uid)) _lobby.ComputerFriends.Later(() => Answer(player, other, line));
        else if (_lobby.FindPlayer(uid) is { Connection: { } connection } present) Deliver(present, connection, player.Account, line);
        else if (_lobby.Accounts.IsFailing) player.Send(Messages.Info(NetClient.InfoType.tips, Lobby.CannotSave));
        else if (!other.KeepLine(player.Account, line, _lobby.LocalTime)) player.Send(Messages.Info(NetClient.InfoType.tips, "ChatBoxFull"));
    }

    void Answer(Player player, Account friend, string line)
    {
        if (!Ignores(player.Account, friend.Uid)) player.Send(Write(friend, NetClient.ChatType.whisper, ComputerTalk.Answer(line), _lobby.LocalTime));
    }

    void Deliver(Player player, Connection connection, Account from, string line)
    {
        var time = _lobby.LocalTime;
        player.Send(Write(from, NetClient.ChatType.whisper, line, time));
        while (player.Whispers.TryPeek(out var former) && former.Sent < connection.LastHeard) player.Whispers.Dequeue();
        player.Whispers.Enqueue((_lobby.Now, from, line, time));
    }

    /// <summary>For whoever leaves: what he was told after his last sign of life waits for him. Clients know lines that come again by their time.</summary>
    public void KeepUnheard(Player player, long lastHeard)
    {
        while (player.Whispers.TryDequeue(out var whisper))
            if (whisper.Sent >= lastHeard) player.Account.KeepLine(whisper.From, whisper.Line, whisper.Time);
    }

    /// <summary>Lines stay here until the client says that they have been looked at.</summary>
    public void BringKeptLines(Player player)
    {
        foreach (var line in player.Account.KeptLines)
        {
            if (Ignores(player.Account, line.Uid)) continue;
            player.Send(Messages.Chat(NetClient.ChatType.whisper, line.Text, line.Time, isOffline: true, line.Uid, line.Name, line.Icon, line.Level));
        }
    }

    // ---- from the server to all

    public void Update()
    {
        TellAll();
        _giftCodes.Update();
        if (_lobby.Now - _lastBroadcast < BroadcastPause) return;
        _lastBroadcast = _lobby.Now;
        if (_lobby.Settings.Broadcasts is { Length: > 0 } texts) Broadcast(texts[_broadcasts++ % texts.Length]);
        _giftCodes.Begin(_lobby.Players);
    }

    /// <summary>Until the player has used them.</summary>
    public void TellGiftCodes(Player player)
    {
        foreach (var gift in Gifts.Codes.Values)
            if (gift.IsAnnounced && !player.Account.HasUsed(gift.Code)) player.Send(Messages.Info(NetClient.InfoType.broadcast, "giftCodeNews", gift.Code));
    }

    public void Broadcast(string text) => _toAll.Enqueue((Messages.Info(NetClient.InfoType.broadcast, text), From: ""));
}
