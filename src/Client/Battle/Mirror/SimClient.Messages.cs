/*
 * Brings the mirror up to date with the simulation, one message at a time. Apply picks the case
 * for the message; its payload comes from the shared mMessageReader and has to be read in exactly
 * the order it was written. The receivers change the state or an object first and raise the event
 * through mEventContainer afterwards. Objects change in any state, but their events are raised
 * only while the battle runs, and additions only once the local player is known; AnnounceAll makes
 * up for the additions held back. Later messages find an object by its simulation id, so it must
 * have been added before.
 */
using Skarn.Sim;

namespace Skarn.Client;

// What each message of the engine changes. Payloads are read whole before anything else.
public sealed partial class SimClient
{
    void Apply(SimMessageType messageType)
    {
        switch (messageType)
        {
            case SimMessageType.begin:
                // Set before the event, so that handlers already find the new state.
                mSimClientState = SimClientState.running;
                mEventContainer.TriggerBegin();
                break;
            case SimMessageType.pause: RecvPause(); break;
            case SimMessageType.resume: RecvResume(); break;
            case SimMessageType.end:
                mSimClientState = SimClientState.none;
                mEventContainer.TriggerEnd();
                break;
            case SimMessageType.syncProto: RecvSyncProto(); break;
            case SimMessageType.startBattle: mEventContainer.TriggerStartBattle(); break;
            // Arguments are evaluated from left to right, so the step is read before the result,
            // and both before any handler runs.
            case SimMessageType.stepBattle: mEventContainer.TriggerStepBattle(mMessageReader.ReadInt32(), mMessageReader.ReadString()); break;
            case SimMessageType.stopBattle: mEventContainer.TriggerStopBattle(mMessageReader.ReadString()); break;
            case SimMessageType.addObject: RecvAddObject(); break;
            case SimMessageType.removeObject: RecvRemoveObject(); break;
            case SimMessageType.objectAttr: RecvObjectAttr(); break;
            case SimMessageType.objectRecAdd: RecvRecAdd(); break;
            case SimMessageType.objectRecAddRow: RecvRecAddRow(); break;
            case SimMessageType.objectRecSetRow: RecvRecSetRow(); break;
            case SimMessageType.objectRecDelRow: RecvRecDelRow(); break;
            case SimMessageType.objectRecGrid: RecvRecGrid(); break;
            case SimMessageType.objectRecClear: RecvRecClear(); break;
            case SimMessageType.stopAt: RecvObjectStopAt(); break;
            case SimMessageType.stopRotate: RecvObjectStopRotate(); break;
            case SimMessageType.rotateTarget: RecvObjectRotateTarget(); break;
            case SimMessageType.stopMove: RecvObjectStopMove(); break;
            case SimMessageType.moveTarget: RecvObjectMoveTarget(); break;
            case SimMessageType.rushTarget: RecvObjectRush(); break;
            case SimMessageType.flyTarget: RecvObjectFlyTarget(); break;
            case SimMessageType.custom: RecvCustom(); break;
        }
    }

    void RecvPause()
    {
        // A second pause in a row is logged and raises no event.
        if (!isRunning)
        {
            mLogger.Error("Pause failed, state not in running");
            return;
        }
        // From here on messages still change the objects, but the receivers raise no object events
        // until the battle resumes.
        mSimClientState = SimClientState.pause;
        mEventContainer.TriggerPause();
    }

    void RecvResume()
    {
        if (mSimClientState != SimClientState.pause)
        {
            mLogger.Error("Resume failed, state not in pause");
            return;
        }
        mSimClientState = SimClientState.running;
        mEventContainer.TriggerResume();
        // Objects may have come during the pause without an event. Those known from before are
        // announced again too, so a handler of OnAddObject must be ready to get the same object
        // twice. Without a local player this waits until RecvAddObject brings one.
        if (mMainPlayer != null) AnnounceAll();
    }

    /// <summary>The scene first, then the local player: the others are shown as they see them.</summary>
    void AnnounceAll()
    {
        // Held in locals, so that both stay the same throughout, whatever handlers do to the
        // mirror. Callers make sure that there is a player; the scene may be missing.
        var (scene, player) = (mScene, mMainPlayer!);
        if (scene != null) mEventContainer.TriggerAddObject(scene);
        mEventContainer.TriggerAddObject(player);
        var objects = clientObjFactory.ClientObjects;
        // A handler may shut the mirror, which empties the list.
        for (var i = 0; i < objects.Count; i++)
        {
            // Skips empty places and the two already announced: a list of player, scene, nothing
            // and A gives scene, player, A.
            if (objects[i] is { } obj && obj != scene && obj != player) mEventContainer.TriggerAddObject(obj);
        }
    }

    void RecvSyncProto()
    {
        // The counts in this message are read with ReadInt32, those of an added object with
        // ReadInt16. Zero simply means no entries.
        for (var count = mMessageReader.ReadInt32(); count > 0; count--)
        {
            var objType = (SimObjectType)mMessageReader.ReadInt8();
            var logicType = mMessageReader.ReadString();
            var attributes = new ObjectAttrContainer();
            for (var left = mMessageReader.ReadInt32(); left > 0; left--) attributes.Add(mMessageReader.ReadString(), mMessageReader.ReadVarData(), false, false);
            var records = new ObjectRecordContainer();
            for (var left = mMessageReader.ReadInt32(); left > 0; left--) records.Add(mMessageReader.ReadString(), ReadColumns(), false, false);
            clientObjFactory.AddProto(objType, logicType, attributes, records);
        }
    }

    VarType[] ReadColumns()
    {
        // The number of columns comes first, then one type for each.
        var columns = new VarType[mMessageReader.ReadInt16()];
        for (var i = 0; i < columns.Length; i++) columns[i] = (VarType)mMessageReader.ReadInt8();
        return columns;
    }

    /// <summary>
    /// While running, objects are held back until the local player comes. If scene, A, player and B
    /// arrive in this order, the first two raise nothing, the player brings the events for scene,
    /// player and A, and B gets its own at once.
    /// </summary>
    void RecvAddObject()
    {
        var simObjId = mMessageReader.ReadObject();
        var objType = (SimObjectType)mMessageReader.ReadInt8();
        // Leaves the rest of the payload unread, so the next message must not depend on where this
        // one stopped.
        if (clientObjFactory.CreateClientObject(simObjId, objType, mMessageReader.ReadString()) is not { } obj) return;

        // The shape must be there before Rest, which takes position and angle from it. The setter
        // gives a former shape back to the pool.
        obj.collide = SimCollideFactory.get((SimCollideType)mMessageReader.ReadInt8());
        obj.collide.Deserialize(mMessageReader);
        ReadAttributes(obj);
        ReadRecords(obj);
        obj.Rest();

        if (obj.simObjType == SimObjectType.player && simObjId == ISimEngine.Instance?.mainPlayer) mMainPlayer = obj;
        if (obj.simObjType == SimObjectType.scene) mScene = obj;
        if (!isRunning || mMainPlayer == null) return;
        if (obj == mMainPlayer) AnnounceAll();
        else mEventContainer.TriggerAddObject(obj);
    }

    void ReadAttributes(ClientObject obj)
    {
        for (var count = mMessageReader.ReadInt16(); count > 0; count--)
        {
            // Read before the name is checked: an unknown attribute is logged and dropped, but its
            // value must be passed for the next one to be read correctly.
            var (name, value) = (mMessageReader.ReadString(), mMessageReader.ReadVarData());
            if (obj.ExistsAttr(name)) obj.SetAttr(name, value);
            else mLogger.Error("RecvAddObject, not found attr:" + name);
        }
    }

    void ReadRecords(ClientObject obj)
    {
        for (var count = mMessageReader.ReadInt16(); count > 0; count--)
        {
            var name = mMessageReader.ReadString();
            var record = obj.GetRecord(name);
            if (record == null) mLogger.Error("RecvAddObject, not found record:" + name);
            // The rows that follow are the whole content, so whatever the new object started with
            // goes first.
            record?.Clear();
            var rows = mMessageReader.ReadInt16();
            // The record has its columns already; this only moves the reader past them to the
            // rows.
            ReadColumns();
            for (; rows > 0; rows--)
            {
                var values = mMessageReader.ReadVarList();
                // Appends at the end, which keeps the order of the message. For an unknown record
                // the rows are still read and released, but go nowhere.
                record?.AddRowValues(record.rows, values);
                values.Release();
            }
        }
    }

    /// <summary>The object that a message is about. None, with an error in the log, when the mirror does not hold it.</summary>
    ClientObject? Find(ObjectID simObjId, string receiver)
    {
        var obj = clientObjFactory.GetClientObjectBySimObjId(simObjId);
        if (obj == null) mLogger.Error($"{receiver}, not found obj.{simObjId}");
        return obj;
    }

    void RecvRemoveObject()
    {
        if (Find(mMessageReader.ReadObject(), "RecvRemoveObject") is not { } obj) return;
        // Raised while the object is still whole, so that handlers can read it and take away what
        // they added to it.
        if (isRunning) mEventContainer.TriggerRemoveObject(obj);
        clientObjFactory.DestroyClientObject(obj);
    }

    void RecvObjectAttr()
    {
        var (id, name, value) = (mMessageReader.ReadObject(), mMessageReader.ReadString(), mMessageReader.ReadVarData());
        // A value that does not fit is caught and logged by ClientObject.SetAttr, and the messages
        // after it go on.
        Find(id, "RecvObjectAttr")?.SetAttr(name, value);
    }

    void RecvRecAdd()
    {
        var (id, name, columns) = (mMessageReader.ReadObject(), mMessageReader.ReadString(), ReadColumns());
        Find(id, "RecvRecAdd")?.AddRecord(name, columns, false, false);
    }

    void RecvRecAddRow()
    {
        var (id, name, row, values) = (mMessageReader.ReadObject(), mMessageReader.ReadString(), mMessageReader.ReadInt16(), mMessageReader.ReadVarList());
        // A failing change does not throw here, as ClientObject catches it, so the list is
        // released in that case too, and also when there is no such object.
        Find(id, "RecvRecAddRow")?.AddRecordRow(name, row, values);
        values.Release();
    }

    void RecvRecSetRow()
    {
        var (id, name, row, values) = (mMessageReader.ReadObject(), mMessageReader.ReadString(), mMessageReader.ReadInt16(), mMessageReader.ReadVarList());
        Find(id, "RecvRecSetRow")?.SetRecordRow(name, row, values);
        values.Release();
    }

    void RecvRecDelRow()
    {
        var (id, name, row) = (mMessageReader.ReadObject(), mMessageReader.ReadString(), mMessageReader.ReadInt16());
        Find(id, "RecvRecDelRow")?.RemoveRecordRow(name, row);
    }

    void RecvRecGrid()
    {
        // Row before column: both are read as ReadInt16, so a swap would compile and hit the wrong
        // cell.
        var (id, name, row, col, value) = (mMessageReader.ReadObject(), mMessageReader.ReadString(), mMessageReader.ReadInt16(), mMessageReader.ReadInt16(), mMessageReader.ReadVarData());
        Find(id, "RecvRecGrid")?.UpdateRecordGrid(name, row, col, value);
    }

    void RecvRecClear()
    {
        var (id, name) = (mMessageReader.ReadObject(), mMessageReader.ReadString());
        Find(id, "RecvRecClear")?.ClearRecord(name);
    }

    void RecvObjectStopAt()
    {
        var (id, position, angle, immediately) = (mMessageReader.ReadObject(), mMessageReader.ReadPoint3(), mMessageReader.ReadInt32(), mMessageReader.ReadBoolean());
        if (Find(id, "RecvObjectStopAt") is not { } obj) return;
        // Ends the move and the turn together, which is why one common event follows instead of
        // one for each.
        obj.StopAt(position, angle, immediately);
        if (isRunning) mEventContainer.TriggerClientObjectStop(obj);
    }

    void RecvObjectStopRotate()
    {
        var (id, angle, force) = (mMessageReader.ReadObject(), mMessageReader.ReadInt32(), mMessageReader.ReadInt32());
        if (Find(id, "RecvObjectStopRotate") is not { } obj) return;
        obj.StopRotate(angle, force);
        if (isRunning) mEventContainer.TriggerClientObjectStopRotate(obj);
    }

    void RecvObjectRotateTarget()
    {
        // Four numbers of the same type in a row: the present angle, the target, the speed and the
        // force. Only their order tells them apart.
        var (id, angle, target, speed, force) = (mMessageReader.ReadObject(), mMessageReader.ReadInt32(), mMessageReader.ReadInt32(), mMessageReader.ReadInt32(), mMessageReader.ReadInt32());
        if (Find(id, "RecvObjectRotateTarget") is not { } obj) return;
        obj.RotateTarget(angle, target, speed, force);
        if (isRunning) mEventContainer.TriggerClientObjectBeginRotate(obj);
    }

    void RecvObjectStopMove()
    {
        var (id, position) = (mMessageReader.ReadObject(), mMessageReader.ReadPoint3());
        if (Find(id, "RecvObjectStopMove") is not { } obj) return;
        // Must be looked up before StopMove, which sets the type to stop. A flight ends with
        // OnClientObjectStopFly, a move or a rush with OnClientObjectStopMove.
        var flew = obj.motionInfo.moveType == MoveType.flyTarget;
        obj.StopMove(position);
        if (!isRunning) return;
        if (flew) mEventContainer.TriggerClientObjectStopFly(obj);
        else mEventContainer.TriggerClientObjectStopMove(obj);
    }

    void RecvObjectMoveTarget()
    {
        var (id, from, to, speed) = ReadWay();
        if (Find(id, "RecvObjectMoveTarget") is not { } obj) return;
        // Puts the object at the start and leaves it there: on a way of 10 units at speed 5 its
        // position stays at the start for the two seconds, and the view works out the places
        // between from motionInfo.
        obj.MoveTarget(from, to, speed);
        if (isRunning) mEventContainer.TriggerClientObjectBeginMove(obj);
    }

    void RecvObjectRush()
    {
        // In two steps: in one, the compiler would read what stands last first.
        var (id, from, to, speed) = ReadWay();
        // Stands behind the way in the payload. RushTarget takes it but leaves aSpeed at 0.
        var acceleration = mMessageReader.ReadInt32();
        if (Find(id, "RecvObjectRush") is not { } obj) return;
        obj.RushTarget(from, to, speed, acceleration);
        if (isRunning) mEventContainer.TriggerClientObjectBeginRush(obj);
    }

    void RecvObjectFlyTarget()
    {
        var (id, from, to, speed) = ReadWay();
        if (Find(id, "RecvObjectFlyTarget") is not { } obj) return;
        obj.FlyTarget(from, to, speed);
        if (isRunning) mEventContainer.TriggerClientObjectBeginFly(obj);
    }

    (ObjectID Id, Point3 From, Point3 To, int Speed) ReadWay() =>
        (mMessageReader.ReadObject(), mMessageReader.ReadPoint3(), mMessageReader.ReadPoint3(), mMessageReader.ReadInt32());

    /// <summary>Such messages are about the moment: later nobody wants to see them.</summary>
    void RecvCustom()
    {
        // The payload stays unread, as with an object that could not be created.
        if (!isRunning) return;
        var (id, paras) = (mMessageReader.ReadInt32(), mMessageReader.ReadVarList());
        mEventContainer.TriggerCustom(id, paras);
        // The cast checks both ends at once, since -1 becomes a huge number. An id outside the
        // table has still reached the handlers of OnCustom, but has no callbacks of its own.
        if ((uint)id < (uint)mCustomCallbacks.Length) mCustomCallbacks[id]?.Invoke(paras);
        // Last, because the event and the callbacks read the same list.
        paras.Release();
    }
}
