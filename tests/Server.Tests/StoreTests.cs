using System.Text.Json;

namespace Skarn.Server.Tests;

/// <summary>What players own at first, buy, and raise.</summary>
public sealed class StoreTests : IDisposable
{
    const int FreeGems = 101, Experience = 401, Gems = 201, AnyExperience = 203, Pepper = 301, Frost = 324;

    readonly TestGame _game = new();

    // A game master, who can give herself money.
    readonly TestPlayer _gina;

    public StoreTests() => _gina = _game.Enter("gina");

    public void Dispose() => _game.Dispose();

    long _serial;

    string Ask(params VarData[] question)
    {
        var start = $"{++_serial} ";
        _gina.Rpc(ClientRpc.onlineStore, _serial, question);
        _game.Until(() => _gina.Heard.Exists(heard => heard.StartsWith(start)));
        return _gina.Heard.First(heard => heard.StartsWith(start))[start.Length..];
    }

    /// <summary>With what the client says of the good, of which only the price counts, and only as what its player has seen.</summary>
    string Buy(int good, int price, int amount = 1) => Ask("buyItem", good, "Gold", 9999, 0, price, amount, 1);

    void Give(string item, int amount)
    {
        var heard = _gina.Heard.Count;
        _gina.Custom(ClientCustom.GMInput, "player", "give", item, amount);
        _game.Until(() => _gina.Heard.Count > heard);
    }

    int Hero(int hero, PlayerHeroRecColumn column) => (int)_gina.Me!.QueryRecordGridValue(PlayerRec.player_hero_rec, _gina.Me.FindRecordRow(PlayerRec.player_hero_rec, 0, hero), (int)column);

    long Has(CapitalType type) => (long)_gina.Me!.QueryAttr(CapitalName.Get(type));

    [Fact]
    public void Who_buys_everything_has_every_hero_and_skin()
    {
        using var store = JsonDocument.Parse(Ask("queryInfo")["True,".Length..]);
        string[] items = [.. store.RootElement.GetProperty("items").EnumerateArray().Select(static good => good[2].GetString()!)];
        // Nothing is given when one of them does not exist. A notice has room for 31 things.
        foreach (var some in items.Chunk(20))
        {
            var heard = _gina.Heard.Count;
            _gina.Custom(ClientCustom.GMInput, ["player", "give", .. some.SelectMany(static item => (VarData[])[item, 1])]);
            _game.Until(() => _gina.Heard.Skip(heard).Any(static heard => heard.StartsWith("ObtainItemNoyice")));
        }

        var content = typeof(GameServer).Assembly;
        foreach (var path in content.GetManifestResourceNames().Where(static path => path.StartsWith("roles/")))
        {
            using var role = JsonDocument.Parse(content.GetManifestResourceStream(path)!);
            var skins = role.RootElement.GetProperty("skinDatas").EnumerateArray().Aggregate(0, static (bits, skin) => bits | 1 << (skin.GetProperty("index").GetInt32() - 1));
            Assert.Equal((path, skins), (path, Hero(role.RootElement.GetProperty("roleIndex").GetInt32(), PlayerHeroRecColumn.skinBit)));
        }
    }

    [Fact]
    public void Heroes_and_skins_are_sold_once_for_the_price_that_the_player_has_seen()
    {
        Assert.Equal([1, 2, 3], _gina.Me!.QueryRecordColValues(PlayerRec.player_hero_rec, 0)!.Select(static hero => (int)hero));
        Give("Gold", 449);
        Give("Gems", 200);
        Assert.Equal("False,StoreTooExpensive", Buy(Pepper, 450));
        Give("Gold", 451);
        Assert.Equal("False,StoreHasChanged", Buy(Pepper, 1));
        Assert.Equal("False,StoreHasChanged", Buy(999, 0));
        Assert.Equal("False,StoreNeedsHero", Buy(Frost, 80));
        Assert.Equal("False,StoreSoldOut", Buy(Pepper, 450, amount: 2));
        Assert.Equal("False,StoreSoldOut", Buy(Pepper, 450, amount: -1));

        Assert.Equal("True,succeed", Buy(Pepper, 450));
        Assert.Equal("False,StoreSoldOut", Buy(Pepper, 450));
        Assert.Equal("True,succeed", Buy(Frost, 80));
        _game.Until(() => _gina.Heard.Contains("ObtainItemNoyice 4-2,1,2,"));
        Assert.Equal((450, 120), (Has(CapitalType.gold), Has(CapitalType.nobind)));
        Assert.Equal((1, 0b11), (Hero(4, PlayerHeroRecColumn.hasHero), Hero(4, PlayerHeroRecColumn.skinBit)));

        _game.Restart();
        Assert.Equal(4, _game.Enter("gina").Me!.GetRecordRows(PlayerRec.player_hero_rec));
    }

    /// <summary>Letters to everybody can hold any of them.</summary>
    [Theory]
    [InlineData("HeroPepper", "4-1,1,1,,Gold,450,7,HeroPepper")]
    [InlineData("SkinFrost", "4-2,1,2,,Gems,80,7,SkinFrost")]
    [InlineData("TitleRookie", "TitleRookie,1,5,,Gems,20,7,TitleRookie")]       // not for sale
    [InlineData("PortraitPuff", "Gems,40,7,PortraitPuff")]                               // everybody has it
    public void What_nobody_has_twice_is_worth_its_price_the_second_time(string item, string notice)
    {
        Give(item, 2);
        Assert.Equal("ObtainItemNoyice " + notice, _gina.Heard[^1]);
    }

    [Fact]
    public void Experience_for_a_hero_whom_the_player_lacks_is_for_another()
    {
        Give("ExperiencePlum", 50);
        _game.Until(() => _gina.Heard.Contains("selectHasHero HeroExperience,50"));
    }

    [Fact]
    public void Nobody_pays_for_experience_that_no_hero_can_use()
    {
        _gina.Custom(ClientCustom.GMInput, "player", "record", "clear", PlayerRec.player_hero_rec);
        Give("Gems", 40);
        Assert.Equal("False,StoreHeroIsGrown", Buy(AnyExperience, 40));
    }

    [Fact]
    public void A_new_day_brings_new_goods_and_a_new_week_more()
    {
        Give("Gold", 5000);
        ChangeDate("2026-06-08T06:00");     // a Monday
        Assert.Equal("True,succeed", Buy(FreeGems, 0));
        Assert.Equal("False,StoreSoldOut", Buy(FreeGems, 0));
        Assert.Equal("True,succeed", Buy(Gems, 500, amount: 2));

        ChangeDate("2026-06-09T06:00");
        Assert.Equal("True,succeed", Buy(FreeGems, 0));
        Assert.Equal("False,StoreSoldOut", Buy(Gems, 500));
        _game.Date = DateTime.Parse("2026-06-10T05:59");
        Assert.Equal("False,StoreSoldOut", Buy(FreeGems, 0));

        ChangeDate("2026-06-15T06:00");
        Assert.Equal("True,succeed", Buy(Gems, 500));
        Assert.Equal(5 + 40 + 5 + 20, Has(CapitalType.nobind));
    }

    /// <summary>The player hears of the new day.</summary>
    void ChangeDate(string date)
    {
        _gina.Heard.Clear();
        _game.Date = DateTime.Parse(date);
        _game.Until(() => _gina.Heard.Contains("onlineStore needRefresh"));
    }

    [Fact]
    public void Heroes_rise_when_they_have_the_experience_and_the_player_the_money()
    {
        Give("Gold", 359);
        _gina.Custom(ClientCustom.hero, "upgrade", 3);
        Assert.Equal("True,succeed", Buy(Experience, 120));
        Assert.Equal("True,succeed", Buy(Experience, 120));
        Assert.Equal((0, 100), (Hero(3, PlayerHeroRecColumn.level), Hero(3, PlayerHeroRecColumn.exp)));

        _gina.Custom(ClientCustom.hero, "upgrade", 3);
        _game.Until(() => Hero(3, PlayerHeroRecColumn.level) == 1);
        Assert.Equal((50, 19), (Hero(3, PlayerHeroRecColumn.exp), Has(CapitalType.gold)));

        // Each of them lacks something.
        Give("ExperienceMochi", 50);
        _gina.Custom(ClientCustom.hero, "upgrade", 3);
        Give("Gold", 981);
        Give("ExperienceCrumb", 49);
        _gina.Custom(ClientCustom.hero, "upgrade", 1);
        _gina.Custom(ClientCustom.hero, "upgrade", 4);
        Ask("queryInfo");
        Assert.Equal((1, 100, 0), (Hero(3, PlayerHeroRecColumn.level), Hero(3, PlayerHeroRecColumn.exp), Hero(1, PlayerHeroRecColumn.level)));
        Assert.Equal(1000, Has(CapitalType.gold));
    }

    [Fact]
    public void Experience_waits_until_the_player_has_chosen_a_hero()
    {
        Give("Gems", 40);
        Assert.Equal("True,succeed", Buy(AnyExperience, 40));
        _game.Until(() => _gina.Heard.Contains("selectHasHero HeroExperience,200"));
        _gina.Net.Sender.DialogResult(_gina.Decision, -1);
        _gina.Heard.Clear();
        Ask("queryInfo");
        _game.Until(() => _gina.Heard.Contains("selectHasHero HeroExperience,200"));
        for (var i = 0; i < 2; i++) _gina.Net.Sender.DialogResult(_gina.Decision, 3);
        _game.Until(() => _gina.Heard.Contains("ObtainItemNoyice 3-1,200,4,"));

        _gina.Heard.Clear();
        Ask("queryInfo");
        Assert.Equal(200, Hero(3, PlayerHeroRecColumn.exp));
        Assert.DoesNotContain(_gina.Heard, static heard => heard.StartsWith("selectHasHero"));
    }

    [Fact]
    public void Players_fight_as_their_own_heroes_who_learn_from_it()
    {
        _gina.Custom(ClientCustom.queue, "queue", "Vantri");
        _game.Until(() => _gina.QueueState == QueueState.matching);
        _game.Advance(10_000);
        _game.Until(() => _gina.State == BattleState.selectHero);
        _gina.Net.Sender.selectHero(2);
        _gina.Net.Sender.selectHero(5);
        _gina.Net.Sender.selectReady(true);
        _game.Until(() => (bool)_gina.Cell(BattleRecColumn.ready));
        Assert.Equal(2, (int)_gina.Cell(BattleRecColumn.hero));

        _game.Advance(5_000);
        _game.Until(() => _gina.State == BattleState.loading);
        _gina.Net.Sender.loadFinish(true);
        _game.Until(() => _gina.State == BattleState.waitStart);
        _game.Advance(1000);
        _game.Until(() => _gina.State == BattleState.running);
        _game.Play(20);
        var result = new BattleResult { battleType = "Vantri" };
        result.AddItem(new() { uid = "gina", name = "gina", hero = 2, skin = 1, score = 1 });
        _gina.Net.Sender.frameResult(result.ToJson());
        _game.Until(() => _gina.Heard.Exists(static heard => heard.StartsWith("battleReward") && heard.EndsWith(",Gold,30")));
        Assert.Equal(20, Hero(2, PlayerHeroRecColumn.exp));
    }

    [Fact]
    public void Who_has_no_hero_gets_one_for_the_battle()
    {
        _gina.Custom(ClientCustom.GMInput, "player", "record", "clear", PlayerRec.player_hero_rec);
        _game.Fight(_gina);
        Assert.Equal((1, 1), ((int)_gina.Cell(BattleRecColumn.hero), (int)_gina.Cell(BattleRecColumn.skin)));
    }
}
