namespace Skarn.Server;

/// <summary>Writes every message to clients.</summary>
sealed class MessageWriter(Codec codec, NameTables tables)
{
    /// <summary>Clients refuse a list with more.</summary>
    public const int MostValues = 127;

    readonly StoreArchive _writer = new(0x1000);

    void Begin(ServerMessage id)
    {
        _writer.Seek(0);
        _writer.WriteInt8((byte)id);
    }

    Packet End() => codec.Seal(_writer.GetData().AsSpan(0, _writer.GetLength()));

    /// <summary>Opens a connection. The client codes with <paramref name="key"/> and numbers its messages from <paramref name="serial"/> on.</summary>
    public Packet FirstShake(string needVersion, byte[] key, int serial)
    {
        Begin(ServerMessage.firstShake);
        _writer.WriteString(needVersion);
        _writer.WriteBinary(key, 0, key.Length);
        _writer.WriteInt32(serial);
        return End();
    }

    public Packet Idle(double sendTime, DateTime now)
    {
        Begin(ServerMessage.idle);
        _writer.WriteDouble(sendTime);
        _writer.WriteDouble(now.ToOADate());
        return End();
    }

    /// <summary>An error with a code above 0 makes the client disconnect. The text is a key of the client's.</summary>
    public Packet Error(int code, string text)
    {
        Begin(ServerMessage.error);
        _writer.WriteInt32(code);
        _writer.WriteString(text);
        return End();
    }

    /// <summary>Something to read, which ends nothing. The text is a key of the client's, filled with the values.</summary>
    public Packet Info(NetClient.InfoType type, string text, params ReadOnlySpan<VarData> values)
    {
        Begin(ServerMessage.info);
        _writer.WriteInt8((byte)type);
        _writer.WriteString(text);
        if (!values.IsEmpty)
        {
            var list = new VarList();
            foreach (var value in values) list.Add(value);
            _writer.WriteVarList(list);
        }
        return End();
    }

    /// <summary>A line that somebody wrote; an offline one while the reader was away.</summary>
    public Packet Chat(NetClient.ChatType type, string line, DateTime time, bool isOffline, string uid, string name, int icon, int level)
    {
        Begin(ServerMessage.chat);
        _writer.WriteInt8((byte)type);
        _writer.WriteString(line);
        _writer.WriteDouble(time.ToOADate());
        _writer.WriteBoolean(isOffline);
        _writer.WriteString(uid);
        _writer.WriteString(name);
        _writer.WriteInt32(icon);
        _writer.WriteInt32(level);
        return End();
    }

    /// <summary>Asks the player for a decision, which comes back with the serial.</summary>
    public Packet Dialog(long serial, string type, VarList args)
    {
        Begin(ServerMessage.dialog);
        _writer.WriteInt64(serial);
        _writer.WriteString(type);
        _writer.WriteVarList(args);
        return End();
    }

    public Packet Custom(ServerCustom id, VarList args)
    {
        Begin(ServerMessage.custom);
        _writer.WriteInt8((byte)id);
        _writer.WriteVarList(args);
        return End();
    }

    public Packet RpcResult(long serial, VarList args)
    {
        Begin(ServerMessage.rpcResult);
        _writer.WriteInt64(serial);
        _writer.WriteVarList(args);
        return End();
    }

    /// <summary>Frames of a battle that follow each other.</summary>
    public Packet Frames(int first, ReadOnlySpan<byte[]> frames)
    {
        Begin(ServerMessage.frame);
        _writer.WriteInt32(first);
        foreach (var frame in frames) _writer.WriteBinary(frame, 0, frame.Length);
        return End();
    }

    /// <summary>Lets the client into the game: with all names, and its player.</summary>
    public Packet EntryGame(ServerObject player, bool isNew, DateTime now)
    {
        Begin(ServerMessage.entryGame);
        _writer.WriteBoolean(isNew);
        _writer.WriteDouble(now.ToOADate());
        tables.WriteTo(_writer);
        WriteObject(player);
        return End();
    }

    public Packet AddObject(ServerObject obj)
    {
        Begin(ServerMessage.addGameObj);
        WriteObject(obj);
        return End();
    }

    void WriteObject(ServerObject obj)
    {
        _writer.WriteString(obj.Uid);
        _writer.WriteString(obj.Type.Name);
        _writer.WriteInt16((short)obj.Type.Attributes.Length);
        foreach (var attribute in obj.Type.Attributes) WriteAttribute(attribute.Name, obj.QueryAttr(attribute.Name));
        _writer.WriteInt16((short)obj.Type.ShownRecords.Length);
        foreach (var type in obj.Type.ShownRecords)
        {
            var record = obj.GetRecord(type.Name)!;
            _writer.WriteInt16(tables.Record(type.Name));
            _writer.WriteInt16((short)record.rows);
            for (var row = 0; row < record.rows; row++) WriteRow(record.GetRowValues(row)!);
        }
    }

    public Packet RemoveObject(ServerObject obj)
    {
        Begin(ServerMessage.removeGameObj);
        _writer.WriteString(obj.Uid);
        return End();
    }

    public Packet Change(ServerObject obj, AttrCallbackPara change)
    {
        Begin(ServerMessage.attributes);
        _writer.WriteString(obj.Uid);
        _writer.WriteInt16(1);
        WriteAttribute(change.attrName, change.newValue);
        return End();
    }

    public Packet Change(ServerObject obj, RecordOpPara change)
    {
        Begin(change.opType switch
        {
            RecordOpType.addRow => ServerMessage.addRecRow,
            RecordOpType.removeRow => ServerMessage.removeRecRow,
            RecordOpType.updateRow => ServerMessage.updateRecRow,
            RecordOpType.updateGrid => ServerMessage.updateRecGrid,
            _ => ServerMessage.clearRec,
        });
        _writer.WriteString(obj.Uid);
        _writer.WriteInt16(tables.Record(change.recName));
        switch (change)
        {
            case RecordAddRowCallbackPara added:
                _writer.WriteInt16((short)added.row);
                _writer.WriteInt16(1);
                WriteRow(added.rowValues);
                break;
            case RecordRemoveRowCallbackPara removed:
                _writer.WriteInt16((short)removed.row);
                break;
            case RecordUpdateRowCallbackPara updated:
                _writer.WriteInt16(1);
                _writer.WriteInt16((short)updated.row);
                WriteRow(updated.newValue);
                break;
            case RecordUpdateGridCallbackPara updated:
                _writer.WriteInt16(1);
                _writer.WriteInt16((short)updated.row);
                _writer.WriteInt8((byte)updated.col);
                WriteValue(updated.newValue, updated.newValue.nType);
                break;
        }
        return End();
    }

    void WriteAttribute(string name, VarData value)
    {
        _writer.WriteInt16(tables.Attribute(name, out var type));
        WriteValue(value, type);
    }

    void WriteRow(VarList row)
    {
        for (var column = 0; column < row.Count; column++) WriteValue(row.GetVarData(column), row.GetType(column));
    }

    /// <summary>The client knows the type from its tables.</summary>
    void WriteValue(VarData value, VarType type)
    {
        _ = type switch
        {
            VarType.Boolean => _writer.WriteBoolean((bool)value),
            VarType.Int8 => _writer.WriteInt8((byte)value),
            VarType.Int32 => _writer.WriteInt32((int)value),
            VarType.Int64 => _writer.WriteInt64((long)value),
            VarType.Double => _writer.WriteDouble((double)value),
            VarType.String => _writer.WriteString((string)value),
            _ => throw new InvalidOperationException($"A {type} cannot be sent."),
        };
    }
}
