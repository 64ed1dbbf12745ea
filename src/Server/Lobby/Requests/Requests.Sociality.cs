/*
 * Handles what players do with each other: friends, whose public data they watch, and also their
 * feedback. AnswerSociality and AnswerAttention choose by the first argument and hand the work to
 * the lobby, returning false only for an operation they do not know. TakeFeedback keeps the text
 * first and then rewards it once for each account.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    const int LongestFeedback = 2000;

    bool AnswerSociality(Player player, VarList args)
    {
        var uid = args.GetString(1);
        switch (args.GetString(0))
        {
            case "invite":
                lobby.Sociality.Invite(player, uid);
                return true;
            case "response":
                lobby.Sociality.Answer(player, uid, args.GetString(2) == "yes");
                return true;
            case "blackList":
                lobby.Sociality.Block(player, uid);
                return true;
            case "remove":
                lobby.Sociality.Remove(player, uid);
                return true;
            case "changeComment":
                Sociality.Comment(player, uid, args.GetString(2));
                return true;
            case "getFriendPoint":
                lobby.Sociality.TakePoints(player, uid);
                return true;
            case "sendFriendPoint":
                lobby.Sociality.SendPoints(player, uid);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Whose public data the client wants to see, besides those whom the player knows.</summary>
    bool AnswerAttention(Player player, VarList args)
    {
        // The uids follow the operation's name, and those beyond MostPlayers are ignored. They are
        // read only when enumerated, so an unknown operation reads none.
        var uids = Enumerable.Range(1, Math.Clamp(args.Count - 1, 0, MostPlayers)).Select(args.GetString);
        switch (args.GetString(0))
        {
            case "addAttention":
                lobby.Watching.Add(player, uids);
                return true;
            case "removeAttention":
                foreach (var uid in uids) lobby.Watching.Remove(player, uid);
                return true;
            default:
                return false;
        }
    }

    bool TakeFeedback(Player player, VarList args)
    {
        var text = args.GetString(0);
        // An empty or overlong text, or one that Keep does not accept, ends here without setting
        // the flag; a later text can still earn the gift.
        if (text is not { Length: > 0 and <= LongestFeedback } || !lobby.Papers.Keep("feedback", player.Uid, new { from = player.Uid, text })) return true;
        // Must be read before the flag is set below. Further feedback is kept as well, but brings
        // no gift.
        if (!(bool)player.Account.QueryAttr(PlayerAttr.isFeedBack)) Give(player, FeedbackGift, 1);
        player.Account.SetAttr(PlayerAttr.isFeedBack, true);
        return true;
    }
}
