namespace Skarn.Sim;

/// <summary>Records: a change goes into the object, to the mirror and to the record's handlers, in this order.</summary>
sealed partial class SimEngine
{
    static readonly VarList NoFlags = MakeNoFlags();

    static VarList MakeNoFlags()
    {
        var row = new VarList();
        row.AddInt64(0);
        return row;
    }

    public override ObjectRecordReader GetRecord(ObjectID objId, string recName) =>
        new(mSimObjectFactory.GetSimObject(objId)?.records.TryGetValue(recName, out var rec) == true ? rec : null);

    public override bool ExistsRecord(ObjectID objId, string recName) => !GetRecord(objId, recName).isNull;

    public override int AddRecordRowValues(ObjectID objId, string recName, int row, VarList rowValues)
    {
        if (FindRecord(objId, recName, "add record row values failed", out var simObj) is not { } rec) return -1;
        row = rec.AddRowValues(row, rowValues);
        if (row < 0)
        {
            mLogger.Error("add record row values failed, " + recName);
            return -1;
        }
        simObj.ContentChanged();
        if (simObj is ISimVisible visObj) ClientSyncRecordAddRow(visObj, rec, row);
        rec.Invoke(RecordAddRowCallbackPara.Create(objId, recName, row, rowValues));
        return row;
    }

    public override bool SetRecordRowValues(ObjectID objId, string recName, int row, VarList rowValues)
    {
        if (FindRecord(objId, recName, "set record row values failed", out var simObj) is not { } rec) return false;
        var oldValue = rec.GetRowValues(row)?.Clone();
        if (oldValue == null || !rec.SetRowValues(row, rowValues))
        {
            mLogger.Error("set record row values faield, " + recName);
            oldValue?.Release();
            return false;
        }
        simObj.ContentChanged();
        if (simObj is ISimVisible visObj) ClientSyncRecordSetRow(visObj, rec, row);
        rec.Invoke(RecordUpdateRowCallbackPara.Create(objId, recName, row, oldValue, rowValues));
        oldValue.Release();
        return true;
    }

    public override bool SetRecordGrid(ObjectID objId, string recName, int row, int col, VarData value)
    {
        if (FindRecord(objId, recName, "set record grid failed", out var simObj) is not { } rec) return false;
        var oldValue = rec.GetGridValue(row, col);
        if (value == oldValue) return true;
        if (!rec.UpdateGrid(row, col, value))
        {
            mLogger.Error("set record grid failed, " + recName);
            return false;
        }
        simObj.ContentChanged();
        if (simObj is ISimVisible visObj) ClientSyncRecordUpdateGrid(visObj, rec, row, col);
        rec.Invoke(RecordUpdateGridCallbackPara.Create(objId, recName, row, col, oldValue, value));
        return true;
    }

    public override bool RemoveRecordRow(ObjectID objId, string recName, int row)
    {
        if (FindRecord(objId, recName, "remove record row failed", out var simObj) is not { } rec) return false;
        if (rec.GetRowValues(row)?.Clone() is not { } oldValue)
        {
            mLogger.Error("remove record row failed, " + recName);
            return false;
        }
        rec.RemoveRow(row);
        simObj.ContentChanged();
        if (simObj is ISimVisible visObj) ClientSyncRecordDeleteRow(visObj, rec, row);
        rec.Invoke(RecordRemoveRowCallbackPara.Create(objId, recName, row, oldValue));
        oldValue.Release();
        return true;
    }

    public override bool ClearRecord(ObjectID objId, string recName)
    {
        if (FindRecord(objId, recName, "clear record failed", out var simObj) is not { } rec) return false;
        rec.Clear();
        simObj.ContentChanged();
        if (simObj is ISimVisible visObj) ClientSyncRecordClear(visObj, rec);
        rec.Invoke(RecordClearCallbackPara.Create(objId, recName));
        return true;
    }

    public override int GetRecordRows(ObjectID objId, string recName) => FindRecord(objId, recName, "get record rows", out _)?.rows ?? 0;

    public override VarList? QueryRecordRowValues(ObjectID objId, string recName, int row) =>
        FindRecord(objId, recName, "query record row values", out _)?.GetRowValues(row);

    public override VarData QueryRecordGrid(ObjectID objId, string recName, int row, int col) =>
        FindRecord(objId, recName, "query record grid", out _)?.GetGridValue(row, col) ?? VarData.Null;

    public override int FindRecordRow(ObjectID objId, string recName, int col, VarData value) =>
        FindRecord(objId, recName, "find record row", out _)?.FindRow(col, value) ?? -1;

    public override bool SetRecordFlag(ObjectID objId, string recName, int pos)
    {
        if (FindRecord(objId, recName, "SetRecordFlag", out _) is not { } rec) return false;
        var row = pos >> 6;
        for (var missing = row + 1 - rec.rows; missing > 0; missing--)
        {
            if (AddRecordRowValues(objId, recName, -1, NoFlags) < 0) return false;
        }
        return SetRecordGrid(objId, recName, row, 0, (long)rec.GetGridValue(row, 0) | 1L << (pos & 63));
    }

    public override bool ClearRecordFlag(ObjectID objId, string recName, int pos)
    {
        if (FindRecord(objId, recName, "ClearRecordFlag", out _) is not { } rec) return false;
        var row = pos >> 6;
        return row >= rec.rows || SetRecordGrid(objId, recName, row, 0, (long)rec.GetGridValue(row, 0) & ~(1L << (pos & 63)));
    }

    /// <summary>The record; without one, a line in the log names the operation. Nothing is said about a missing object.</summary>
    ObjectRecord? FindRecord(ObjectID objId, string recName, string operation, out ISimObject simObj)
    {
        simObj = mSimObjectFactory.GetSimObject(objId)!;
        if (simObj == null) return null;
        if (simObj.records.TryGetValue(recName, out var rec)) return rec;
        mLogger.Error($"{operation}, not found record, {recName}");
        return null;
    }
}
