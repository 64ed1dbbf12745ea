namespace Skarn.Server;

/// <summary>What the player has spent his talent points on.</summary>
public sealed partial class Account
{
    static Record[] TalentRecords => [new(PlayerRec.player_talent_rec, [Number, Number], Stored: true)];

    public IEnumerable<(int Id, int Level)> Talents =>
        from row in Enumerable.Range(0, GetRecordRows(PlayerRec.player_talent_rec))
        select (GetInt(PlayerRec.player_talent_rec, row, TalentRecColumn.id), GetInt(PlayerRec.player_talent_rec, row, TalentRecColumn.level));

    int SpentTalentPoints => Talents.Sum(static talent => talent.Level);

    public int GetTalent(int id) => FindRecordRow(PlayerRec.player_talent_rec, (int)TalentRecColumn.id, id) is >= 0 and var row ? GetInt(PlayerRec.player_talent_rec, row, TalentRecColumn.level) : 0;

    /// <summary>For a point. Clients look at the tree again when a talent changes, so the points change before.</summary>
    public void RaiseTalent(int id)
    {
        SetAttr(PlayerAttr.remainTalentPoint, GetInt(PlayerAttr.remainTalentPoint) - 1);
        var row = FindRecordRow(PlayerRec.player_talent_rec, (int)TalentRecColumn.id, id);
        if (row < 0) AddRow(PlayerRec.player_talent_rec, id, 1);
        else UpdateRecordGrid(PlayerRec.player_talent_rec, row, (int)TalentRecColumn.level, GetTalent(id) + 1);
    }

    /// <summary>Gives all points back.</summary>
    public void ClearTalents()
    {
        SetAttr(PlayerAttr.remainTalentPoint, GetInt(PlayerAttr.remainTalentPoint) + SpentTalentPoints);
        ClearRecord(PlayerRec.player_talent_rec);
    }
}
