/*
 * Keeps local copies of the server's objects by uid and fills them from the reader that OnReceive
 * has set to a body. The entry into the game has to come first, as its tables turn the places in
 * later messages into names and types, and the type decides how many bytes a value takes.
 * ReadObject fills an object with its handlers silent, while ReadObjectAttributes changes one with
 * them told. A reading method that returns false makes OnReceive drop the rest of the body, since
 * the start of the next message is then unknown.
 */
namespace Skarn.Net;

public sealed partial class NetClient
{
    /// <summary>The server's objects as they are mirrored here. Messages name attributes and records by their place in the tables that came with the entry into the game.</summary>
    public sealed partial class NetReceiver
    {
        readonly record struct attr_data_t(string strName, VarType nType);

        readonly record struct rec_data_t(string strName, VarType[] ColTypes);

        readonly Dictionary<string, NetGameObj> m_NetGameObjects = [];
        attr_data_t[]? m_AttributeTable;
        rec_data_t[]? m_RecordTable;

        public NetGameObj? GetGameObj(string uid) => m_NetGameObjects.GetValueOrDefault(uid);

        public NetGameObj? GetGameObjByClassType(string class_type) =>
            m_NetGameObjects.Values.FirstOrDefault(obj => obj.classType == class_type);

        /// <summary>
        /// Raises no OnRemoveGameObj and leaves both tables as they are until the next entry
        /// replaces them.
        /// </summary>
        public void Clear() => m_NetGameObjects.Clear();

        /// <summary>
        /// Both tables have to be in place before ReadObject looks anything up in them. The object
        /// read here is told by OnEntryGame, not by OnAddGameObj.
        /// </summary>
        bool ReadEntryGame()
        {
            var newPlayer = reader.ReadBoolean();
            SetServerTime(ReadDate());
            m_AttributeTable = ReadTable(reader.ReadInt16(), () => new attr_data_t(reader.ReadString(), ReadType()));
            m_RecordTable = ReadTable(reader.ReadInt16(), () => new rec_data_t(reader.ReadString(), ReadTable(reader.ReadInt8(), ReadType)));
            return ReadObject(out var uid, out _) && Raise(OnEntryGame, new(uid, newPlayer));
        }

        VarType ReadType() => (VarType)reader.ReadInt8();

        static T[] ReadTable<T>(int count, Func<T> read)
        {
            var table = new T[count];
            for (var index = 0; index < count; index++) table[index] = read();
            return table;
        }

        bool ReadAddGameObj() => ReadObject(out var uid, out var classType) && Raise(OnAddGameObj, new(uid, classType));

        /// <summary>Fills a new object, or again one that is known. Its handlers hear only of what changes later.</summary>
        bool ReadObject(out string uid, out string classType)
        {
            uid = reader.ReadString();
            classType = reader.ReadString();
            if (m_NetGameObjects.TryGetValue(uid, out var obj))
            {
                obj.notify = false;
                // The instance stays the same, so a reference from GetGameObj remains the mirrored
                // object; attributes and records that this message does not bring are gone.
                obj.attributes.Reset();
                obj.records.Reset();
            }
            else
            {
                m_NetGameObjects[uid] = obj = new(uid, classType);
            }
            if (!ReadAttributes(obj)) return false;
            for (var count = reader.ReadInt16(); count > 0; count--)
            {
                var index = reader.ReadInt16();
                if (m_RecordTable == null) return Refuse("(NetReceiver::RecvServerAddObject)record table not found, " + uid);
                // The casts catch negative places too: -1 becomes 4294967295, which is beyond the
                // end of the table.
                if ((uint)index >= (uint)m_RecordTable.Length) return Refuse($"(NetReceiver::RecvServerAddObject)rec_index failed, {index},{uid}");
                AddRows(obj, m_RecordTable[index], 0);
            }
            obj.notify = true;
            return true;
        }

        static bool Refuse(string reason)
        {
            Logger.Error(reason);
            return false;
        }

        bool ReadRemoveGameObj()
        {
            var uid = reader.ReadString();
            if (m_NetGameObjects.Remove(uid, out var obj)) return Raise(OnRemoveGameObj, new(uid, obj.classType));
            Logger.Error("(NetReceiver::RecvServerRemoveObject) not found gameObj, " + uid);
            // True although nothing was removed: the uid is the whole message, so the reader
            // already stands at the next one.
            return true;
        }

        bool ReadObjectAttributes()
        {
            var uid = reader.ReadString();
            return m_NetGameObjects.TryGetValue(uid, out var obj)
                ? ReadAttributes(obj)
                : Refuse("Console:(NetReceiver::ServerObjectAttribute)no object, " + uid);
        }

        bool ReadAttributes(NetGameObj obj)
        {
            for (var count = reader.ReadInt16(); count > 0; count--)
            {
                try
                {
                    var index = reader.ReadInt16();
                    var table = m_AttributeTable ?? throw new InvalidDataException("attribute table not found");
                    if (index >= table.Length) return false;
                    var (name, type) = table[index];
                    // A type that ReadValue does not know has no known length, so nothing behind
                    // it could be read.
                    var value = ReadValue(type) ?? throw new InvalidDataException("(NetReceiver::RecvAttribute)type error, " + type);
                    if (!obj.ExistsAttr(name)) obj.AddAttr(name, type);
                    // A value that the object rejects is logged there and not thrown; it has left
                    // the reader by then, so the next attribute is still found.
                    obj.SetAttr(name, value);
                }
                catch (Exception e)
                {
                    throw new InvalidDataException($"(NetPlayer::RecvAttribute)get message error, {e.Message}, {e.StackTrace}", e);
                }
            }
            return true;
        }
    }
}
