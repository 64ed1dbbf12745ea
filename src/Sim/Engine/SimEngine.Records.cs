namespace Skarn.Sim;

/// <summary>Records: a change goes into the object, to the mirror and to the record's handlers, in this order.</summary>
sealed partial class SimEngine
{
    public override ObjectRecordReader GetRecord(ObjectID objId, string recName) => throw new NotImplementedException();

    public override bool ExistsRecord(ObjectID objId, string recName) => throw new NotImplementedException();

    public override int AddRecordRowValues(ObjectID objId, string recName, int row, VarList rowValues) => throw new NotImplementedException();

    public override bool SetRecordRowValues(ObjectID objId, string recName, int row, VarList rowValues) => throw new NotImplementedException();

    public override bool SetRecordGrid(ObjectID objId, string recName, int row, int col, VarData value) => throw new NotImplementedException();

    public override bool RemoveRecordRow(ObjectID objId, string recName, int row) => throw new NotImplementedException();

    public override bool ClearRecord(ObjectID objId, string recName) => throw new NotImplementedException();

    public override int GetRecordRows(ObjectID objId, string recName) => throw new NotImplementedException();

    public override VarList? QueryRecordRowValues(ObjectID objId, string recName, int row) => throw new NotImplementedException();

    public override VarData QueryRecordGrid(ObjectID objId, string recName, int row, int col) => throw new NotImplementedException();

    public override int FindRecordRow(ObjectID objId, string recName, int col, VarData value) => throw new NotImplementedException();

    public override bool SetRecordFlag(ObjectID objId, string recName, int pos) => throw new NotImplementedException();

    public override bool ClearRecordFlag(ObjectID objId, string recName, int pos) => throw new NotImplementedException();
}
