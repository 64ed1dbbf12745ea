namespace Skarn.Server;

sealed partial class Requests
{
    static bool AnswerHero(Account account, VarList args)
    {
        var hero = args.GetInt32(1);
        switch (args.GetString(0))
        {
            case "dressSkin":
                if (account.HasSkin(hero, args.GetInt32(2))) account.SetHero(hero, PlayerHeroRecColumn.skinIndex, args.GetInt32(2));
                return true;
            case "upgrade":
                if (account.HasHero(hero)) Upgrade(account, hero);
                return true;
            default:
                return false;
        }
    }

    static void Upgrade(Account account, int hero)
    {
        var (level, experience) = (account.GetHero(hero, PlayerHeroRecColumn.level), account.GetHero(hero, PlayerHeroRecColumn.exp));
        if (level >= Growth.Highest || experience < Growth.Experience(level) || !Ledger.Take(account, Growth.Currency, Growth.Price(level))) return;
        account.SetHero(hero, PlayerHeroRecColumn.exp, experience - Growth.Experience(level));
        account.SetHero(hero, PlayerHeroRecColumn.level, level + 1);
    }
}
