namespace Skarn.Server;

sealed partial class Requests
{
    const int MostGuides = 200;
    const int LongestGuide = 64;

    static bool CompleteGuide(Account account, VarList args)
    {
        var guide = args.GetString(0);
        var isNew = args.GetInt32(1) == 1 && account.FindRecordRow(Account.Guides, 0, guide) < 0;
        if (isNew && guide.Length <= LongestGuide && account.GetRecordRows(Account.Guides) < MostGuides) account.AddRow(Account.Guides, guide);
        return true;
    }
}
