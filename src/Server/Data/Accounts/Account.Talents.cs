namespace Skarn.Server;

/// <summary>What the player has spent his talent points on.</summary>
public sealed partial class Account
{
    public const string RaisedTalents = "player_talent_rec";

    const int TalentId = 0, TalentLevel = 1;

    static Record[] TalentRecords => [new(RaisedTalents, [Number, Number], Stored: true)];

    public IEnumerable<(int Id, int Level)> Talents =>
        from row in Enumerable.Range(0, GetRecordRows(RaisedTalents))
        select ((int)QueryRecordGridValue(RaisedTalents, row, TalentId), (int)QueryRecordGridValue(RaisedTalents, row, TalentLevel));

    public int GetTalent(int id) => FindRecordRow(RaisedTalents, TalentId, id) is >= 0 and var row ? (int)QueryRecordGridValue(RaisedTalents, row, TalentLevel) : 0;

    /// <summary>For a point. Clients look at the tree again when a talent changes, so the points change before.</summary>
    public void RaiseTalent(int id)
    {
        SetAttr(TalentPoints, GetInt(TalentPoints) - 1);
        var row = FindRecordRow(RaisedTalents, TalentId, id);
        if (row < 0) AddRow(RaisedTalents, id, 1);
        else UpdateRecordGrid(RaisedTalents, row, TalentLevel, GetTalent(id) + 1);
    }

    /// <summary>Gives all points back.</summary>
    public void ClearTalents()
    {
        SetAttr(TalentPoints, GetInt(TalentPoints) + Talents.Sum(static talent => talent.Level));
        ClearRecord(RaisedTalents);
    }
}
