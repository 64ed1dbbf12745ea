/*
 * Applies the server's changes to the records of objects that are already mirrored.
 * ReadRecordChange picks the step, Change reads the uid and the record's place that start the
 * message, and the step reads the rest from the same reader. The number of columns and their types
 * come from the record table, so values have to be read in order even if the object then refuses
 * them. A refused change is logged and passed over, whereas an unreadable value throws and makes
 * OnReceive drop the rest of the body.
 */
namespace Skarn.Net;

public sealed partial class NetClient
{
    /// <summary>Changes to the records of mirrored objects.</summary>
    public sealed partial class NetReceiver
    {
        /// <summary>
        /// The last arm serves clearRec, the end of the range in Read that no other arm names.
        /// </summary>
        bool ReadRecordChange(ServerMessage type) => type switch
        {
            ServerMessage.addRecRow => Change("ServerRecordAddRow", true, (obj, record) => AddRows(obj, record, reader.ReadInt16())),
            ServerMessage.removeRecRow => Change("ServerRecordDelRow", true, (obj, record) => obj.RemoveRecordRow(record.strName, reader.ReadInt16())),
            ServerMessage.updateRecRow => Change("RecvServerRecordUpdateRow", false, UpdateRows),
            ServerMessage.updateRecCol => Change("RecvServerRecordUpdateCol", false, UpdateColumn),
            ServerMessage.updateRecGrid => Change("ServerRecordGrid", false, UpdateCells),
            _ => Change("ServerRecordClear", false, (obj, record) => obj.ClearRecord(record.strName)),
        };

        /// <summary>
        /// The flag namesUid only decides whether the log names the uid of a missing object.
        /// Results of the calls inside apply are not looked at, so a change that the object refused
        /// still gives true and the next message is read.
        /// </summary>
        bool Change(string message, bool namesUid, Action<NetGameObj, rec_data_t> apply)
        {
            var uid = reader.ReadString();
            var index = reader.ReadInt16();
            if (m_RecordTable == null) return Refuse($"(NetReceiver::{message})record table not found{index}");
            if ((uint)index >= (uint)m_RecordTable.Length) return Refuse($"(NetReceiver::{message})rec_index failed, {index}");
            var record = m_RecordTable[index];
            if (!m_NetGameObjects.TryGetValue(uid, out var obj))
            {
                Logger.Error($"(NetReceiver::{message})no object" + (namesUid ? ", " + uid : ""));
                return Refuse(record.strName);
            }
            apply(obj, record);
            return true;
        }

        /// <summary>
        /// The first row comes from the caller: 0 while an object is filled, otherwise the number
        /// sent before the count. Row 3 with a count of 2 adds at rows 3 and 4. A count of 0 still
        /// creates the record.
        /// </summary>
        void AddRows(NetGameObj obj, rec_data_t record, int row) => Apply("RecvRecordRow", record, () =>
        {
            var count = reader.ReadInt16();
            if (row < 0) throw new InvalidDataException("RecvRecordRow, row failed, " + record.strName);
            CreateRecord(obj, record, "RecvRecordRow");
            for (; count > 0; count--)
            {
                var values = ReadRow(record, "RecvRecordRow");
                // The row moves on even after a refusal, so that later rows are tried at the
                // places the server meant.
                obj.AddRecordRow(record.strName, row++, values);
                // The list goes back to its pool and must not be used after this.
                values.Release();
            }
        });

        /// <summary>
        /// Each row brings its own number, so the rows need not be adjacent or in order.
        /// </summary>
        void UpdateRows(NetGameObj obj, rec_data_t record) => Apply("RecvRecordUpdateRow", record, () =>
        {
            var count = reader.ReadInt16();
            if (count < 1) throw new InvalidDataException("RecvRecordUpdateRow, count failed, " + record.strName);
            CreateRecord(obj, record, "RecvRecordUpdateRow");
            for (; count > 0; count--)
            {
                var row = reader.ReadInt16();
                var values = ReadRow(record, "RecvRecordUpdateRow");
                obj.SetRecordRow(record.strName, row, values);
                values.Release();
            }
        });

        void UpdateColumn(NetGameObj obj, rec_data_t record) => Apply("RecvRecordUpdateCol", record, () =>
        {
            var col = reader.ReadInt8();
            // Testing the upper end is enough, as ReadInt8 gives a byte.
            if (col >= record.ColTypes.Length) throw new InvalidDataException("RecvRecordUpdateCol, col failed, " + record.strName);
            CreateRecord(obj, record, "RecvRecordUpdateCol");
            // One value serves the whole column. It is read before the loop, so that it leaves the
            // reader even when the record has no rows.
            var value = ReadCell(record, col, "RecvRecordUpdateCol");
            for (var row = 0; row < obj.GetRecordRows(record.strName); row++) obj.UpdateRecordGrid(record.strName, row, col, value);
        });

        void UpdateCells(NetGameObj obj, rec_data_t record) => Apply("RecvRecordGrid", record, () =>
        {
            var count = reader.ReadInt16();
            CreateRecord(obj, record, "RecvRecordGrid");
            for (; count > 0; count--)
            {
                var row = reader.ReadInt16();
                var col = reader.ReadInt8();
                // A column past the end of ColTypes fails at the index, and Apply names the record
                // for that as for a wrong type.
                var value = ReadValue(record.ColTypes[col]) ?? throw new InvalidDataException("(NetPlayer::RecvRecordGrid)type error, " + record.strName);
                obj.UpdateRecordGrid(record.strName, row, col, value);
            }
        });

        /// <summary>Names the record in whatever goes wrong with it.</summary>
        static void Apply(string change, rec_data_t record, Action apply)
        {
            try
            {
                apply();
            }
            catch (Exception e)
            {
                throw new InvalidDataException($"(NetPlayer::{change}){record.strName}\r\n", e);
            }
        }

        /// <summary>
        /// A record is created at its first use, with the columns of the table. AddRecord turns its
        /// own exceptions into false, so the throw here is what stops the message.
        /// </summary>
        static void CreateRecord(NetGameObj obj, rec_data_t record, string change)
        {
            if (!obj.ExistsRecord(record.strName) && !obj.AddRecord(record.strName, record.ColTypes, false, false))
                throw new InvalidDataException($"{change}, add record failed, {record.strName}");
        }

        /// <summary>
        /// Takes one value for each column, in the order of the table. The caller has to release
        /// the list.
        /// </summary>
        VarList ReadRow(rec_data_t record, string change)
        {
            var values = VarList.Create(record.ColTypes.Length);
            for (var col = 0; col < values.Count; col++) values.Set(col, ReadCell(record, col, change));
            return values;
        }

        VarData ReadCell(rec_data_t record, int col, string change) =>
            ReadValue(record.ColTypes[col]) ?? throw new InvalidDataException($"(NetPlayer::{change})type error, {record.strName}, {col}");
    }
}
