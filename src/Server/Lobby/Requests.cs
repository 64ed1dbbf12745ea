using System.Text.Json;

namespace Skarn.Server;

/// <summary>What players ask for outside of battles. Prices, rights and results are the server's: a request only says what is wanted.</summary>
sealed class Requests(Lobby lobby, Queue queue)
{
    const int MostGuides = 200;
    const int LongestGuide = 64;

    public void Custom(Player player, ClientCustom request, VarList args)
    {
        switch (request)
        {
            case ClientCustom.guide:
                if (args.GetInt32(1) == 1) CompleteGuide(player.Account, args.GetString(0));
                break;
            case ClientCustom.hero when args.GetString(0) == "dressSkin":
                DressSkin(player.Account, args.GetInt32(1), args.GetInt32(2));
                break;
            case ClientCustom.queue when args.GetString(0) == "queue":
                queue.Join(player, args.GetString(1));
                break;
            case ClientCustom.queue when args.GetString(0) == "cancel":
                queue.Leave(player);
                break;
            case ClientCustom.GMInput when player.Account.IsGameMaster && args.GetString(0) == "player" && args.GetString(1) == "record":
                ChangeRecord(player.Account, args);
                break;
            default:
                // Without the arguments: they may be a private message or a gift's code.
                Logger.Warning($"{request} of {player.Uid} not answered");
                break;
        }
    }

    static void CompleteGuide(Account account, string guide)
    {
        if (account.FindRecordRow(Account.Guides, 0, guide) >= 0 || guide.Length > LongestGuide || account.GetRecordRows(Account.Guides) >= MostGuides) return;
        account.AddRow(Account.Guides, guide);
    }

    static void DressSkin(Account account, int hero, int skin)
    {
        if (account.HasSkin(hero, skin)) account.UpdateRecordGrid(Account.Heroes, account.FindHero(hero), (int)PlayerHeroRecColumn.skinIndex, skin);
    }

    static void ChangeRecord(Account account, VarList args)
    {
        var record = args.GetString(3);
        if (args.GetString(2) == "clear") account.ClearRecord(record);
        else if (args.GetString(2) == "remove") account.RemoveRecordRow(record, args.GetInt32(4));
    }

    /// <summary>The answer; none for what nobody knows.</summary>
    public VarList? Rpc(Player player, ClientRpc request, VarList args)
    {
        if (request == ClientRpc.queue && args.GetString(0) == "query") return Answer(DescribeBattles());
        Logger.Warning($"{request} of {player.Uid} not answered");
        return null;
    }

    static VarList Answer(params ReadOnlySpan<VarData> values)
    {
        var list = new VarList();
        foreach (var value in values) list.Add(value);
        return list;
    }

    string DescribeBattles() => JsonSerializer.Serialize(lobby.Settings.Battles.Select(kind => new
    {
        battleType = kind.Name,
        needLevel = kind.NeedLevel,
        groups = kind.Groups,
        groupPlayers = kind.GroupPlayers,
        extraItemId = "",
    }));
}
