namespace Skarn.Foundation;

/// <summary>The pools of the record change parameters: for each thread and kind a stack of released ones.</summary>
static class RecordOpParaFactory
{
    static readonly ThreadData<ThreadRecordOpParaFactory> threadFactorys = new();

    public static T get<T>(ObjectID objId, string name, RecordOpType op) where T : RecordOpPara, new()
    {
        var para = threadFactorys.get().sRecordOpParaList[(int)op] is { } pool && pool.TryPop(out var released) ? (T)released : new T();
        para.objId = objId;
        para.recName = name;
        return para;
    }

    public static void releasePara(RecordOpPara para) =>
        (threadFactorys.get().sRecordOpParaList[(int)para.opType] ??= new()).Push(para);

    sealed class ThreadRecordOpParaFactory
    {
        public readonly Stack<RecordOpPara>?[] sRecordOpParaList = new Stack<RecordOpPara>?[(int)RecordOpType.count];
    }
}
