using System.Collections;
using System.Text.Json;

namespace Skarn.Server;

sealed partial class Requests
{
    const int MostPlayers = 100;

    const CapitalType RenameCurrency = CapitalType.gold;
    const int RenamePrice = 200;

    static bool AnswerAccount(Player player, VarList args)
    {
        switch (args.GetString(0))
        {
            case "rename":
                Rename(player.Account, args.GetString(2));
                return true;
            case "signature":
                if (ChatLine.Clean(args.GetString(1)) is var signature && IsSignature(signature)) player.Account.SetAttr(PlayerAttr.signature, signature);
                return true;
            default:
                return false;
        }
    }

    static void Rename(Account account, string name)
    {
        if (!IsName(name) || name == account.GetText(PlayerAttr.name)) return;
        // A card for a new name comes before money.
        if (Ledger.Take(account, CapitalType.rename, 1) || Ledger.Take(account, RenameCurrency, RenamePrice)) account.SetAttr(PlayerAttr.name, name);
    }

    /// <summary>Clients say what is wrong with a name before they send it.</summary>
    public static bool IsName(string name) =>
        name != "" && !PlayerName.HasGaps(name) && !PlayerName.IsTooLong(name) && !IllegalWordDetection.IllegalWordsExistJudgement(name);

    static bool IsSignature(string text) => !PlayerName.IsSignatureTooLong(text) && !IllegalWordDetection.IllegalWordsExistJudgement(text);

    bool DescribeRename(Player player)
    {
        player.Send(lobby.Messages.Custom(ServerCustom.onQueryRenameInfo, VarList.Of((int)RenameCurrency, RenamePrice)));
        return true;
    }

    static bool ChangeIcon(Account account, VarList args)
    {
        if (args.GetString(0) != "setPlayerIcon") return false;
        var icon = args.GetInt32(1);
        if (account.HasFlag(PlayerRec.player_icon_rec, icon)) account.SetAttr(PlayerAttr.iconIndex, icon);
        return true;
    }

    /// <summary>What everybody may know of some players, also of those who are away.</summary>
    void DescribePlayers(Connection asker, VarList args, Action<VarList> answer)
    {
        string[] uids = [.. Enumerable.Range(2, Math.Clamp(args.Count - 2, 0, MostPlayers)).Select(args.GetString)];
        lobby.Turns.Begin(asker.Asker, DescribePlayers(asker, uids, answer), uids.Sum(static uid => uid.Length));
    }

    IEnumerator DescribePlayers(Connection asker, string[] uids, Action<VarList> answer)
    {
        var players = new List<object[]>();
        foreach (var uid in uids)
        {
            var reads = lobby.Accounts.Reads;
            if (lobby.FindAccount(uid) is { } account) players.Add(Describe(account));
            if (lobby.Accounts.Reads == reads) continue;
            // Nobody else waits for more than one that the disk must tell of.
            asker.CountReads(since: reads);
            if (!asker.IsOpen) yield break;
            yield return null;
        }
        answer(VarList.Of(true, JsonSerializer.Serialize(players)));
    }

    object[] Describe(Account account) =>
    [
        account.Uid, account.GetText(PlayerAttr.name), account.GetText(PlayerAttr.signature), account.GetInt(PlayerAttr.iconIndex), account.GetInt(PlayerAttr.level),
        account.GetInt(PlayerAttr.rankLevel), account.GetInt(PlayerAttr.rankScore), account.GetInt(PlayerAttr.displayTitle), (int)lobby.WhereIs(account.Uid),
        (double)account.QueryAttr(Account.LogoutTime),
    ];
}
