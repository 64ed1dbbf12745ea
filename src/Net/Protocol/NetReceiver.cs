namespace Skarn.Net;

public sealed partial class NetClient
{
    /// <summary>Reads the server's messages on the main thread and raises an event for each.</summary>
    public sealed partial class NetReceiver(NetClient m_Net)
    {
        /// <summary>No answer is on its way for so long.</summary>
        static readonly TimeSpan ClockTolerance = TimeSpan.FromMinutes(1);

        readonly LoadArchive reader = new();
        DateTime m_EntryServerTime;
        long? entryTimestamp;

        /// <summary>The server's clock, which the entry into the game told and idle answers correct; before that the local one.</summary>
        public DateTime serverTime => entryTimestamp is { } entry ? m_EntryServerTime + m_Net.clock.GetElapsedTime(entry) : m_Net.LocalTime;

        /// <summary>Reads one body, which may hold several messages. When one fails, those behind it are dropped.</summary>
        public void OnReceive(byte[] data, int start, int len)
        {
            var type = -1;
            try
            {
                reader.SetData(data, start, len);
                while (reader.GetRemain() > 0)
                {
                    type = reader.ReadInt8();
                    if (!Read((ServerMessage)type)) return;
                }
            }
            catch (Exception e)
            {
                Logger.Error("NetReceiver.OnReceive, failed, msg_type:" + type);
                Logger.Error(e.Message);
                // In full, as the message does not name the cause.
                Logger.Error(e);
            }
        }

        /// <summary>False when the message could not be applied.</summary>
        bool Read(ServerMessage type) => type switch
        {
            ServerMessage.idle => ReadIdle(),
            ServerMessage.firstShake => ReadFirstShake(),
            ServerMessage.entryGame => ReadEntryGame(),
            ServerMessage.rpcResult => ReadRpcResult(),
            ServerMessage.chat => Raise(OnChat, new(
                (ChatType)reader.ReadInt8(), reader.ReadString(), ReadDate(), reader.ReadBoolean(),
                reader.ReadString(), reader.ReadString(), reader.ReadInt32(), reader.ReadInt32())),
            ServerMessage.info => Raise(OnInfo, new((InfoType)reader.ReadInt8(), reader.ReadString(), reader.GetRemain() > 0 ? ReadParas() : null)),
            ServerMessage.menu => Raise(OnMenu, new(reader.ReadInt64(), reader.ReadString(), reader.ReadString(), reader.ReadString(), ReadStrings())),
            ServerMessage.dialog => ReadDialog(),
            ServerMessage.error => Raise(OnError, new(reader.ReadInt32(), reader.ReadString())),
            ServerMessage.addGameObj => ReadAddGameObj(),
            ServerMessage.removeGameObj => ReadRemoveGameObj(),
            ServerMessage.attributes => ReadObjectAttributes(),
            >= ServerMessage.addRecRow and <= ServerMessage.clearRec => ReadRecordChange(type),
            ServerMessage.frame => Raise(OnFrame, new(reader.ReadInt32())),
            ServerMessage.custom => ReadCustom(),
            _ => SkipUnknown(type),
        };

        bool Raise<T>(EventHandler<T>? handlers, T args)
        {
            handlers?.Invoke(this, args);
            return true;
        }

        bool Raise<T>(EventHandler<T>? handlers, T args, VarList list)
        {
            try
            {
                return Raise(handlers, args);
            }
            finally
            {
                list.Release();
            }
        }

        bool ReadIdle()
        {
            var (sendTime, now) = (reader.ReadDouble(), reader.ReadDouble());
            // Somebody has set it, or summer time is over there.
            if (entryTimestamp != null && Common.ConvertDoubleToDateTime(now) is var told && (told - serverTime).Duration() > ClockTolerance) SetServerTime(told);
            return Raise(OnIdle, new(sendTime, now, m_Net.LocalTime.ToOADate()));
        }

        void SetServerTime(DateTime time) => (m_EntryServerTime, entryTimestamp) = (time, m_Net.clock.GetTimestamp());

        bool ReadFirstShake()
        {
            // A server that was restarted comes back on the same connection, and knows nothing of the former objects.
            Clear();
            var needVersion = reader.ReadString();
            m_Net.Key = reader.ReadBinary();
            if (reader.GetRemain() > 0) m_Net.MsgSerial = reader.ReadInt32();
            return Raise(OnFirstShake, new(needVersion));
        }

        bool ReadRpcResult()
        {
            var result = new EventRpcResultArgs(reader.ReadInt64(), ReadArguments());
            return Raise(OnRpcResult, result, result.args);
        }

        bool ReadDialog()
        {
            var dialog = new EventDialogArgs(reader.ReadInt64(), reader.ReadString(), reader.ReadVarList());
            return Raise(OnDialog, dialog, dialog.paras);
        }

        bool ReadCustom()
        {
            var custom = new EventCustomArgs(reader.ReadInt8(), ReadArguments());
            return Raise(OnCustom, custom, custom.args);
        }

        /// <summary>The next byte may be the id of a message that is known.</summary>
        static bool SkipUnknown(ServerMessage type)
        {
            Logger.Error("unknown message type:" + (int)type);
            return true;
        }

        DateTime ReadDate() => Common.ConvertDoubleToDateTime(reader.ReadDouble());

        List<string> ReadStrings()
        {
            var texts = new List<string>();
            for (var count = reader.ReadInt16(); count > 0; count--) texts.Add(reader.ReadString());
            return texts;
        }

        object[] ReadParas()
        {
            var list = reader.ReadVarList();
            var paras = new object[list.Count];
            for (var index = 0; index < paras.Length; index++) paras[index] = ToObject(list.GetVarData(index));
            list.Release();
            return paras;
        }

        static object ToObject(VarData value) => value.nType switch
        {
            VarType.Boolean => (bool)value,
            VarType.Int8 => (byte)value,
            VarType.Int16 => (short)value,
            VarType.Int32 => (int)value,
            VarType.Int64 => (long)value,
            VarType.Float => (float)value,
            VarType.Double => (double)value,
            VarType.Object => (ObjectID)value,
            VarType.Binary => ((byte[]?)value)!,
            VarType.Point3 => (Point3)value,
            _ => (string)value,
        };

        /// <summary>Arguments of custom messages and results, which know fewer kinds of values than other lists.</summary>
        VarList ReadArguments()
        {
            var count = reader.ReadInt16();
            var list = VarList.Create(count) ?? throw new InvalidDataException("illegal count of arguments, " + count);
            for (var index = 0; index < count; index++)
            {
                var type = (VarType)reader.ReadInt8();
                var value = type == VarType.Binary ? new VarData(type, reader.ReadBinary()) : ReadValue(type);
                if (value == null) Console.Error.WriteLine("error arg type");
                // Set in any case: the pooled list still holds values of its last user.
                list.Set(index, value ?? VarData.Null);
            }
            return list;
        }

        /// <summary>A value whose kind is known beforehand; none for kinds that do not travel so.</summary>
        VarData? ReadValue(VarType type) => type switch
        {
            VarType.Boolean => reader.ReadBoolean(),
            VarType.Int8 => reader.ReadInt8(),
            VarType.Int16 => reader.ReadInt16(),
            VarType.Int32 => reader.ReadInt32(),
            VarType.Int64 => reader.ReadInt64(),
            VarType.Float => reader.ReadFloat(),
            VarType.Double => reader.ReadDouble(),
            VarType.String => reader.ReadString(),
            VarType.Object => reader.ReadObject(),
            _ => null,
        };
    }
}
