namespace Skarn.Server;

/// <summary>What happens before the battle: players choose heroes and load, computer players take the free places.</summary>
sealed partial class Room
{
    /// <summary>How the uids of computer players begin.</summary>
    public const string BotUid = "ai_";

    static readonly string[] BotNames =
    [
        "Toffee", "Nougat", "Truffle", "Wafer", "Sherbet", "Biscotti", "Caramel", "Churro", "Macaroon", "Brittle", "Pudding", "Sprinkle",
        "Cocoa", "Fudge", "Meringue", "Waffle", "Gumdrop", "Praline", "Strudel", "Cinnamon", "Marzipan", "Licorice", "Donut", "Butterscotch",
    ];

    void AddBots(Fighter[] friends)
    {
        // Two of a name could not be told apart.
        var people = _members.Select(static member => member.Player.Account).Concat(friends.Select(static friend => friend.Account));
        var taken = people.Select(static account => account.GetText(PlayerAttr.name));
        string[] names = [.. BotNames.Except(taken, StringComparer.OrdinalIgnoreCase)];
        Random.Shared.Shuffle(names);
        var index = _members.Count;
        for (var group = 0; group < _kind.Groups; group++)
        {
            var players = _members.Count(member => member.Group == group);
            var own = new Queue<Account>(friends.Where(friend => friend.Group == group).Select(static friend => friend.Account));
            for (; players < _kind.GroupPlayers; players++, index++)
            {
                // The battle names them so too.
                var uid = $"{BotUid}{group}_{index}";
                var friend = own.Count > 0 ? own.Dequeue() : null;
                if (friend != null) _friends[uid] = friend.Uid;
                // Friends play the hero of their portrait.
                var hero = Heroes.All.FirstOrDefault(hero => hero.Index == friend?.GetInt(PlayerAttr.iconIndex), Heroes.All[Random.Shared.Next(Heroes.All.Length)]);
                _room.AddRow(RoomRec.battle_ai_rec,
                    group, uid, friend?.GetText(PlayerAttr.name) ?? names[index % names.Length], friend?.GetInt(PlayerAttr.iconIndex) ?? hero.Index, friend?.GetInt(PlayerAttr.level) ?? 1,
                    0, 0, true, hero.Index, Random.Shared.GetItems(hero.Skins, 1)[0], 100, true);
            }
        }
    }

    int Get(Member member, BattleRecColumn column) => _room.GetInt(RoomRec.battle_rec, member.Index, column);

    void Set(Member member, BattleRecColumn column, VarData value) => _room.UpdateRecordGrid(RoomRec.battle_rec, member.Index, (int)column, value);

    public void SelectHero(Player player, int hero)
    {
        var isAllowed = player.Account.HasHero(hero) || (_lobby.Settings.LendsHeroes && Array.Exists(Heroes.All, each => each.Index == hero));
        if (State == BattleState.selectHero && isAllowed) SetHero(Find(player), hero);
    }

    void SetHero(Member member, int hero)
    {
        Set(member, BattleRecColumn.hero, hero);
        // A hero who is not the player's own comes as everybody knows him.
        Set(member, BattleRecColumn.skin, Math.Max(1, member.Player.Account.GetHero(hero, PlayerHeroRecColumn.skinIndex)));
    }

    public void SelectSkin(Player player, int skin)
    {
        var member = Find(player);
        if (State is BattleState.selectHero or BattleState.selectSkin && player.Account.HasSkin(Get(member, BattleRecColumn.hero), skin))
            Set(member, BattleRecColumn.skin, skin);
    }

    public void SetReady(Player player, bool isReady)
    {
        var member = Find(player);
        if (State == BattleState.selectHero && Get(member, BattleRecColumn.hero) >= 0) Set(member, BattleRecColumn.ready, isReady);
    }

    void ChooseForTheUndecided()
    {
        foreach (var member in _members)
        {
            // Nobody enters a battle without a hero, whatever has become of his own.
            if (Get(member, BattleRecColumn.hero) < 0) SetHero(member, Heroes.All.FirstOrDefault(hero => member.Player.Account.HasHero(hero.Index), Heroes.All[0]).Index);
        }
    }

    public void SetProgress(Player player, int progress) => Set(Find(player), BattleRecColumn.progress, Math.Clamp(progress, 0, 100));

    /// <summary>Also during the battle, while a client catches up.</summary>
    public void SetFinish(Player player, bool hasFinished) => Set(Find(player), BattleRecColumn.finish, hasFinished);
}
