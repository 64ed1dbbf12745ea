/*
 * Checks what a hero's level is worth in battle, by letting TwoHeroes play a plain hero beside a
 * raised one and querying the engine for both. One test compares attributes with the role table,
 * the other adds experience during the battle.
 */
using Skarn.Client;
using Skarn.Sim;

namespace Skarn.Scenarios;

public sealed class HeroLevelTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    public void Heroes_have_in_battle_what_their_window_says_of_their_level(int level)
    {
        using var heroes = new TwoHeroes();
        var said = RoleConfigDatabase.GetRole(TwoHeroes.Mochi)!.levelBseProps[level];
        heroes.Compare(new(1, "raised", TwoHeroes.Mochi) { HeroLevel = level }, (engine, plain, raised) =>
        {
            // The plain hero does not enter this comparison; he serves the next line, which shows
            // that the level raised the health at all.
            Assert.Equal((said.baseAttack, said.baseMaxHp, said.baseSpeed), (Get(Attr.attack), Get(Attr.maxHp), Get(Attr.speed)));
            Assert.True(Get(Attr.maxHp) > (int)engine.QueryAttr(plain, Attr.maxHp));

            int Get(string value) => (int)engine.QueryAttr(raised, value);
        });
    }

    /// <summary>Good players are there after two minutes, and their score stood still from then on.</summary>
    [Fact]
    public void Who_is_at_the_top_level_of_a_battle_goes_on_collecting()
    {
        using var heroes = new TwoHeroes();
        heroes.Compare(new(1, "raised", TwoHeroes.Mochi), static (engine, _, player) =>
        {
            var levels = (PlayerUpgradeManager)ISimLogicManage.Instance!.GetLogic(nameof(PlayerUpgradeManager))!;
            levels.AddExp(player, 5000);
            // Read after the 5000 that lead to level 10, so that only the next 10 count: they must
            // leave the level at 10 and add 10 to the score.
            var score = (int)engine.QueryAttr(player, Attr.propItem);
            levels.AddExp(player, 10);
            Assert.Equal((10, score + 10), ((int)engine.QueryAttr(player, Attr.playerLevel), (int)engine.QueryAttr(player, Attr.propItem)));
        });
    }
}
