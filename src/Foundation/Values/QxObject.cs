/*
 * Keeps named attributes and records and tells their handlers what changed. A change is written
 * first and the handlers are called afterwards, if needInvokeCallback allows it, so a handler that
 * reads the object finds the new state. A handler may come before its attribute or record: when
 * delayAddCallback is true it waits in a DelayedCallbacks, and AddAttr or AddRecord moves it over
 * once the name exists. Both containers start as null and must be set before the methods are used.
 */
namespace Skarn.Foundation;

/// <summary>An object whose state others watch: named attributes and records, and handlers that learn of every change after it was made.</summary>
public abstract class QxObject
{
    public ObjectID objId;
    public ObjectAttrContainer attributes = null!;
    public ObjectRecordContainer records = null!;

    /// <summary>
    /// Attributes and records wait in separate stores, so an attribute and a record may bear the
    /// same name without mixing up their handlers.
    /// </summary>
    readonly DelayedCallbacks<AttrCallbackPara> delayAttributeCallback = new();
    readonly DelayedCallbacks<RecordOpPara> delayRecordCallback = new();

    /// <summary>Whether changes call handlers now.</summary>
    public abstract bool needInvokeCallback { get; }

    /// <summary>Whether the handler of a name that does not exist yet waits for it.</summary>
    public abstract bool delayAddCallback { get; }

    public bool AddAttr(string name, VarType type)
    {
        if (attributes.ContainsKey(name)) throw new InvalidOperationException("AddAttr failed, exists same attribute:" + name);
        var attribute = new ObjectAttr(name, new(type), false, false);
        attributes[name] = attribute;
        // The waiting handlers join the new attribute without being called for the addition
        // itself; the next SetAttr is the first they can hear of.
        if (delayAddCallback) delayAttributeCallback.MoveTo(name, attribute.AddCallback);
        return true;
    }

    public bool SetAttr(string name, VarData value)
    {
        if (!attributes.TryGetValue(name, out var attribute)) throw new InvalidOperationException("SetAttr failed, not found " + name);
        var oldValue = attribute.value;
        attribute.value = value;
        // The two values are not compared here: setting 5 over 5 invokes as well, with 5 as both
        // old and new value.
        if (needInvokeCallback) attribute.Invoke(new(objId, name, oldValue, value));
        return true;
    }

    public VarData QueryAttr(string name) => FindAttr(name) is { } attribute ? attribute.value : VarData.Null;

    /// <summary>
    /// QueryAttr and AddAttrCallback look up through here and so trigger OnMissingAttr. SetAttr,
    /// ExistsAttr and RemoveAttrCallback ask the container directly and do not.
    /// </summary>
    ObjectAttr? FindAttr(string name)
    {
        if (attributes.TryGetValue(name, out var attribute)) return attribute;
        OnMissingAttr(name);
        return null;
    }

    /// <summary>Somebody asked for an attribute that does not exist.</summary>
    protected virtual void OnMissingAttr(string name) { }

    public bool ExistsAttr(string name) => attributes.ContainsKey(name);

    /// <summary>False when the handler was dropped because nothing of that name exists.</summary>
    public bool AddAttrCallback(string name, Action<AttrCallbackPara> func)
    {
        if (FindAttr(name) is { } attribute) attribute.AddCallback(func);
        else if (delayAddCallback) delayAttributeCallback.Add(name, func);
        else return false;
        return true;
    }

    public bool RemoveAttrCallback(string name, Action<AttrCallbackPara> func)
    {
        // Without an attribute the handler can only be among the waiting ones. The result tells
        // whether the name was known, not whether this handler was registered under it.
        if (!attributes.TryGetValue(name, out var attribute)) return delayAddCallback && delayAttributeCallback.Remove(name, func);
        attribute.RemoveCallback(func);
        return true;
    }

    public bool AddRecord(string name, VarType[] columnTypes, bool privateVisible, bool publicVisible)
    {
        if (records.ContainsKey(name)) throw new InvalidOperationException("add record failed, exists same rec, " + name);
        var record = records.Add(name, columnTypes, privateVisible, publicVisible);
        // Has to follow records.Add, since the handlers move onto the record which that call
        // returns.
        if (delayAddCallback) delayRecordCallback.MoveTo(name, record.AddCallback);
        return true;
    }

    /// <summary>Inserts before <paramref name="row"/>, or appends when there is no such row. Gives the new row's index.</summary>
    public int AddRecordRow(string name, int row, VarList values)
    {
        var record = GetRecord(name);
        // A missing record and a refused row both end up as -1 or less, and so in the same
        // exception.
        var landed = record?.AddRowValues(row, values) ?? -1;
        if (record == null || landed < 0) throw new InvalidOperationException("add record row failed, not found rec, " + name);
        // Handlers get the index where the row landed, not the one asked for: row 9 of a record
        // with 3 rows is appended, and they learn 3.
        if (needInvokeCallback) record.Invoke(RecordAddRowCallbackPara.Create(objId, name, landed, values));
        return landed;
    }

    public bool SetRecordRow(string name, int row, VarList values)
    {
        var record = GetRecord(name) ?? throw new InvalidOperationException("set record row failed, not found rec, " + name);
        // GetRowValues gives the stored row itself, which the write below may change, so the old
        // values are cloned first. No clone means that there is no such row.
        var oldValue = record.GetRowValues(row)?.Clone();
        if (oldValue == null || !record.SetRowValues(row, values))
        {
            // The clone comes from a pool and is released before the throw; it is null when the
            // row was missing.
            oldValue?.Release();
            throw new InvalidOperationException("set record row failed, " + name);
        }
        if (needInvokeCallback) record.Invoke(RecordUpdateRowCallbackPara.Create(objId, name, row, oldValue, values));
        // Only after the handlers have run: the parameter holds this very list, and a released
        // list may be handed out again and filled with other values.
        oldValue.Release();
        return true;
    }

    public bool RemoveRecordRow(string name, int row)
    {
        var record = GetRecord(name) ?? throw new InvalidOperationException("remove record row failed, not found rec, " + name);
        // A missing row throws here, before anything is removed. The clone keeps the values
        // readable for the handlers once the row is gone.
        var oldValue = record.GetRowValues(row)?.Clone() ?? throw new InvalidOperationException("remove record row failed, " + name);
        record.RemoveRow(row);
        if (needInvokeCallback) record.Invoke(RecordRemoveRowCallbackPara.Create(objId, name, row, oldValue));
        oldValue.Release();
        return true;
    }

    public bool UpdateRecordGrid(string name, int row, int col, VarData value)
    {
        var record = GetRecord(name) ?? throw new InvalidOperationException("update record grid failed, not found rec, " + name);
        // A cell is a struct, so this assignment already keeps the old value, with nothing to
        // clone or release.
        var oldValue = record.GetGridValue(row, col);
        if (!record.UpdateGrid(row, col, value)) throw new InvalidOperationException("update reocrd grid failed, " + name);
        if (needInvokeCallback) record.Invoke(RecordUpdateGridCallbackPara.Create(objId, name, row, col, oldValue, value));
        return true;
    }

    public bool ClearRecord(string name)
    {
        // Clearing a record that does not exist counts as done and calls nobody, whereas changing
        // its rows or cells throws.
        if (GetRecord(name) is not { } record) return true;
        record.Clear();
        if (needInvokeCallback) record.Invoke(RecordClearCallbackPara.Create(objId, name));
        return true;
    }

    public void AddRecordCallback(string name, Action<RecordOpPara> func)
    {
        // With neither a record nor delayAddCallback the handler is not kept, and the caller gets
        // no result that says so.
        if (GetRecord(name) is { } record) record.AddCallback(func);
        else if (delayAddCallback) delayRecordCallback.Add(name, func);
    }

    public void RemoveRecordCallback(string name, Action<RecordOpPara> func)
    {
        if (GetRecord(name) is { } record) record.RemoveCallback(func);
        else if (delayAddCallback) delayRecordCallback.Remove(name, func);
    }

    /// <summary>Lets go of handlers that were removed: see <see cref="CallBacks{T}.Trim"/>.</summary>
    public void TrimCallbacks()
    {
        foreach (var attribute in attributes.Values) attribute.TrimCallbacks();
        foreach (var record in records.Values) record.TrimCallbacks();
    }

    public bool ExistsRecord(string name) => records.ContainsKey(name);

    public ObjectRecord? GetRecord(string name) => records.TryGetValue(name, out var record) ? record : null;

    /// <summary>
    /// 0 stands for a missing record as well as an empty one; ExistsRecord tells them apart.
    /// </summary>
    public int GetRecordRows(string name) => GetRecord(name)?.rows ?? 0;

    public int FindRecordRow(string name, int col, VarData value) => GetRecord(name)?.FindRow(col, value) ?? -1;

    /// <summary>The stored row itself: neither change nor release it.</summary>
    public VarList? QueryRecordRowValues(string name, int row) => GetRecord(name)?.GetRowValues(row);

    public VarData QueryRecordGridValue(string name, int row, int col) => GetRecord(name)?.GetGridValue(row, col) ?? VarData.Null;

    public List<VarData>? QueryRecordColValues(string name, int col) => GetRecord(name)?.QueryColValues(col);

    /// <summary>Handlers that wait for an attribute or record to be added.</summary>
    sealed class DelayedCallbacks<T>
    {
        /// <summary>
        /// Stays null until the first handler waits, so Remove and MoveTo have to check for it.
        /// </summary>
        Dictionary<string, List<Action<T>>>? waiting;

        public void Add(string name, Action<T> func)
        {
            waiting ??= [];
            // A handler added twice is kept twice, and Remove takes out one of the two.
            if (!waiting.TryGetValue(name, out var handlers)) waiting[name] = handlers = [];
            handlers.Add(func);
        }

        /// <summary>False when nobody waits for the name.</summary>
        public bool Remove(string name, Action<T> func)
        {
            if (waiting == null || !waiting.TryGetValue(name, out var handlers)) return false;
            handlers.Remove(func);
            return true;
        }

        public void MoveTo(string name, Action<Action<T>> add)
        {
            // The name leaves the dictionary before its handlers are passed on, in the order they
            // came. With two waiting, add runs twice, and another MoveTo for that name finds
            // nothing.
            if (waiting != null && waiting.Remove(name, out var handlers)) handlers.ForEach(add);
        }
    }
}
