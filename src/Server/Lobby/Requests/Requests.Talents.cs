/*
 * Raises one talent or clears them; an unknown id, or a talent that CanRaise refuses, changes
 * nothing and still counts as answered.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    static bool RaiseTalent(Account account, int id)
    {
        if (Array.Find(Talents.All, talent => talent.Id == id) is { } talent && Talents.CanRaise(account, talent)) account.RaiseTalent(id);
        return true;
    }

    static bool ClearTalents(Account account)
    {
        account.ClearTalents();
        return true;
    }
}
