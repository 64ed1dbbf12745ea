namespace Skarn.Server;

sealed partial class Requests
{
    /// <summary>True, or false and why. Who asks again for a prize or the golden row because the answer got lost has it, too.</summary>
    VarList? AnswerAdventure(Player player, VarList args)
    {
        if (lobby.Accounts.IsFailing) return VarList.Of(false, Lobby.CannotSave);
        var problem = args.GetString(0) switch
        {
            "getFreeReward" => TakeLevelPrize(player, args.GetInt32(1), isGolden: false),
            "getVipReward" => TakeLevelPrize(player, args.GetInt32(1), isGolden: true),
            "buyVip" => BuyGoldenRow(player.Account),
            "buyNextLevelValue" => BuyNextLevel(player.Account),
            _ => null,
        };
        return problem == null ? null : VarList.Of(problem == "", problem);
    }

    string TakeLevelPrize(Player player, int level, bool isGolden)
    {
        var notice = new VarList();
        player.Account.TakeLevelPrize(level, isGolden, notice);
        TellObtained(player, notice);
        return player.Account.HasFlag(isGolden ? PlayerRec.adventure_vip_reward_rec : PlayerRec.adventure_free_reward_rec, level) ? "" : "AdventureLockRewardTip";
    }

    static string BuyGoldenRow(Account account)
    {
        if ((bool)account.QueryAttr(PlayerAttr.adventureVip)) return "";
        if (!Ledger.Take(account, Adventure.GoldenRowPrice.Currency, Adventure.GoldenRowPrice.Amount)) return "StoreTooExpensive";
        account.SetAttr(PlayerAttr.adventureVip, true);
        return "";
    }

    static string BuyNextLevel(Account account)
    {
        var value = account.GetInt(PlayerAttr.adventureValue);
        if (Adventure.NextLevelAt(value) is not { } next) return "AdventureIsComplete";
        if (!Ledger.Take(account, Adventure.NextLevelPrice.Currency, Adventure.NextLevelPrice.Amount)) return "StoreTooExpensive";
        account.AddAdventureValue(next - value);
        return "";
    }

    bool AnswerTask(Player player, VarList args)
    {
        switch (args.GetString(0))
        {
            case "submit":
                player.Account.SubmitTask(args.GetInt32(1));
                return true;
            case "payFinish":
                var notice = new VarList();
                if (player.Account.PayForTask(args.GetInt32(1), notice)) TellObtained(player, notice);
                return true;
            default:
                return false;
        }
    }
}
