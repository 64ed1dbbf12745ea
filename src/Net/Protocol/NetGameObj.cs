namespace Skarn.Net;

public sealed partial class NetClient
{
    /// <summary>An object of the server, mirrored here. A change that does not fit is logged, so that the rest of the message still counts.</summary>
    public sealed class NetGameObj : QxObject
    {
        public NetGameObj(string uid, string classType)
        {
            this.uid = uid;
            this.classType = classType;
            attributes = new();
            records = new();
        }

        public string uid { get; set; }

        public string classType { get; set; }

        /// <summary>Whether handlers hear of changes: not while the object is being filled.</summary>
        internal bool notify;

        readonly HashSet<string> missing = [];

        public override bool needInvokeCallback => notify;

        public override bool delayAddCallback => true;

        /// <summary>Told once for each name: it may be misspelled. Not every server has all attributes, so it is no error.</summary>
        protected override void OnMissingAttr(string name)
        {
            if (notify && missing.Add(name)) Logger.Debug($"the server's {classType} has no attribute '{name}'");
        }

        public new bool SetAttr(string name, VarData new_value) => Try(() => base.SetAttr(name, new_value));

        public new bool AddRecord(string name, VarType[] column_types, bool @private, bool @public) =>
            Try(() => base.AddRecord(name, column_types, @private, @public));

        public new bool AddRecordRow(string name, int row, VarList values) => Try(() => base.AddRecordRow(name, row, values) >= 0);

        public new bool SetRecordRow(string name, int row, VarList values) => Try(() => base.SetRecordRow(name, row, values));

        public new bool RemoveRecordRow(string name, int row)
        {
            var rows = GetRecordRows(name);
            if (row < rows) return Try(() => base.RemoveRecordRow(name, row));
            Logger.Error($"RemoveRecordRow failed, {name}, row:{row}, rows:{rows}");
            return false;
        }

        public new bool UpdateRecordGrid(string name, int row, int col, VarData value) => Try(() => base.UpdateRecordGrid(name, row, col, value));

        public new bool ClearRecord(string name) => Try(() => base.ClearRecord(name));

        static bool Try(Func<bool> change)
        {
            try
            {
                return change();
            }
            catch (Exception e)
            {
                Logger.Exception(e);
                return false;
            }
        }
    }
}
