namespace Skarn.Sim;

/// <summary>All objects of a run. A destroyed object can no longer be found, but keeps its slot until the frame ends.</summary>
sealed class SimObjectFactory(SimEngine engine)
{
    /// <summary>A logic type: the prototype of its objects, and those that wait for their next life.</summary>
    public sealed class ProtoPool(ISimObject proto)
    {
        public readonly ISimObject proto = proto;
        readonly Stack<ISimObject> objects = new();

        public ISimObject Create(ObjectID objId)
        {
            if (!objects.TryPop(out var simObj)) return proto.Clone(objId);
            simObj.Reset(objId);
            return simObj;
        }

        public void Destroy(ISimObject simObj) => objects.Push(simObj);
    }

    readonly OrderedDictionary<string, ProtoPool> mLogicTypeProtos = [];
    readonly List<ISimObject?> mObjects = [];           // by the ident of the id
    readonly Stack<int> mFreeIndex = new();
    readonly Dictionary<string, List<ObjectID>> mLogicObjects = [];
    readonly List<ObjectID> mMoveableObjects = [];
    readonly List<ISimObject> mDeletedObjects = [];
    uint mObjSerial = 1;

    /// <summary>In the order in which they were added.</summary>
    public IList<ProtoPool> logicTypeProtos => mLogicTypeProtos.Values;

    /// <summary>By slot; free slots are empty.</summary>
    public List<ISimObject?> simObjects => mObjects;
    public List<ObjectID> moveableObjects => mMoveableObjects;

    public List<ObjectID>? GetLogicObjects(string logicType) => mLogicObjects.GetValueOrDefault(logicType);

    public bool AddProto(SimObjectType objType, string logicType, ObjectAttrContainer attributes, ObjectRecordContainer records)
    {
        if (mLogicTypeProtos.ContainsKey(logicType)) return false;
        if (ISimObject.Create(ObjectID.Null, objType, logicType, attributes, records) is not { } proto) return false;
        mLogicTypeProtos.Add(logicType, new(proto));
        return true;
    }

    public ISimObject? CreateSimObject(string logicType)
    {
        if (!mLogicTypeProtos.TryGetValue(logicType, out var pool))
        {
            engine.logger.Error("CreateSimObject failed, could not found proto, " + logicType);
            return null;
        }

        if (!mFreeIndex.TryPop(out var index))
        {
            index = mObjects.Count;
            mObjects.Add(null);
        }
        if (mObjSerial == 0) mObjSerial = 1; // An id with serial 0 could be the Null id.
        var objId = new ObjectID((uint)index, mObjSerial++);

        var simObj = pool.Create(objId);
        mObjects[index] = simObj;
        simObj.eventContainer = engine.GetEventContainer(logicType);
        if (!mLogicObjects.TryGetValue(logicType, out var ids)) mLogicObjects.Add(logicType, ids = []);
        ids.Add(objId);
        if (simObj.movable) mMoveableObjects.Add(objId);
        return simObj;
    }

    public void DestroySimObject(ISimObject simObj)
    {
        if (simObj.deleted) return;
        simObj.deleted = true;
        mDeletedObjects.Add(simObj);
    }

    public ISimObject? GetSimObject(ObjectID objId)
    {
        var index = (int)objId.Ident;
        if ((uint)index >= (uint)mObjects.Count) return null;
        var simObj = mObjects[index];
        return simObj != null && !simObj.deleted && simObj.objId == objId ? simObj : null;
    }

    /// <summary>Frees what was destroyed. The slot and the object freed last are used again first.</summary>
    public void ClearDeleted()
    {
        foreach (var simObj in mDeletedObjects)
        {
            var index = (int)simObj.objId.Ident;
            mLogicObjects[simObj.logicType].Remove(simObj.objId);
            if (simObj.movable) mMoveableObjects.Remove(simObj.objId);
            mLogicTypeProtos[simObj.logicType].Destroy(simObj);
            mObjects[index] = null;
            mFreeIndex.Push(index);
        }
        mDeletedObjects.Clear();
    }
}
