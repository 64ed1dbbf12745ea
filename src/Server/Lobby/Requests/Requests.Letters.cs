/*
 * Passes letter requests on to lobby.Letters, picked by the first argument; only the wish to get
 * no gift requests is set on the account here. True means that the operation was known, not that
 * it had an effect.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    const int MostLetters = 100;

    bool AnswerLetters(Player player, VarList args)
    {
        switch (args.GetString(0))
        {
            case "unread":
                lobby.Letters.Count(player);
                return true;
            case "list":
                lobby.Letters.List(player, (LetterType)args.GetInt8(1), args.GetInt64(2), args.GetInt32(3));
                return true;
            case "readed":
                lobby.Letters.Read(player, Serials());
                return true;
            case "delete":
                lobby.Letters.Delete(player, Serials());
                return true;
            case "getAppendix":
                lobby.Letters.Take(player, Serials());
                return true;
            case "dontBeRequest":
                player.Account.SetAttr(PlayerAttr.dontBeRequestGift, args.GetBoolean(1));
                return true;
            default:
                return false;
        }

        // Everything after the operation's name is a serial. Of 150 sent, the first 100 count;
        // repeated ones fall together in the set, and a request without serials gives an empty
        // set.
        HashSet<long> Serials() => [.. Enumerable.Range(1, Math.Clamp(args.Count - 1, 0, MostLetters)).Select(args.GetInt64)];
    }
}
