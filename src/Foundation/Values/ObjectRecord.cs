using System.Text;

namespace Skarn.Foundation;

/// <summary>One named table of an object: typed columns, rows counted from 0. It owns its row lists and stores copies of what it is given.</summary>
public sealed class ObjectRecord(string name, VarType[] columnTypes, bool privateVisible, bool publicVisible)
{
    readonly CallBacks<RecordOpPara> callbacks = new();
    readonly List<VarList> rowValues = [];

    public readonly string name = name;
    public readonly VarType[] columnTypes = columnTypes;

    /// <summary>Whether the owner's client sees the record.</summary>
    public readonly bool privateVisible = privateVisible;

    /// <summary>Whether every client sees the record.</summary>
    public readonly bool publicVisible = publicVisible;

    public int rows => rowValues.Count;

    /// <summary>Inserts before <paramref name="row"/>, or appends when there is no such row. Gives the new row's index, -1 when the values do not fit.</summary>
    public int AddRowValues(int row, VarList values)
    {
        if (!Fits(values)) return -1;
        if (!HasRow(row)) row = rows;
        rowValues.Insert(row, values.Clone());
        return row;
    }

    public bool SetRowValues(int row, VarList values)
    {
        if (!HasRow(row) || !Fits(values)) return false;
        var old = rowValues[row];
        rowValues[row] = values.Clone();
        old.Release();
        return true;
    }

    public bool RemoveRow(int row)
    {
        if (!HasRow(row)) return false;
        rowValues[row].Release();
        rowValues.RemoveAt(row);
        return true;
    }

    public bool UpdateGrid(int row, int col, VarData value)
    {
        if (!HasRow(row) || !HasColumn(col) || value.nType != columnTypes[col]) return false;
        rowValues[row].Set(col, value);
        return true;
    }

    bool HasRow(int row) => (uint)row < (uint)rows;

    bool HasColumn(int col) => (uint)col < (uint)columnTypes.Length;

    bool Fits(VarList values)
    {
        if (values.Count != columnTypes.Length) return false;
        for (var col = 0; col < columnTypes.Length; col++)
        {
            if (values.GetType(col) != columnTypes[col]) return false;
        }
        return true;
    }

    /// <summary>The stored row itself: neither change nor release it.</summary>
    public VarList? GetRowValues(int row) => HasRow(row) ? rowValues[row] : null;

    public VarData GetGridValue(int row, int col) => HasRow(row) && HasColumn(col) ? rowValues[row].GetVarData(col) : VarData.Null;

    public int FindRow(int col, VarData value) => HasColumn(col) ? NextRow(0, col, value) : -1;

    public int FindRow(int col1, VarData value1, int col2, VarData value2)
    {
        if (!HasColumn(col1) || !HasColumn(col2)) return -1;
        var row = NextRow(0, col1, value1);
        while (row >= 0 && rowValues[row].GetVarData(col2) != value2) row = NextRow(row + 1, col1, value1);
        return row;
    }

    /// <summary>All matching rows, at most <paramref name="maxRows"/> when that is above 0; none when there is no such column.</summary>
    public List<int>? FindRows(int col, VarData value, int maxRows)
    {
        if (!HasColumn(col)) return null;
        var found = new List<int>();
        for (var row = NextRow(0, col, value); row >= 0; row = NextRow(row + 1, col, value))
        {
            found.Add(row);
            if (found.Count == maxRows) break;
        }
        return found;
    }

    int NextRow(int row, int col, VarData value)
    {
        for (; row < rows; row++)
        {
            if (rowValues[row].GetVarData(col) == value) return row;
        }
        return -1;
    }

    public List<VarData>? QueryColValues(int col) => HasColumn(col) ? rowValues.ConvertAll(row => row.GetVarData(col)) : null;

    public void Clear()
    {
        foreach (var row in rowValues) row.Release();
        rowValues.Clear();
    }

    public void Reset() => Clear();

    public void AddCallback(Action<RecordOpPara> func) => callbacks.Add(func);

    public void RemoveCallback(Action<RecordOpPara> func) => callbacks.Remove(func);

    public void TrimCallbacks() => callbacks.Trim();

    /// <summary>Tells the handlers of a change, then gives <paramref name="para"/> back to its pool.</summary>
    public void Invoke(RecordOpPara para)
    {
        callbacks.Invoke(para);
        para.Release();
    }

    /// <summary>The same table without rows and handlers.</summary>
    public ObjectRecord Clone() => new(name, columnTypes, privateVisible, publicVisible);

    public override string ToString()
    {
        var text = new StringBuilder($"\tname:{name}\n");
        for (var row = 0; row < rows; row++) text.Append($"\t\t{row}:{rowValues[row]}\n");
        return text.ToString();
    }
}
