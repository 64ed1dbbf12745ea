namespace Skarn.Sim;

/// <summary>The buffers of one holder as they are at the moment of asking; none for who cannot have any.</summary>
readonly struct BufferRows(ObjectID holder)
{
    readonly ObjectRecordReader mRecord = Engine.GetRecord(holder, Rec.bufferRec);

    public int Count => mRecord.isNull ? 0 : mRecord.rows;

    public string Id(int row) => (string)Cell(row, BufferRecCol.bufferId);
    public int Uid(int row) => (int)Cell(row, BufferRecCol.uid);
    public int AddTime(int row) => (int)Cell(row, BufferRecCol.addTime);
    public int Amount(int row) => (int)Cell(row, BufferRecCol.amount);
    public ObjectID Sender(int row) => (ObjectID)Cell(row, BufferRecCol.sender);
    public int EffectCounter(int row) => (int)Cell(row, BufferRecCol.effectCounter);

    /// <summary>Such a buffer counts no more; its row leaves with the next heartbeat.</summary>
    public bool IsEnding(int row) => (bool)Cell(row, BufferRecCol.willRemove);

    public SimBufferConfig? Config(int row) => Rules.Config.GetBufferConfig(Id(row));

    /// <summary>The first row with that value, also of an ending buffer, or -1.</summary>
    public int Find(BufferRecCol col, VarData value) => mRecord.isNull ? -1 : mRecord.FindRow((int)col, value);

    VarData Cell(int row, BufferRecCol col) => mRecord.GetGridValue(row, (int)col);
}
