global using static Skarn.Sim.Rules;

namespace Skarn.Sim;

/// <summary>What every rule needs at hand; its members are known in this whole project without the class name.</summary>
public static class Rules
{
    public static ISimEngine Engine => ISimEngine.Instance!;

    /// <summary>The battle's configuration, from the engine's start on.</summary>
    public static ConfigManage Config => ConfigManage.Instance!;

    /// <summary>A rule module, also one that is initialised later.</summary>
    public static T Module<T>() where T : ISimLogic => (T)ISimLogicManage.Instance!.GetLogic(typeof(T).Name)!;

    /// <summary>Runs one of several things that must not cost each other their turn: a failure is logged and ends only this one.</summary>
    public static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Engine.logger.Exception(e);
        }
    }

    /// <summary>
    /// Draws one of the entries by their weights in percent and gives its index; -1 when the weights add up to less than the draw.
    /// One number is drawn, also for an empty list.
    /// </summary>
    public static int DrawByRatio<T>(IReadOnlyList<T> entries, Func<T, int> ratioOf)
    {
        var roll = Engine.Range(1, 101);
        for (var i = 0; i < entries.Count; i++)
        {
            var ratio = ratioOf(entries[i]);
            if (ratio >= roll) return i;
            roll -= ratio;
        }
        return -1;
    }

    extension(ISimEngine engine)
    {
        public int GetInt(ObjectID objId, string attrName) => (int)engine.QueryAttr(objId, attrName);

        /// <summary>The same for attributes that not every kind has: 0 without them, as traps have no luck.</summary>
        public int GetIntIfAny(ObjectID objId, string attrName) => engine.ExistsAttr(objId, attrName) ? engine.GetInt(objId, attrName) : 0;

        public bool GetBool(ObjectID objId, string attrName) => (bool)engine.QueryAttr(objId, attrName);
        public string GetText(ObjectID objId, string attrName) => (string)engine.QueryAttr(objId, attrName);
        public ObjectID GetObject(ObjectID objId, string attrName) => (ObjectID)engine.QueryAttr(objId, attrName);

        /// <summary>Changes a number by so much: a counter that blocks something by 1 or -1.</summary>
        public void AddToAttr(ObjectID objId, string attrName, int change) => engine.SetAttr(objId, attrName, engine.GetInt(objId, attrName) + change);

        /// <summary>Sets up an object, in this order.</summary>
        public void SetAttrs(ObjectID objId, params ReadOnlySpan<(string name, VarData value)> values)
        {
            foreach (var (name, value) in values) engine.SetAttr(objId, name, value);
        }

        /// <summary>Appends a row and gives its index.</summary>
        public int AddRecordRow(ObjectID objId, string recName, params ReadOnlySpan<VarData> values)
        {
            var row = VarList.Of(values);
            var index = engine.AddRecordRowValues(objId, recName, -1, row);
            row.Release();
            return index;
        }

        /// <summary>Overwrites a row.</summary>
        public void SetRecordRow(ObjectID objId, string recName, int index, params ReadOnlySpan<VarData> values)
        {
            var row = VarList.Of(values);
            engine.SetRecordRowValues(objId, recName, index, row);
            row.Release();
        }

        /// <summary>Arms a timer that fires once. The handler must be a named method.</summary>
        public ObjectID AddHeartOnce(ObjectID objId, HeartBeatCallback callback, int sepTime, params ReadOnlySpan<VarData> values)
        {
            var paras = VarList.Of(values);
            var timer = engine.AddHeartCount(objId, callback, sepTime, 1, paras);
            paras.Release();
            return timer;
        }

        /// <summary>Sends the view a message with these values; give a short where the view reads an Int16.</summary>
        public void SendView(SimCustomID customId, params ReadOnlySpan<VarData> values)
        {
            var paras = VarList.Of(values);
            engine.Custom(customId, paras);
            paras.Release();
        }
    }
}
