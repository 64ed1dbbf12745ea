namespace Skarn.Server.Tests;

public sealed class AchievementTests : IDisposable
{
    const int FirstBattle = 1, TenKills = 10, FirstMvp = 20, Rookie = 1;

    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>What the server says to it, the answer last.</summary>
    string[] Claim(TestPlayer player, int achievement)
    {
        var heard = player.Heard.Count;
        player.Custom(ClientCustom.achievement, achievement);
        _game.Until(() => player.Heard.Count > heard && player.Heard[^1].StartsWith("achievement "));
        return [.. player.Heard.Skip(heard)];
    }

    [Fact]
    public void What_a_battle_brings_is_given_once_and_its_title_is_worn_in_the_next()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        Assert.Equal([$"achievement {FirstBattle},False"], Claim(anna, FirstBattle));

        _game.Fight(anna, ben);
        _game.Play(20);
        var result = new BattleResult { battleType = "Vantri", mvp = "anna", items = [new() { uid = "anna", kill = 12 }, new() { uid = "ben", kill = -7 }] }.ToJson();
        foreach (var player in (TestPlayer[])[anna, ben]) player.Net.Sender.frameResult(result);
        _game.PlayToEnd(anna);
        _game.Until(() => (int)anna.Me!.QueryAttr(PlayerAttr.battleKills) == 12 && (int)anna.Me.QueryAttr(PlayerAttr.battleMvpTimes) == 1);
        Assert.Equal(0, (int)ben.Me!.QueryAttr(PlayerAttr.battleKills));
        foreach (var player in (TestPlayer[])[anna, ben]) player.Net.Sender.leaveBattle();
        _game.Until(() => anna.Room == null && ben.Room == null);

        // Not hers yet.
        anna.Custom(ClientCustom.title, "setPlayerTitle", Rookie);
        Assert.Equal([$"ObtainItemNoyice TitleRookie,1,{(int)VisualType.toolItem},,Gold,50,{(int)VisualType.capital},", $"achievement {FirstBattle},True"], Claim(anna, FirstBattle));
        Assert.Equal(0, (int)anna.Me!.QueryAttr(PlayerAttr.displayTitle));
        // As if the answer had been lost.
        Assert.Equal([$"achievement {FirstBattle},True"], Claim(anna, FirstBattle));
        Assert.All([TenKills, FirstMvp], reached => Assert.Equal(($"achievement {reached},True", $"achievement {reached},False"), (Claim(anna, reached)[^1], Claim(ben, reached)[^1])));

        anna.Custom(ClientCustom.title, "setPlayerTitle", Rookie);
        _game.Until(() => (int)anna.Me!.QueryAttr(PlayerAttr.displayTitle) == Rookie);
        _game.Fight(anna, ben);
        Assert.Equal((Rookie, 0), ((int)ben.Cell("anna", BattleRecColumn.title), (int)ben.Cell("ben", BattleRecColumn.title)));
    }

    [Fact]
    public void Heroes_skins_levels_and_talents_count_as_well()
    {
        var gina = _game.Enter("gina");
        string Reached() => string.Join(' ', ((int[])[30, 31, 32, 33, 40, 41, 50, 51, 52, 53, 60, 61]).Where(id => Claim(gina, id)[^1].EndsWith("True")));
        Assert.Equal("", Reached());

        gina.Custom(ClientCustom.GMInput, "player", "give", "HeroPlum", 1, "HeroPuff", 1, "HeroZest", 1, "SkinBao", 1, "Experience", 6000);
        gina.Custom(ClientCustom.upgradePlayerTalent, 1);
        Assert.Equal("30 31 40 50 51 60", Reached());
    }
}
