namespace Skarn.Foundation;

/// <summary>Read-only view of a record. Ask <see cref="isNull"/> first: nothing else works without a record.</summary>
public readonly struct ObjectRecordReader(ObjectRecord? record)
{
    readonly ObjectRecord record = record!;

    public bool isNull => record == null;

    public int rows => record.rows;

    public VarList? GetRowValues(int row) => record.GetRowValues(row);

    public VarData GetGridValue(int row, int col) => record.GetGridValue(row, col);

    public int FindRow(int col, VarData value) => record.FindRow(col, value);

    public int FindRow(int col1, VarData value1, int col2, VarData value2) => record.FindRow(col1, value1, col2, value2);
}
