namespace Skarn.Sim;

/// <summary>What the rule modules tell each other about one object. The classes of the commands stand in <c>SimCommand.Kinds.cs</c>.</summary>
public static partial class SimCommand
{
    /// <summary>A command on its way. Pooled: valid only during the handler's call.</summary>
    public abstract class Para(SimCommandID cmdId)
    {
        /// <summary>The addressee.</summary>
        public ObjectID objId;
        public readonly SimCommandID cmdId = cmdId;

        /// <summary>Handed out, not in the pool.</summary>
        public bool used;

        public void Release() => Factory.releasePara(this);

        public override string ToString() => $"{cmdId},{objId}";
    }

    /// <summary>The pools, one for each command. Only for the engine's thread.</summary>
    public static class Factory
    {
        static readonly Stack<Para>?[] SimCommandParaList = new Stack<Para>?[(int)SimCommandID.count];

        /// <summary>A command without its values; none for an id that is no command.</summary>
        public static Para? get(ObjectID objId, SimCommandID id)
        {
            if ((uint)id < (uint)SimCommandParaList.Length && SimCommandParaList[(int)id] is { } pool && pool.TryPop(out var para))
            {
                if (para.used) ISimEngine.Instance?.logger.Error("Command para used.");
            }
            else
            {
                para = Make(id);
                if (para == null) return null;
            }
            para.used = true;
            para.objId = objId;
            return para;
        }

        public static void releasePara(Para para)
        {
            if (!para.used)
            {
                // It lies in its pool already: a second time there, two senders would share it.
                ISimEngine.Instance?.logger.Error("Command para is not used.");
                return;
            }
            (SimCommandParaList[(int)para.cmdId] ??= new()).Push(para);
            para.used = false;
        }
    }

    static T Get<T>(ObjectID self, SimCommandID id) where T : Para => (T)Factory.get(self, id)!;
}
