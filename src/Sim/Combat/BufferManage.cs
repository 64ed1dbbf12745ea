namespace Skarn.Sim;

/// <summary>Buffers of players and NPCs: how they stack, replace and exclude each other, run their effects and end.</summary>
public sealed class BufferManage : ISimLogic
{
    public static BufferManage Instance => Module<BufferManage>();

    /// <summary>What a buffer's effects remember.</summary>
    public sealed class buffData
    {
        /// <summary>The aim of the skill that gave the buffer.</summary>
        public Point3 skillSelectPos;
        public ObjectID bulletObj;
    }

    /// <summary>The new buffer's uid; -1 when it was refused or went into one that is there.</summary>
    public int AddBuffer(ObjectID target, ObjectID sender, string bufferID, int amount = 1, buffData? buffDataInit = null) => throw new NotImplementedException();

    /// <summary>Ends the first buffer of that id.</summary>
    public bool RemoveBuffer(ObjectID target, string bufferID) => throw new NotImplementedException();
    public bool RemoveBuffer(ObjectID target, int bufferUid) => throw new NotImplementedException();

    /// <summary>Ends all buffers that share one of these tags.</summary>
    public void RemoveBufferWithTag(ObjectID player, SimBufferConfig.BufferTag tag) => throw new NotImplementedException();
    public void RemoveAllBuffer(ObjectID player) => throw new NotImplementedException();

    public bool ExistsBuffer(ObjectID target, string bufferId) => throw new NotImplementedException();
    public bool ExistsBuffer(ObjectID target, int bufferUid) => throw new NotImplementedException();

    public VarData QueryBufferProp(ObjectID target, int bufferUid, BufferRecCol col) => throw new NotImplementedException();
    public bool SetBufferProp(ObjectID target, int bufferUid, BufferRecCol col, VarData value) => throw new NotImplementedException();

    /// <summary>The buffer's own, made when it has none yet.</summary>
    public buffData GetBuffData(int buffUid) => throw new NotImplementedException();
}
