namespace Skarn.Server;

/// <summary>
/// Three accounts that the server plays itself, so that friends, chat and teams are there for who plays alone. They are always here, and take
/// a moment for whatever they do.
/// </summary>
sealed class ComputerFriends
{
    /// <summary>Nobody can log in with such a uid.</summary>
    const string Prefix = "pal_";

    /// <summary>On the ladder.</summary>
    const int ScoreForLevel = 60;

    const int ShortestPause = 1000, LongestPause = 3000;

    static readonly (string Uid, string Name, string Signature, int Icon, int Level)[] Friends =
    [
        ("pal_1", "Jellybean", "Always up for a brawl!", 5, 4),
        ("pal_2", "Popsicle",  "I bring the sprinkles.", 6, 7),
        ("pal_3", "Pancake",   "Slow, but sweet.",       3, 12),
    ];

    readonly Lobby _lobby;
    readonly List<(long Time, Action Action)> _plans = [];

    public ComputerFriends(Lobby lobby)
    {
        _lobby = lobby;
        Accounts = [.. Friends.Select(friend => Find(friend.Uid) ?? Create(friend)).OfType<Account>()];
    }

    /// <summary>Those whose accounts are not damaged. Held, as they are asked for often.</summary>
    public IReadOnlyList<Account> Accounts { get; }

    public static bool Is(string uid) => uid.StartsWith(Prefix, StringComparison.Ordinal);

    Account? Find(string uid) => _lobby.FindAccount(uid);

    Account? Create((string Uid, string Name, string Signature, int Icon, int Level) friend)
    {
        // A damaged one may still be mended.
        if (_lobby.Accounts.Load(friend.Uid, out var isDamaged) != null || isDamaged) return null;
        var account = new Account(friend.Uid, []);
        account.SetAttr(PlayerAttr.name, friend.Name);
        account.SetAttr(PlayerAttr.signature, friend.Signature);
        account.SetAttr(PlayerAttr.iconIndex, friend.Icon);
        account.SetAttr(PlayerAttr.level, friend.Level);
        account.EnterSeason(_lobby.Seasons.Current);
        account.SetRankScore(ScoreForLevel * friend.Level);
        foreach (var hero in Heroes.First) account.AddHero(hero);
        _lobby.Accounts.Add(account);
        return account;
    }

    /// <summary>Does something after 1 to 3 seconds, as a person would. Look again then whether it still makes sense.</summary>
    public void Later(Action action) => _plans.Add((_lobby.Now + Random.Shared.Next(ShortestPause, LongestPause), action));

    public void Update()
    {
        // They may plan anew.
        var due = _plans.FindAll(plan => plan.Time <= _lobby.Now);
        _plans.RemoveAll(plan => plan.Time <= _lobby.Now);
        foreach (var (_, action) in due) action();
    }
}
