namespace Skarn.Sim;

/// <summary>One armed timer.</summary>
sealed class HeartBeatInfo
{
    /// <summary>No longer wanted: freed when it comes to the front of its queue.</summary>
    public bool removed;

    /// <summary>The timer's own id: its place in the engine's list and a serial.</summary>
    public ObjectID id;
    public ObjectID objId;
    public required HeartBeatCallback callback;
    public int sepTime;

    /// <summary>Firings to come; 0 or less is without end.</summary>
    public int needTimes;

    /// <summary>When it was armed, reset or fired last.</summary>
    public int lastTick;
    public required VarList paras;
    public required HeartBeatSlot slot;

    public void ToString(StateText sb) => sb
        .Line("\t removed:"u8, removed)
        .Line("\t id:"u8, id)
        .Line("\t objId:"u8, objId)
        .Line("\t callback:"u8, callback.Method.Name)
        .Line("\t sepTime:"u8, sepTime)
        .Line("\t needTimes:"u8, needTimes)
        .Line("\t lastTick:"u8, lastTick)
        .Line("\t paras:"u8, paras.ToString());
}
