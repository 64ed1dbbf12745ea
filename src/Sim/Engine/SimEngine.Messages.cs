namespace Skarn.Sim;

/// <summary>What the mirror is told. The order of the writes in each method is the form of the message's bytes.</summary>
sealed partial class SimEngine
{
    // One buffer for all messages: the mirror copies the bytes of each before it returns.
    readonly StoreArchive mWriter = new(0x100000);

    void ClientBegin()
    {
        SendEmpty(SimMessageType.begin);
        mLogger.Debug("SimEngine ClientBegin");
    }

    void ClientPause()
    {
        SendEmpty(SimMessageType.pause);
        mLogger.Debug("SimEngine ClientPause");
    }

    void ClientResume()
    {
        SendEmpty(SimMessageType.resume);
        mLogger.Debug("SimEngine ClientResume");
    }

    void ClientEnd()
    {
        SendEmpty(SimMessageType.end);
        mLogger.Debug("SimEngine ClientEnd");
    }

    void ClientStartBattle()
    {
        SendEmpty(SimMessageType.startBattle);
        mLogger.Debug("SimEngine ClientStartBattle");
    }

    void ClientStepBattle(int step, string battleResult)
    {
        var writer = NewMessage();
        writer.WriteInt32(step);
        writer.WriteString(battleResult);
        Send(SimMessageType.stepBattle);
        mLogger.Debug($"SimEngine ClientStepBattle, step:{step}");
    }

    void ClientStopBattle(string battleResult)
    {
        NewMessage().WriteString(battleResult);
        Send(SimMessageType.stopBattle);
        mLogger.Debug("SimEngine ClientStopBattle");
    }

    public override bool Custom(SimCustomID customId, VarList paras)
    {
        var writer = NewMessage();
        writer.WriteInt32((int)customId);
        writer.WriteVarList(paras);
        Send(SimMessageType.custom);
        return true;
    }

    /// <summary>What kinds of visible objects there are, with the defaults of all that any client may see.</summary>
    void ClientSyncProto()
    {
        var writer = NewMessage();
        var protos = mSimObjectFactory.logicTypeProtos.Select(pool => pool.proto).Where(proto => proto.visible).ToList();
        writer.WriteInt32(protos.Count);
        foreach (var proto in protos)
        {
            writer.WriteInt8((byte)proto.objType);
            writer.WriteString(proto.logicType);
            writer.WriteInt32(CountSeenAttributes(proto));
            WriteSeenAttributes(proto, writer);
            writer.WriteInt32(CountSeenRecords(proto));
            foreach (var rec in proto.records.Values)
            {
                if (!IsSeen(proto, rec)) continue;
                writer.WriteString(rec.name);
                WriteColumns(rec, writer);
            }
        }
        Send(SimMessageType.syncProto);
    }

    void ClientAddObject(ISimVisible simObj)
    {
        simObj.inClient = true;
        ClientStoreObject(simObj, NewMessage(simObj));
        Send(SimMessageType.addObject);
    }

    void ClientStoreObject(ISimVisible simObj, StoreArchive writer)
    {
        writer.WriteInt8((byte)simObj.objType);
        writer.WriteString(simObj.logicType);
        writer.WriteInt8((byte)simObj.collide.type);
        simObj.collide.Serialize(writer);
        writer.WriteInt16((short)CountSeenAttributes(simObj));
        WriteSeenAttributes(simObj, writer);
        writer.WriteInt16((short)CountSeenRecords(simObj));
        foreach (var rec in simObj.records.Values)
        {
            if (!IsSeen(simObj, rec)) continue;
            writer.WriteString(rec.name);
            writer.WriteInt16((short)rec.rows);
            WriteColumns(rec, writer);
            for (var row = 0; row < rec.rows; row++) writer.WriteVarList(rec.GetRowValues(row)!);
        }
    }

    int CountSeenAttributes(ISimObject simObj)
    {
        var count = 0;
        foreach (var attr in simObj.attributes.Values)
        {
            if (IsSeen(simObj, attr)) count++;
        }
        return count;
    }

    int CountSeenRecords(ISimObject simObj)
    {
        var count = 0;
        foreach (var rec in simObj.records.Values)
        {
            if (IsSeen(simObj, rec)) count++;
        }
        return count;
    }

    void WriteSeenAttributes(ISimObject simObj, StoreArchive writer)
    {
        foreach (var attr in simObj.attributes.Values)
        {
            if (!IsSeen(simObj, attr)) continue;
            writer.WriteString(attr.name);
            writer.WriteVarData(attr.value);
        }
    }

    static void WriteColumns(ObjectRecord rec, StoreArchive writer)
    {
        writer.WriteInt16((short)rec.columnTypes.Length);
        foreach (var type in rec.columnTypes) writer.WriteInt8((byte)type);
    }

    bool IsSeen(ISimObject simObj, ObjectAttr attr) => attr.publicVisible || (attr.privateVisible && IsOwned(simObj));

    bool IsSeen(ISimObject simObj, ObjectRecord rec) => rec.publicVisible || (rec.privateVisible && IsOwned(simObj));

    /// <summary>This machine's player sees the private state of the main player alone. A prototype, which has no id, may become the main player.</summary>
    bool IsOwned(ISimObject simObj) => simObj.objId == mMainPlayer || simObj.objId.IsNull;

    void ClientRemoveObject(ISimVisible simObj)
    {
        if (!simObj.inClient) return;
        NewMessage(simObj);
        Send(SimMessageType.removeObject);
    }

    void ClientSyncAttr(ISimVisible simObj, ObjectAttr attr)
    {
        if (!simObj.inClient || !IsSeen(simObj, attr)) return;
        var writer = NewMessage(simObj);
        writer.WriteString(attr.name);
        writer.WriteVarData(attr.value);
        Send(SimMessageType.objectAttr);
    }

    void ClientSyncRecordAddRow(ISimVisible simObj, ObjectRecord rec, int row)
    {
        if (row >= rec.rows) mLogger.Error($"ClientSyncRecordAddRow failed, row excceed rows, {rec.name}, rows:{rec.rows}, row:{row}");
        else SendRow(SimMessageType.objectRecAddRow, simObj, rec, row, rec.GetRowValues(row));
    }

    void ClientSyncRecordSetRow(ISimVisible simObj, ObjectRecord rec, int row) =>
        SendRow(SimMessageType.objectRecSetRow, simObj, rec, row, rec.GetRowValues(row));

    void ClientSyncRecordDeleteRow(ISimVisible simObj, ObjectRecord rec, int row) =>
        SendRow(SimMessageType.objectRecDelRow, simObj, rec, row, null);

    void SendRow(SimMessageType messageType, ISimVisible simObj, ObjectRecord rec, int row, VarList? values)
    {
        if (!simObj.inClient || !IsSeen(simObj, rec)) return;
        var writer = NewMessage(simObj);
        writer.WriteString(rec.name);
        writer.WriteInt16((short)row);
        if (values != null) writer.WriteVarList(values);
        Send(messageType);
    }

    void ClientSyncRecordUpdateGrid(ISimVisible simObj, ObjectRecord rec, int row, int col)
    {
        if (!simObj.inClient || !IsSeen(simObj, rec)) return;
        var writer = NewMessage(simObj);
        writer.WriteString(rec.name);
        writer.WriteInt16((short)row);
        writer.WriteInt16((short)col);
        writer.WriteVarData(rec.GetGridValue(row, col));
        Send(SimMessageType.objectRecGrid);
    }

    void ClientSyncRecordClear(ISimVisible simObj, ObjectRecord rec)
    {
        if (!simObj.inClient || !IsSeen(simObj, rec)) return;
        var writer = NewMessage(simObj);
        writer.WriteString(rec.name);
        Send(SimMessageType.objectRecClear);
    }

    void ClientStopAt(ISimVisible simObj, bool clientImmediately)
    {
        var writer = NewMessage(simObj);
        writer.WritePoint3(simObj.collide.position);
        writer.WriteInt32(simObj.collide.angle);
        writer.WriteBoolean(clientImmediately);
        Send(SimMessageType.stopAt);
    }

    void ClientStopRotate(ISimMovable simObj, bool clientForceRotate)
    {
        var writer = NewMessage(simObj);
        writer.WriteInt32(simObj.collide.angle);
        writer.WriteInt32(clientForceRotate ? 1 : 0);
        Send(SimMessageType.stopRotate);
    }

    void ClientRotateTarget(ISimMovable simObj, bool clientForceRotate)
    {
        var writer = NewMessage(simObj);
        writer.WriteInt32(simObj.collide.angle);
        writer.WriteInt32(simObj.motionInfo.targetAngle);
        writer.WriteInt32(simObj.motionInfo.rotateSpeed);
        writer.WriteInt32(clientForceRotate ? 1 : 0);
        Send(SimMessageType.rotateTarget);
    }

    void ClientStopMove(ISimMovable simObj)
    {
        var writer = NewMessage(simObj);
        writer.WritePoint3(simObj.collide.position);
        Send(SimMessageType.stopMove);
    }

    void ClientMoveTarget(ISimMovable simObj) => SendMotion(SimMessageType.moveTarget, simObj);

    void ClientRushTarget(ISimMovable simObj) => SendMotion(SimMessageType.rushTarget, simObj);

    void ClientFlyTarget(ISimMovable simObj) => SendMotion(SimMessageType.flyTarget, simObj);

    void SendMotion(SimMessageType messageType, ISimMovable simObj)
    {
        var writer = NewMessage(simObj);
        writer.WritePoint3(simObj.collide.position);
        writer.WritePoint3(simObj.motionInfo.targetPosition);
        writer.WriteInt32(simObj.motionInfo.moveSpeed);
        if (messageType == SimMessageType.rushTarget) writer.WriteInt32(simObj.motionInfo.aSpeed);
        Send(messageType);
    }

    StoreArchive NewMessage()
    {
        mWriter.Seek(0);
        return mWriter;
    }

    StoreArchive NewMessage(ISimObject simObj)
    {
        var writer = NewMessage();
        writer.WriteObject(simObj.objId);
        return writer;
    }

    void Send(SimMessageType messageType) => mSimClient!.Input(messageType, mWriter.GetData(), 0, mWriter.GetLength());

    void SendEmpty(SimMessageType messageType) => mSimClient!.Input(messageType, null, 0, 0);
}
