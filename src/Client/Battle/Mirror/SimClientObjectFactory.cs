using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Owns the client objects of one battle: makes them after the prototypes that the engine told, and uses them again.</summary>
public sealed class SimClientObjectFactory(SimClient client)
{
    sealed class ProtoPool(ClientObject proto)
    {
        public readonly ClientObject proto = proto;
        public readonly Stack<ClientObject> objects = new();
    }

    readonly Dictionary<string, ProtoPool> mLogicTypeProto = [];
    readonly List<ClientObject?> mObjects = [];
    readonly Stack<int> mFreeIndex = new();
    readonly Dictionary<string, List<ObjectID>> mLogicObjects = [];
    readonly Dictionary<ObjectID, ObjectID> mSimObjectMaps = [];
    uint mObjSerial = 1;

    /// <summary>By the ident of their ids, with holes. Read it only.</summary>
    public List<ClientObject?> ClientObjects => mObjects;

    /// <summary>False when the logic type has a prototype already.</summary>
    public bool AddProto(SimObjectType objType, string logicType, ObjectAttrContainer attributes, ObjectRecordContainer records) =>
        mLogicTypeProto.TryAdd(logicType, new(ClientObject.Create(ObjectID.Null, ObjectID.Null, objType, logicType, attributes, records)));

    /// <summary>The kind comes from the prototype. None, with an error in the log, without one.</summary>
    public ClientObject? CreateClientObject(ObjectID simObjId, SimObjectType objType, string logicType)
    {
        if (!mLogicTypeProto.TryGetValue(logicType, out var pool))
        {
            client.logger.Error("CreateClientObject failed, could not found proto, " + logicType);
            return null;
        }
        if (!mFreeIndex.TryPop(out var slot))
        {
            slot = mObjects.Count;
            mObjects.Add(null);
        }
        // After the last serial comes 1 again: with 0 the first id would be none.
        var serial = Math.Max(mObjSerial, 1);
        mObjSerial = unchecked(serial + 1);
        var objId = new ObjectID((uint)slot, serial);

        if (pool.objects.TryPop(out var obj)) obj.Reset(objId, simObjId);
        else obj = pool.proto.Clone(objId, simObjId);
        mObjects[slot] = obj;
        if (!mLogicObjects.TryGetValue(logicType, out var ids)) mLogicObjects[logicType] = ids = [];
        ids.Add(objId);
        mSimObjectMaps[simObjId] = objId;
        return obj;
    }

    public ClientObject? GetClientObject(ObjectID objId)
    {
        if (objId.IsNull || objId.Ident >= mObjects.Count || mObjects[(int)objId.Ident] is not { } obj) return null;
        if (obj.objId == objId) return obj;
        client.logger.Error("get sim object failed, serial isnot equal, obj_id:" + objId);
        return null;
    }

    /// <summary>By the id with which messages and attributes of the simulation name it.</summary>
    public ClientObject? GetClientObjectBySimObjId(ObjectID simObjId) => mSimObjectMaps.TryGetValue(simObjId, out var objId) ? GetClientObject(objId) : null;

    public void DestroyClientObject(ClientObject obj)
    {
        mLogicObjects[obj.logicType].Remove(obj.objId);
        mSimObjectMaps.Remove(obj.simObjId);
        mLogicTypeProto[obj.logicType].objects.Push(obj);
        mObjects[(int)obj.objId.Ident] = null;
        mFreeIndex.Push((int)obj.objId.Ident);
    }

    /// <summary>The factory's own list, oldest first. None when there never was such an object.</summary>
    public List<ObjectID>? GetClientObjectIDsByLogicType(string logicType) => mLogicObjects.GetValueOrDefault(logicType);

    /// <summary>Forgets everything. Objects that others still hold keep their last state.</summary>
    public void Clear()
    {
        mObjects.Clear();
        mFreeIndex.Clear();
        mLogicObjects.Clear();
        mSimObjectMaps.Clear();
        mLogicTypeProto.Clear();
    }
}
