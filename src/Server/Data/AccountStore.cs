using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skarn.Server;

/// <summary>
/// All accounts, of which only those in use are in memory. Whatever changes until <see cref="Update"/> is stored together, so that no crash
/// parts a gift that has left its giver from its receiver.
/// </summary>
sealed class AccountStore(Database database)
{
    const int ManyKnown = 1000;

    // One object for each, as long as anybody has it: two would overwrite each other's changes.
    readonly Dictionary<string, WeakReference<Account>> _known = [];
    readonly HashSet<Account> _changed = [];
    readonly Queue<(long Batch, Action Action)> _waiting = [];
    Account[] _written = [];
    long _batch;

    /// <summary>The disk is full, or broken. What changes is kept in memory, and nobody may be told of it.</summary>
    public bool IsFailing => database.IsFailing;

    /// <summary>How many accounts were read from the disk.</summary>
    public long Reads { get; private set; }

    /// <summary>None when nobody has that name, or when the account is damaged. The log says how.</summary>
    public Account? Load(string uid, out bool isDamaged)
    {
        isDamaged = false;
        if (_known.TryGetValue(uid, out var known) && known.TryGetTarget(out var account)) return account;
        try
        {
            if (database.Read(uid) is not { } stored) return null;
            Reads++;
            account = new(uid, stored.TokenDigest) { Login = stored.Login };
            Fill(account, JsonSerializer.Deserialize<State>(stored.State)!);
        }
        catch (Exception e)
        {
            Logger.Error($"the account of {uid} is damaged, {e.Message}");
            isDamaged = true;
            return null;
        }
        Know(account);
        return account;
    }

    /// <summary>The account of a phone number, if one has it. A damaged one still has its number.</summary>
    public Account? FindByPhone(string phone, out bool isDamaged)
    {
        isDamaged = false;
        if (phone == "") return null;
        var stored = database.FindByPhone(phone);
        var account = Find(login => login.Phone == phone, stored).FirstOrDefault();
        isDamaged = account == null && stored.Count > 0;
        return account;
    }

    /// <summary>Whose stored name is the text, or begins with it; capitals do not matter.</summary>
    public List<string> FindByName(string text, bool isBeginning, int skip, int count) => text == "" ? [] : database.FindByName(text, isBeginning, skip, count);

    /// <summary>The best of a season, as they were stored last.</summary>
    public List<Seasons.Listed> FindBest(int season, int count) => database.FindBest(season, count);

    /// <summary>The accounts that were last used on a device.</summary>
    public List<Account> FindByDevice(string device) => Find(login => login.Device == device, database.FindByDevice(device));

    /// <summary>What is stored may be older than what is in memory.</summary>
    List<Account> Find(Func<Login, bool> fits, List<string> stored) =>
        [.. stored.Select(uid => Load(uid, out _)).OfType<Account>().Concat(_changed).Concat(_written).Where(account => account.Login is { } login && fits(login)).Distinct()];

    static void Fill(Account account, State state)
    {
        foreach (var attribute in account.Type.Attributes)
        {
            if (attribute.Stored && state.Attributes[attribute.Name] is { } value) account.SetAttr(attribute.Name, ToValue(value, attribute.Default.nType));
        }
        foreach (var record in account.Type.Records)
        {
            if (!record.Stored || state.Records[record.Name] is not JsonArray rows) continue;
            foreach (var row in rows) account.AddRow(record.Name, [.. row!.AsArray().Zip(record.Columns, (cell, type) => ToValue(cell!, type))]);
        }
    }

    public void Add(Account account)
    {
        Know(account);
        _changed.Add(account);
    }

    void Know(Account account)
    {
        if (_known.Count >= ManyKnown && _known.Count % ManyKnown == 0)
        {
            foreach (var (uid, known) in _known)
            {
                if (!known.TryGetTarget(out _)) _known.Remove(uid);
            }
        }
        _known[account.Uid] = new(account);
        account.LoginChanged += () => _changed.Add(account);
        account.AttributeChanged += change =>
        {
            if (account.Type.IsStored(change.attrName)) _changed.Add(account);
        };
        account.RecordChanged += change =>
        {
            if (account.Type.IsStored(change.recName)) _changed.Add(account);
        };
    }

    /// <summary>Whether the account would be the same after a crash.</summary>
    public bool IsStored(Account account) => !_changed.Contains(account) && (database.Stored == _batch || !_written.Contains(account));

    /// <summary>Does something when all that has changed so far is stored: at once if nothing waits, else during a later <see cref="Update"/>.</summary>
    public void WhenStored(Action action)
    {
        var batch = _changed.Count > 0 ? _batch + 1 : _batch;
        if (batch <= database.Stored && _waiting.Count == 0) action();
        else _waiting.Enqueue((batch, action));
    }

    /// <summary>Begins to store what has changed, and does what waited for the last time.</summary>
    public void Update()
    {
        if (database.Stored == _batch)
        {
            _written = [];
            if (_changed.Count > 0)
            {
                database.Write([.. _changed.Select(Store)]);
                _written = [.. _changed];
                _changed.Clear();
                _batch++;
            }
        }
        while (_waiting.TryPeek(out var next) && next.Batch <= database.Stored) _waiting.Dequeue().Action();
    }

    /// <summary>Hands over the last changes, before the database ends.</summary>
    public void Flush()
    {
        if (_changed.Count > 0) database.Write([.. _changed.Select(Store)]);
        _changed.Clear();
    }

    sealed record State(JsonObject Attributes, JsonObject Records);

    static StoredAccount Store(Account account) => new(
        account.Uid,
        account.TokenDigest,
        account.GetText(PlayerAttr.name),
        account.GetInt(PlayerAttr.rankSeason),
        account.GetInt(PlayerAttr.rankLevel),
        account.GetInt(PlayerAttr.rankScore),
        JsonSerializer.Serialize(new State(
            new(from attribute in account.Type.Attributes
                where attribute.Stored
                select KeyValuePair.Create(attribute.Name, (JsonNode?)ToJson(account.QueryAttr(attribute.Name)))),
            new(from record in account.Type.Records
                where record.Stored
                select KeyValuePair.Create(record.Name, (JsonNode?)Rows(account.GetRecord(record.Name)!))))),
        account.Login);

    static JsonArray Rows(ObjectRecord record) =>
        [.. Enumerable.Range(0, record.rows).Select(row => new JsonArray([.. record.columnTypes.Select((_, column) => ToJson(record.GetGridValue(row, column)))]))];

    static JsonNode ToJson(VarData value) => value.nType switch
    {
        VarType.Boolean => (bool)value,
        VarType.Double => (double)value,
        VarType.String => (string)value,
        _ => (long)value,
    };

    static VarData ToValue(JsonNode value, VarType type) => type switch
    {
        VarType.Boolean => value.GetValue<bool>(),
        VarType.Int8 => value.GetValue<byte>(),
        VarType.Int32 => value.GetValue<int>(),
        VarType.Int64 => value.GetValue<long>(),
        VarType.Double => value.GetValue<double>(),
        VarType.String => value.GetValue<string>(),
        _ => throw new InvalidDataException($"illegal type of a stored value, {type}"),
    };
}
