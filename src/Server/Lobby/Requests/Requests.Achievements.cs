namespace Skarn.Server;

sealed partial class Requests
{
    /// <summary>
    /// Gives the reward of an achievement, once. The answer says whether the player has it: also to who asks again because an answer got lost.
    /// </summary>
    bool ClaimAchievement(Player player, VarList args)
    {
        var account = player.Account;
        if (!Achievement.All.TryGetValue(args.GetInt32(0), out var achievement)) return false;
        if (!account.HasFlag(PlayerRec.player_achievement_rec, achievement.Id) && achievement.IsReached(account))
        {
            account.AddFlag(PlayerRec.player_achievement_rec, achievement.Id);
            var notice = new VarList();
            foreach (var reward in achievement.Rewards) Ledger.Give(account, reward.Id, reward.Amount, notice);
            TellObtained(player, notice);
        }
        player.SendWhenStored(lobby.Messages.Custom(ServerCustom.achievement, VarList.Of(achievement.Id, account.HasFlag(PlayerRec.player_achievement_rec, achievement.Id))));
        return true;
    }

    /// <summary>0 takes the title off.</summary>
    static bool ChangeTitle(Account account, VarList args)
    {
        if (args.GetString(0) != "setPlayerTitle") return false;
        var title = args.GetInt32(1);
        if (title == 0 || account.HasFlag(PlayerRec.player_title_rec, title)) account.SetAttr(PlayerAttr.displayTitle, title);
        return true;
    }
}
