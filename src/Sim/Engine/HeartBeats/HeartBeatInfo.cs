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

    public override string ToString() =>
        $"\t removed:{removed}\n\t id:{id}\n\t objId:{objId}\n\t callback:{callback.Method.Name}\n\t sepTime:{sepTime}\n" +
        $"\t needTimes:{needTimes}\n\t lastTick:{lastTick}\n\t paras:{paras}\n";
}
