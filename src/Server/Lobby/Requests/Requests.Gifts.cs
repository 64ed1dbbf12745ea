/*
 * Hands out the gifts that players claim: by day, by weekday, for time spent online, by code, for
 * being invited. A handler first has the account mark the gift as taken, and only a gift that was
 * still open goes on to Ledger and to a message about what was obtained. Refusals return true, so
 * that Custom logs no warning; only an index outside the table of times gives false.
 */
namespace Skarn.Server;

// All gifts come once: whoever asks again gets nothing, and no fault is made of it, as the answer to the first time may have been lost.
sealed partial class Requests
{
    const int MostInvited = 10;
    const string InviteGift = "JewelBox", FeedbackGift = "JewelBox";

    bool SignDay(Player player)
    {
        if (player.Account.Sign(lobby.Day) is { } day) Give(player, Gifts.Days[day].Id, Gifts.Days[day].Amount);
        return true;
    }

    bool GiveSurprise(Player player)
    {
        if (!player.Account.TakeSurprise(lobby.Day)) return true;
        var surprise = Gifts.Draw(Random.Shared);
        Give(player, surprise.ItemId, surprise.Amount);
        return true;
    }

    /// <summary>The client shows this one by itself.</summary>
    bool GiveWeekdayGift(Player player)
    {
        if (!player.Account.TakeWeekdayGift(lobby.Day)) return true;
        var gift = Gifts.OfWeekday(lobby.Day);
        // The list that Ledger fills is dropped here, since the message below carries item and
        // amount itself.
        Ledger.Give(player.Account, gift.ItemId, gift.Amount, new());
        player.SendWhenStored(lobby.Messages.Custom(ServerCustom.GetDayBigAward, VarList.Of(gift.ItemId, gift.Amount)));
        return true;
    }

    bool GiveForTime(Player player, int index)
    {
        if (index < 0 || index >= Gifts.Times.Length) return false;
        var gift = Gifts.Times[index];
        // The row is the mark that this gift was taken. The time must exceed the minutes: for a
        // gift at minute 10, 600 seconds bring nothing and 601 do.
        if (player.Account.FindRecordRow(PlayerRec.totalonline_reward_rec, 0, index) >= 0 || player.Account.SecondsHere(lobby.Now) <= gift.Minute * 60) return true;
        player.Account.AddRow(PlayerRec.totalonline_reward_rec, index);
        Give(player, gift.Id, gift.Amount);
        return true;
    }

    bool RedeemCode(Player player, string code)
    {
        // " abc1 " is looked up as "ABC1".
        code = code.Trim().ToUpperInvariant();
        if (!Gifts.Codes.TryGetValue(code, out var gift))
        {
            Tell(player, "giftCodeUnknown");
        }
        else if (player.Account.HasUsed(code))
        {
            Tell(player, "giftCodeUsed");
        }
        else
        {
            // Stored in the same form that HasUsed asks for, so another spelling of a used code
            // brings nothing. One notice collects all items, which makes it one message.
            player.Account.AddRow(Account.UsedCodes, code);
            var notice = new VarList();
            foreach (var item in gift.Items) Ledger.Give(player.Account, item.Data, item.Amount, notice);
            TellObtained(player, notice);
        }
        return true;
    }

    bool ThankInviter(Player player, string uid)
    {
        // An unknown uid, or a refusal by the account, leaves both sides without a gift.
        if (lobby.FindAccount(uid) is not { } inviter || !player.Account.ThankInviter(inviter, MostInvited)) return true;
        Give(player, InviteGift, 1);
        var notice = new VarList();
        Ledger.Give(inviter, InviteGift, 1, notice);
        // The inviter's gift is already on the account; without a connected player only the
        // message is left out.
        if (lobby.FindPlayer(uid) is { } friend) TellObtained(friend, notice);
        return true;
    }

    void Give(Player player, string item, int amount)
    {
        var notice = new VarList();
        Ledger.Give(player.Account, item, amount, notice);
        TellObtained(player, notice);
    }

    void Tell(Player player, string text) => player.Send(lobby.Messages.Info(NetClient.InfoType.tips, text));
}
