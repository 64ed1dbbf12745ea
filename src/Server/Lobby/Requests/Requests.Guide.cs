/*
 * Records the guides that a player has completed, one row for each name; a flag other than 1, a
 * known name, one longer than 64 characters or a list of 200 rows changes nothing, yet counts as
 * answered.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    const int MostGuides = 200;
    const int LongestGuide = 64;

    static bool CompleteGuide(Account account, VarList args)
    {
        var guide = args.GetString(0);
        var isNew = args.GetInt32(1) == 1 && account.FindRecordRow(PlayerRec.player_guide_rec, 0, guide) < 0;
        if (isNew && guide.Length <= LongestGuide && account.GetRecordRows(PlayerRec.player_guide_rec) < MostGuides) account.AddRow(PlayerRec.player_guide_rec, guide);
        return true;
    }
}
