namespace Skarn.Server;

/// <summary>Lets the ladder's seasons begin and end, and knows the best players of the present one.</summary>
sealed class Seasons(Lobby lobby)
{
    const int MostListed = 100;

    /// <summary>What the best computer player has at the end of a season, and the last one.</summary>
    const int BestScore = 3180, LeastScore = 90;

    /// <summary>They are there so that nobody is alone on the list, and can be reached. Best first.</summary>
    static readonly string[] ComputerPlayers =
    [
        "Sugar Queen", "Frostbite", "BearHug", "Popsicle Pete", "Cloud Nine", "Nougatine", "Berry White", "Sir Crumbs", "Honeybun", "Lollipop Lou",
        "Fizzwhiz", "Choco Chip", "Mister Mint", "Cherry Bomb", "Peach Fuzz", "Sweet Tooth", "Tangerine", "Candy Floss", "Ginger Snap", "Rocky Road",
        "Plum Pudding", "Jam Session", "Melon Baller", "Snickerdoodle", "Apple Jack", "Coconutty", "Mango Tango", "Pop Tart", "Syrup Sam", "Rolly Polly",
    ];

    /// <summary>A player of the list. Computer players have no uid, as nobody can be friends with them.</summary>
    public sealed record Listed(string Uid, string Name, int Icon, int Score);

    readonly Round<Player> _beginning = new(player => lobby.Seasons.Bring(player.Account));

    public int Current { get; private set; } = Ranks.SeasonOn(lobby.LocalTime);

    public void Update()
    {
        if (lobby.Accounts.IsFailing) return;
        if (Ranks.SeasonOn(lobby.LocalTime) is var season && season != Current)
        {
            Current = season;
            _beginning.Begin(lobby.Players);
        }
        _beginning.Update();
    }

    /// <summary>
    /// Whoever was away when the season began finds himself in it. To be called before anybody looks at the account. A letter brings
    /// the prizes that were won in the last one but not taken.
    /// </summary>
    public void Bring(Account? account)
    {
        if (lobby.Accounts.IsFailing || account == null || account.GetInt(PlayerAttr.rankSeason) == Current) return;
        var prizes = account.EnterSeason(Current);
        if (prizes.Count > 0 && !ComputerFriends.Is(account.Uid)) lobby.Letters.WriteSeasonPrize(account, prizes);
    }

    /// <summary>The best of the present season. The computer players rise with it. For any thread.</summary>
    public IEnumerable<Listed> ListBest()
    {
        var part = Ranks.PartOver(Current, lobby.LocalTime);
        var computers = ComputerPlayers.Select((name, index) =>
        {
            var last = BestScore - (BestScore - LeastScore) * index / (ComputerPlayers.Length - 1);
            var first = Math.Min(last, Ranks.MostKept) / 2;
            return new Listed("", name, Heroes.All[index % Heroes.All.Length].Index, first + (int)((last - first) * part));
        });
        // Whoever has as much as a computer player stands before it.
        return lobby.Accounts.FindBest(Current, MostListed).Concat(computers).OrderByDescending(static listed => listed.Score).Take(MostListed);
    }
}
