/*
 * Puts jewels into plans, and buys, sells and draws them. AnswerJewel runs one operation, named by
 * the first argument, and the helpers return null for success or the client's text for what went
 * wrong. That text turns into an answer of false with the reason, while success returns the
 * prepared list that starts with true, to which only a draw adds anything.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    // Texts of the client's.
    const string DoesNotFit = "JewelDoesNotFit", NothingToSell = "HaveNoJewelSell";

    /// <summary>True, and for a draw what it has brought; or false and why.</summary>
    VarList? AnswerJewel(Account account, VarList args)
    {
        // Checked before the switch, so no operation touches the account while it cannot be saved.
        if (lobby.Accounts.IsFailing) return VarList.Of(false, Lobby.CannotSave);
        var answer = new VarList();
        answer.Add(true);
        string? problem = null;
        switch (args.GetString(0))
        {
            case "enchaseJewel":
                problem = PutIn(account, args.GetString(1), args.GetInt32(2), args.GetInt32(3));
                break;
            case "unenchaseJewel":
                account.TakeOut(args.GetInt32(1), args.GetInt32(2));
                break;
            case "unenchaseJewelAll":
                account.TakeAllOut(args.GetInt32(1));
                break;
            case "buyJewel":
                problem = BuyJewels(account, args.GetString(1), args.GetInt32(2));
                break;
            case "sellJewel":
                // Also out of a plan: clients ask before.
                if (!Ledger.SellJewels(account, args.GetString(1), 1)) problem = NothingToSell;
                break;
            case "sellJewelAll":
                // The levels follow the operation's name, so the count is one less than that of
                // the arguments. With no levels given, nothing matches and the answer is that
                // there is nothing to sell.
                problem = SellJewels(account, [.. Enumerable.Range(1, args.Count - 1).Select(args.GetInt32)]);
                break;
            case "selectJewelPlanIndex":
                if (IsPlan(args.GetInt32(1))) account.SetAttr(PlayerAttr.jewelPlanNo, args.GetInt32(1));
                else problem = DoesNotFit;
                break;
            case "drawJewel":
                problem = DrawJewels(account, (JewelDrawType)args.GetInt32(1), answer);
                break;
            case "changeJewelPlanName":
                if (IsPlan(args.GetInt32(1)) && IsName(args.GetString(2))) account.NamePlan(args.GetInt32(1), args.GetString(2));
                else problem = "JewelName";
                break;
            default:
                // Null rather than false with a reason: Rpc then logs a warning and sends no
                // answer.
                return null;
        }
        // On a problem the prepared list is dropped, with its leading true.
        return problem == null ? answer : VarList.Of(false, problem);
    }

    /// <summary>
    /// Plans count from 0, so the number of plans itself is already out of range.
    /// </summary>
    static bool IsPlan(int plan) => plan is >= 0 and < Jewels.Plans;

    static string? PutIn(Account account, string jewel, int plan, int position)
    {
        if (!IsPlan(plan) || !Jewels.All.TryGetValue(jewel, out var kind) || !Jewels.Slots.TryGetValue(position, out var slot)) return DoesNotFit;
        // Only this plan's use of the jewel is compared with what the bag holds: with 2 owned and
        // 2 in this plan a third is refused, while another plan may still take the same 2.
        if (kind.Type != slot.Type || account.GetInt(PlayerAttr.level) < slot.NeedLevel || account.CountIn(plan, jewel) >= account.Count(PlayerRec.player_jewel_bag_rec, jewel)) return DoesNotFit;
        account.PutIn(jewel, plan, position);
        return null;
    }

    static string? BuyJewels(Account account, string jewel, int amount)
    {
        if (!Jewels.All.TryGetValue(jewel, out var kind)) return DoesNotFit;
        // The limit holds for the purchase and for what is owned afterwards. The sum is made in
        // long so that it cannot wrap around and slip below the limit.
        if (amount is < 1 or > Jewels.MostBought || account.Count(PlayerRec.player_jewel_bag_rec, jewel) + (long)amount > Jewels.MostBought) return "HadMaxCantBuy";
        // Payment is the last condition, so a refused purchase costs nothing.
        if (!Ledger.Take(account, CapitalType.jewelPiece, kind.BuyPrice * amount)) return "LackJewel";
        Ledger.GiveJewels(account, jewel, amount, new());
        return null;
    }

    /// <summary>All of some levels, but for the kinds that lie in a plan.</summary>
    static string? SellJewels(Account account, int[] levels)
    {
        var isSold = false;
        foreach (var (jewel, kind) in Jewels.All)
        {
            // The sale stands on the right of |=, which evaluates it even when isSold is already
            // true; with || the selling would stop after the first kind. A kind in a plan is
            // skipped whole, with its spare pieces.
            if (levels.Contains(kind.Level) && !account.IsInPlan(jewel)) isSold |= Ledger.SellJewels(account, jewel, account.Count(PlayerRec.player_jewel_bag_rec, jewel));
        }
        return isSold ? null : NothingToSell;
    }

    string? DrawJewels(Account account, JewelDrawType type, VarList answer)
    {
        if (!Jewels.Draws.TryGetValue(type, out var draw)) return DoesNotFit;
        // The free draw is tried first and only for its own type. If it is granted, Ledger.Take is
        // not reached and nothing is paid; otherwise the price decides.
        if (!(type == Jewels.FreeDraw && account.TakeFreeDraw(lobby.Day)) && !Ledger.Take(account, draw.CapitalType, draw.Capital)) return $"Lack_capital{(int)draw.CapitalType}";
        // Equal jewels are given together: a draw of A, B, A makes one call for 2 of A and one for
        // 1 of B.
        foreach (var jewels in Jewels.Draw(draw).GroupBy(static jewel => jewel)) Ledger.GiveJewels(account, jewels.Key, jewels.Count(), answer);
        return null;
    }
}
