namespace Skarn.Server;

/// <summary>What only game masters may do: to players, and in the battle that they fight. `content/tools/GMClient.xml` offers all of it.</summary>
sealed partial class Requests
{
    bool AnswerGameMaster(Player player, VarList args)
    {
        switch (args.GetString(0), args.GetString(1))
        {
            case ("player", "record") when args.GetString(2) == "clear":
                player.Account.ClearRecord(args.GetString(3));
                return true;
            case ("player", "record") when args.GetString(2) == "remove":
                player.Account.RemoveRecordRow(args.GetString(3), args.GetInt32(4));
                return true;
            case ("player", "give"):
                return Give(player, args);
            case ("player", "send"):
                return SendGold(player, args.GetString(2), args.GetInt32(3));
            case ("player", "broadcast") when args.GetString(2) is not "" and var text:
                lobby.Chat.Broadcast(text);
                return true;
            case ("player", "letter"):
                return WriteToAll(args);
            case ("player", "wish") when lobby.FindAccount(args.GetString(2)) is { } other:
                lobby.Letters.Wish(player.Account, other, args.GetString(3), args.GetInt32(4), args.GetString(5));
                return true;
            case ("player", "ask"):
                return Ask(player, args);
            case ("player", "record") when args.GetString(2) == "show":
                return ShowRecord(player, args.GetString(3), args.Count > 4 ? args.GetString(4) : "", args.Count > 5 ? args.GetInt32(5) : int.MaxValue);
            case ("room", "players"):
                return ShowRoom(player, args.GetString(2));
            case ("battle", var command):
                return ChangeBattle(player, command, args);
            default:
                return false;
        }
    }

    /// <summary>Game masters may also write the player's name, which is all that windows tell them.</summary>
    string UidOf(string player) => lobby.Accounts.Load(player, out _) == null && lobby.Accounts.FindByName(player, isBeginning: false, 0, 1) is [var uid] ? uid : player;

    /// <summary>A line that the game master reads.</summary>
    void Tell(Player player, params ReadOnlySpan<VarData> words) => player.Send(lobby.Messages.Custom(ServerCustom.GM_helpInfos, VarList.Of(words)));

    /// <summary>
    /// ["player", "record", "show", record, uid, row] brings a table of a player, without a uid one's own: its title, how many cells a row has,
    /// then the cells. Of a long table come as many rows as clients can read, from the given one on, else the last.
    /// </summary>
    bool ShowRecord(Player player, string name, string uid, int first)
    {
        if ((uid == "" ? player.Account : lobby.FindAccount(UidOf(uid))) is not { } account) return false;
        if (Array.Find(account.Type.ShownRecords, record => record.Name == name) is not { } record) return false;
        var width = record.Columns.Length;
        var (rows, most) = (account.GetRecordRows(name), (MessageWriter.MostValues - 2) / width);
        first = Math.Clamp(first, 0, Math.Max(0, rows - most));
        var end = Math.Min(first + most, rows);
        var table = VarList.Of(rows > most ? $"{name} {first}-{end - 1}" : name, width);
        for (var cell = first * width; cell < end * width; cell++) table.Add($"{account.QueryRecordGridValue(name, cell / width, cell % width)}");
        player.Send(lobby.Messages.Custom(ServerCustom.GM_Record, table));
        return true;
    }

    /// <summary>["room", "players", uid] tells who is in the player's room; without a player, in the own one. After the title come pairs of name and state.</summary>
    bool ShowRoom(Player player, string uid)
    {
        if ((uid == "" ? player : lobby.FindPlayer(UidOf(uid)))?.Room is not { } room) return false;
        var list = VarList.Of("room");
        foreach (var (name, state) in room.Describe())
        {
            list.Add(name);
            list.Add(state);
        }
        player.Send(lobby.Messages.Custom(ServerCustom.GM_Record, list));
        return true;
    }

    /// <summary>What the values of each command are called in the battle, in the order in which they are sent. Who sends fewer leaves the last ones out.</summary>
    static readonly Dictionary<string, (GMCommandType Command, string[] Values)> BattleCommands = new()
    {
        ["createPlayer"] = (GMCommandType.createPlayer, ["name", "hero", "skin", "level", "x", "z", "y", "angle", "aiConfig", "propItem"]),
        ["destroyPlayer"] = (GMCommandType.destroyPlayer, ["name"]),
        ["useSkill"] = (GMCommandType.useSkill, ["skillID"]),
        ["setPlayerProperty"] = (GMCommandType.setPlayerProperty, ["propertyName", "intValue"]),
        ["setCanMove"] = (GMCommandType.setCanMove, ["propertyName", "canMove"]),
        ["createCandyItem"] = (GMCommandType.createCandyItem, ["name", "x", "z", "y", "angle", "candyPropIndex"]),
        ["finishBattle"] = (GMCommandType.finishBattle, []),
    };

    /// <summary>["battle", command, value …] goes to all players of the battle as something that the game master has done in it.</summary>
    static bool ChangeBattle(Player player, string name, VarList args)
    {
        if (player.Room == null || !BattleCommands.TryGetValue(name, out var known) || args.Count - 2 > known.Values.Length) return false;
        var values = new OrderedDictionary<string, VarData>();
        for (var value = 2; value < args.Count; value++) values[known.Values[value - 2]] = args.GetVarData(value);
        var operation = new SimOperationGMCommand { commands = { new(known.Command, values) } };
        var message = new StoreArchive(256);
        message.WriteInt8((byte)operation.opType);
        return operation.Serialize(message) && player.Room.Operate(player, message.GetData()[..message.GetLength()]);
    }

    /// <summary>["player", "give", item, amount, item, amount …], all in one notice.</summary>
    bool Give(Player player, VarList args)
    {
        if (args.Count < 4 || !Enumerable.Range(0, (args.Count - 2) / 2).All(gift => Item.All.ContainsKey(args.GetString(2 + 2 * gift)))) return false;
        var notice = new VarList();
        for (var value = 2; value + 1 < args.Count; value += 2) Ledger.Give(player.Account, args.GetString(value), args.GetInt32(value + 1), notice);
        TellObtained(player, notice);
        return true;
    }

    /// <summary>["player", "send", uid, amount] hands over gold.</summary>
    bool SendGold(Player player, string uid, int amount)
    {
        if (lobby.FindAccount(uid) is not { } other || !Ledger.Take(player.Account, CapitalType.gold, amount)) return false;
        var notice = new VarList();
        Ledger.Give(other, "Gold", amount, notice);
        if (lobby.FindPlayer(uid) is { } friend) TellObtained(friend, notice);
        return true;
    }

    /// <summary>["player", "letter", title, text, item, amount, item, amount …] writes to everybody, also to who is away. Without items it is news.</summary>
    bool WriteToAll(VarList args)
    {
        var gifts = Enumerable.Range(0, Math.Max(args.Count - 4, 0) / 2).Select(gift => (Item: args.GetString(4 + 2 * gift), Amount: args.GetInt32(5 + 2 * gift))).ToList();
        if (!gifts.All(static gift => gift.Amount > 0 && Item.All.ContainsKey(gift.Item))) return false;
        lobby.Letters.WriteToAll(args.GetString(2), args.GetString(3), gifts);
        return true;
    }

    /// <summary>["player", "ask", uid, command …] asks somebody's client for something. The answer stands in the log, and the game master reads it.</summary>
    bool Ask(Player player, VarList args)
    {
        if (lobby.FindPlayer(UidOf(args.GetString(2))) is not { } other) return false;
        other.Question = Random.Shared.NextInt64();
        other.Asker = player.Uid;
        var question = VarList.Of(other.Question);
        for (var value = 3; value < args.Count; value++) question.Add(args.GetVarData(value));
        other.Send(lobby.Messages.Custom(ServerCustom.rpc, question));
        return true;
    }

    /// <summary>Only one answer to each question, or players could fill the log.</summary>
    bool NoteClientAnswer(Player player, VarList args)
    {
        const int Longest = 10_000;
        if (player.Question == 0 || args.GetInt64(0) != player.Question) return false;
        player.Question = 0;
        var text = args.GetString(2);
        text = text[..Math.Min(text.Length, Longest)];
        // Moved in, as lines of a player's own could pass for the server's.
        Logger.Warning($"{player.Uid} answers {args.GetBoolean(1)}, {text.ReplaceLineEndings("\n    ")}");
        if (lobby.FindPlayer(player.Asker) is { } asker) Tell(asker, player.Uid, args.GetBoolean(1), text);
        return true;
    }
}
