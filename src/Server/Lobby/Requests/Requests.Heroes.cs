namespace Skarn.Server;

sealed partial class Requests
{
    static bool AnswerHero(Account account, VarList args)
    {
        if (args.GetString(0) != "dressSkin") return false;
        var (hero, skin) = (args.GetInt32(1), args.GetInt32(2));
        if (account.HasSkin(hero, skin)) account.UpdateRecordGrid(Account.Heroes, account.FindHero(hero), (int)PlayerHeroRecColumn.skinIndex, skin);
        return true;
    }
}
