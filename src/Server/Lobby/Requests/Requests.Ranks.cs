namespace Skarn.Server;

sealed partial class Requests
{
    /// <summary>Whether the player has the season's prize, or why not. Who asks again because the answer got lost has it, too.</summary>
    VarList? AnswerRanking(Player player, VarList args)
    {
        if (args.GetString(0) != "getScoreReward") return null;
        if (lobby.Accounts.IsFailing) return VarList.Of(false, Lobby.CannotSave);
        var (account, prize) = (player.Account, args.GetInt32(1));
        if (account.CanTakePrize(prize))
        {
            var notice = new VarList();
            account.TakePrize(prize, notice);
            TellObtained(player, notice);
        }
        return account.HasFlag(PlayerRec.rank_score_reward_rec, prize) ? VarList.Of(true, "") : VarList.Of(false, "rankseason_lockreward_tip");
    }
}
