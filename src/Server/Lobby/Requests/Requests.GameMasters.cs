namespace Skarn.Server;

/// <summary>What only game masters may do. All of it begins with "player".</summary>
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
                Give(player, args);
                return true;
            case ("player", "send"):
                SendGold(player, args.GetString(2), args.GetInt32(3));
                return true;
            case ("player", "broadcast") when args.GetString(2) is not "" and var text:
                lobby.Chat.Broadcast(text);
                return true;
            case ("player", "letter"):
                WriteToAll(args);
                return true;
            case ("player", "wish") when lobby.FindAccount(args.GetString(2)) is { } other:
                lobby.Letters.Wish(player.Account, other, args.GetString(3), args.GetInt32(4), args.GetString(5));
                return true;
            case ("player", "ask"):
                Ask(player, args);
                return true;
            default:
                return false;
        }
    }

    /// <summary>["player", "give", item, amount, item, amount …], all in one notice.</summary>
    void Give(Player player, VarList args)
    {
        if (!Enumerable.Range(0, (args.Count - 2) / 2).All(gift => Item.All.ContainsKey(args.GetString(2 + 2 * gift)))) return;
        var notice = new VarList();
        for (var value = 2; value + 1 < args.Count; value += 2) Ledger.Give(player.Account, args.GetString(value), args.GetInt32(value + 1), notice);
        player.SendWhenStored(lobby.Messages.Custom(ServerCustom.ObtainItemNoyice, notice));
    }

    /// <summary>["player", "send", uid, amount] hands over gold.</summary>
    void SendGold(Player player, string uid, int amount)
    {
        if (lobby.FindAccount(uid) is not { } other || !Ledger.Take(player.Account, CapitalType.gold, amount)) return;
        var notice = new VarList();
        Ledger.Give(other, "Gold", amount, notice);
        lobby.FindPlayer(uid)?.SendWhenStored(lobby.Messages.Custom(ServerCustom.ObtainItemNoyice, notice));
    }

    /// <summary>["player", "letter", title, text, item, amount, item, amount …] writes to everybody, also to who is away. Without items it is news.</summary>
    void WriteToAll(VarList args)
    {
        var gifts = Enumerable.Range(0, Math.Max(args.Count - 4, 0) / 2).Select(gift => (Item: args.GetString(4 + 2 * gift), Amount: args.GetInt32(5 + 2 * gift))).ToList();
        if (gifts.All(static gift => gift.Amount > 0 && Item.All.ContainsKey(gift.Item))) lobby.Letters.WriteToAll(args.GetString(2), args.GetString(3), gifts);
    }

    /// <summary>["player", "ask", uid, command …] asks somebody's client for something. The answer stands in the log.</summary>
    void Ask(Player player, VarList args)
    {
        if (lobby.FindPlayer(args.GetString(2)) is not { } other) return;
        other.Question = Random.Shared.NextInt64();
        var question = VarList.Of(other.Question);
        for (var value = 3; value < args.Count; value++) question.Add(args.GetVarData(value));
        other.Send(lobby.Messages.Custom(ServerCustom.rpc, question));
    }

    /// <summary>Only one answer to each question, or players could fill the log.</summary>
    static bool NoteClientAnswer(Player player, VarList args)
    {
        const int Longest = 10_000;
        if (player.Question == 0 || args.GetInt64(0) != player.Question) return false;
        player.Question = 0;
        var text = args.GetString(2);
        // Moved in, as lines of a player's own could pass for the server's.
        Logger.Warning($"{player.Uid} answers {args.GetBoolean(1)}, {text[..Math.Min(text.Length, Longest)].ReplaceLineEndings("\n    ")}");
        return true;
    }
}
