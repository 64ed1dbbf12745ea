using System.Diagnostics;

namespace Skarn.Server;

/// <summary>
/// All accounts, of which only those in use are in memory. Whatever changes until <see cref="Update"/> is stored together, so that no crash
/// parts a gift that has left its giver from its receiver.
/// </summary>
sealed class AccountStore(Database database)
{
    const int ManyKnown = 1000;

    /// <summary>Battles do not wait for longer until all have heard of what is stored.</summary>
    static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(2);

    static readonly long LongestPause = Stopwatch.Frequency / 20;

    // One object for each, as long as anybody has it: two would overwrite each other's changes.
    readonly Dictionary<string, WeakReference<Account>> _known = [];
    readonly Dictionary<Account, AccountState> _changed = [];
    readonly Queue<(long Batch, Action Action)> _waiting = [];
    readonly Queue<(long Batch, Action<bool> Action)> _unsettled = [];
    Account[] _written = [];
    long _batch, _nextCopy;

    /// <summary>The disk is full, or broken. What changes is kept in memory, and nobody may be told of it.</summary>
    public bool IsFailing => database.IsFailing;

    /// <summary>How often the disk had to tell of an account, or that there is none.</summary>
    public long Reads { get; private set; }

    /// <summary>None when nobody has that name, or when the account is damaged. The log says how.</summary>
    public Account? Load(string uid, out bool isDamaged)
    {
        isDamaged = false;
        if (_known.TryGetValue(uid, out var known) && known.TryGetTarget(out var account)) return account;
        try
        {
            Reads++;
            if (database.Read(uid) is not { } stored) return null;
            account = new(uid, stored.TokenDigest) { Login = stored.Login };
            Know(account, AccountState.Read(stored.State, account));
            return account;
        }
        catch (Exception e)
        {
            Logger.Error($"the account of {uid} is damaged, {Database.Explain(e)}");
            isDamaged = true;
            return null;
        }
    }

    /// <summary>The account of a phone number, if one has it. A damaged one still has its number.</summary>
    public Account? FindByPhone(string phone, out bool isDamaged)
    {
        isDamaged = false;
        if (phone == "") return null;
        var stored = database.FindByPhone(phone);
        var account = Find(login => login.Phone == phone, stored);
        isDamaged = account == null && stored.Count > 0;
        return account;
    }

    /// <summary>Whose stored name is the text, or begins with it; capitals do not matter.</summary>
    public List<string> FindByName(string text, bool isBeginning, int skip, int count) => text == "" ? [] : database.FindByName(text, isBeginning, skip, count);

    /// <summary>The best of a season, as they were stored last. For any thread.</summary>
    public List<Seasons.Listed> FindBest(int season, int count) => database.FindBest(season, count);

    /// <summary>The accounts that were last used on a device, up to a number. Guests come first: who has a phone gets in without the device. Players of other services are left out.</summary>
    public IEnumerable<(string Uid, string Phone, bool HasPassword)> FindByDevice(string device, int most)
    {
        // What is stored may be older than what is in memory.
        var recent = _changed.Keys.Concat(_written).Where(static account => account.Login != null).Distinct().ToDictionary(static account => account.Uid, static account => account.Login);
        return database.FindByDevice(device, most).Where(stored => !recent.ContainsKey(stored.Uid))
            .Concat(from known in recent where known.Value.Device == device && !known.Value.IsOfService select (known.Key, known.Value.Phone, known.Value.Password != ""))
            .OrderBy(static known => known.Phone != "").Take(most);
    }

    /// <summary>The guest of a device, if it has one. When his account is damaged he must not begin anew.</summary>
    public Account? FindGuest(string device, out bool isDamaged)
    {
        var stored = database.FindGuests(device);
        var account = Find(login => login.Device == device && login.Phone == "", stored);
        isDamaged = account == null && stored.Exists(IsDamaged);
        return account;
    }

    /// <summary>An account of the command line that nobody has logged in to over the web.</summary>
    public Account? FindWithoutLogin(string uid, out bool isDamaged)
    {
        var account = Load(uid, out isDamaged);
        isDamaged = isDamaged && !database.HasLogin(uid);
        return account is { Login: null } ? account : null;
    }

    bool IsDamaged(string uid)
    {
        Load(uid, out var isDamaged);
        return isDamaged;
    }

    /// <summary>The first that fits. What is stored may be older than what is in memory.</summary>
    Account? Find(Func<Login, bool> fits, List<string> stored) =>
        stored.Select(uid => Load(uid, out _)).OfType<Account>().Concat(_changed.Keys).Concat(_written).FirstOrDefault(account => account.Login is { } login && fits(login));

    public void Add(Account account)
    {
        var state = new AccountState(account);
        Know(account, state);
        _changed.Add(account, state);
    }

    void Know(Account account, AccountState state)
    {
        if (_known.Count >= ManyKnown && _known.Count % ManyKnown == 0)
        {
            foreach (var (uid, known) in _known)
            {
                if (!known.TryGetTarget(out _)) _known.Remove(uid);
            }
        }
        _known[account.Uid] = new(account);
        account.LoginChanged += Note;
        account.AttributeChanged += change =>
        {
            if (change.newValue != change.oldValue && account.Type.IsStored(change.attrName)) Note();
        };
        account.RecordChanged += change =>
        {
            if (account.Type.IsStored(change.recName)) Note();
        };

        void Note() => _changed[account] = state;
    }

    /// <summary>Whether the account would be the same after a crash.</summary>
    public bool IsStored(Account account) => !_changed.ContainsKey(account) && (database.Stored == _batch || !_written.Contains(account));

    /// <summary>Does something when all that has changed so far is stored: at once if nothing waits, else during a later <see cref="Update"/>.</summary>
    public void WhenStored(Action action)
    {
        if (LastBatch <= database.Stored && _waiting.Count == 0) action();
        else _waiting.Enqueue((LastBatch, action));
    }

    /// <summary>The same, but no later than it turns out that nothing can be stored. The action is told which, and may take back what has changed.</summary>
    public void WhenSettled(Action<bool> action)
    {
        if (LastBatch <= database.Stored && _unsettled.Count == 0) action(true);
        else _unsettled.Enqueue((LastBatch, action));
    }

    /// <summary>The one with which all is stored that has changed so far.</summary>
    long LastBatch => _changed.Count > 0 ? _batch + 1 : _batch;

    /// <summary>Begins to store what has changed, and does what waited for the last time.</summary>
    public void Update()
    {
        var start = Stopwatch.GetTimestamp();
        while (_unsettled.TryPeek(out var first) && (first.Batch <= database.Stored || IsFailing)) _unsettled.Dequeue().Action(first.Batch <= database.Stored);
        if (database.Stored == _batch)
        {
            _written = [];
            if (_changed.Count > 0 && start >= _nextCopy)
            {
                database.Write([.. _changed.Select(Copy)]);
                _written = [.. _changed.Keys];
                _changed.Clear();
                _batch++;
                // Who changes all the time is copied less often the more there are: it takes a tenth of the thread's time at most.
                var end = Stopwatch.GetTimestamp();
                _nextCopy = end + Math.Min(9 * (end - start), LongestPause);
                start = end;
            }
        }
        while (_waiting.TryPeek(out var next) && next.Batch <= database.Stored && Stopwatch.GetElapsedTime(start) < Turn) _waiting.Dequeue().Action();
    }

    /// <summary>Hands over the last changes, before the database ends.</summary>
    public void Flush()
    {
        if (_changed.Count > 0) database.Write([.. _changed.Select(Copy)]);
        _changed.Clear();
    }

    static StoredAccount Copy(KeyValuePair<Account, AccountState> changed)
    {
        var (account, state) = changed;
        return new(account.Uid, account.TokenDigest, account.GetText(PlayerAttr.name), account.GetInt(PlayerAttr.rankSeason), account.GetInt(PlayerAttr.rankLevel), account.GetInt(PlayerAttr.rankScore), state.Take(), account.Login);
    }
}
