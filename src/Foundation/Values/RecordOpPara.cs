/*
 * Describes one change of a record to its handlers, with a class for each kind of change. QxObject
 * gets a parameter from a static Create method, which reuses a released one of this thread or
 * makes a new one, and hands it to the record's Invoke. Release puts it on the stack of its
 * opType. A reused parameter still carries the fields of its last use, so Create must set every
 * field that its class declares.
 */
namespace Skarn.Foundation;

public enum RecordOpType
{
    addRow = 0,
    removeRow = 1,
    updateRow = 2,
    updateGrid = 3,
    clear = 4,
    /// <summary>
    /// Not a kind but the length of the pool array, whose indexes are the kinds 0 to 4. A new kind
    /// needs a number below it, so this one has to grow too.
    /// </summary>
    count = 5,
}

/// <summary>What the handler of a record learns about a change. Pooled: valid only during the handler's call, its lists too.</summary>
public abstract class RecordOpPara(RecordOpType opType)
{
    public ObjectID objId;
    public string recName = "";
    /// <summary>
    /// Chooses the stack on release, and the factory casts what it pops to the class asked for, so
    /// a kind must belong to one class only.
    /// </summary>
    public readonly RecordOpType opType = opType;

    /// <summary>
    /// Call it once for each Create: a second push would let two later callers share one parameter.
    /// </summary>
    public void Release() => RecordOpParaFactory.releasePara(this);
}

public sealed class RecordAddRowCallbackPara() : RecordOpPara(RecordOpType.addRow)
{
    public int row;
    public VarList rowValues = VarList.Empty;

    public static RecordAddRowCallbackPara Create(ObjectID objId, string recName, int row, VarList rowValues)
    {
        var para = RecordOpParaFactory.get<RecordAddRowCallbackPara>(objId, recName, RecordOpType.addRow);
        para.row = row;
        // Kept by reference. The list remains the caller's, and releasing the parameter does not
        // release it.
        para.rowValues = rowValues;
        return para;
    }
}

public sealed class RecordRemoveRowCallbackPara() : RecordOpPara(RecordOpType.removeRow)
{
    public int row;
    public VarList oldValue = VarList.Empty;

    public static RecordRemoveRowCallbackPara Create(ObjectID objId, string recName, int row, VarList oldValue)
    {
        var para = RecordOpParaFactory.get<RecordRemoveRowCallbackPara>(objId, recName, RecordOpType.removeRow);
        para.row = row;
        para.oldValue = oldValue;
        return para;
    }
}

public sealed class RecordUpdateRowCallbackPara() : RecordOpPara(RecordOpType.updateRow)
{
    public int row;
    public VarList oldValue = VarList.Empty;
    public VarList newValue = VarList.Empty;

    public static RecordUpdateRowCallbackPara Create(ObjectID objId, string recName, int row, VarList oldValue, VarList newValue)
    {
        var para = RecordOpParaFactory.get<RecordUpdateRowCallbackPara>(objId, recName, RecordOpType.updateRow);
        para.row = row;
        para.oldValue = oldValue;
        para.newValue = newValue;
        return para;
    }
}

public sealed class RecordUpdateGridCallbackPara() : RecordOpPara(RecordOpType.updateGrid)
{
    public int row;
    public int col;
    public VarData oldValue;
    public VarData newValue;

    public static RecordUpdateGridCallbackPara Create(ObjectID objId, string recName, int row, int col, VarData oldValue, VarData newValue)
    {
        var para = RecordOpParaFactory.get<RecordUpdateGridCallbackPara>(objId, recName, RecordOpType.updateGrid);
        para.row = row;
        para.col = col;
        para.oldValue = oldValue;
        para.newValue = newValue;
        return para;
    }
}

public sealed class RecordClearCallbackPara() : RecordOpPara(RecordOpType.clear)
{
    public static RecordClearCallbackPara Create(ObjectID objId, string recName) =>
        RecordOpParaFactory.get<RecordClearCallbackPara>(objId, recName, RecordOpType.clear);
}
