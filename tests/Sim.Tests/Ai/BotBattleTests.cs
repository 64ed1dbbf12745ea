using static Skarn.Sim.RoleSkillConfig.UIBulletID;

namespace Skarn.Sim.Tests;

public sealed class BotBattleTests
{
    /// <summary>After a change of the rules or the sample, try 20: that takes a minute.</summary>
    const int Seeds = 2;

    [Theory]
    [InlineData(BattleType.Vantri)]
    [InlineData(BattleType.VantriDouble)]
    [InlineData(BattleType.VantriCamp)]
    [InlineData(BattleType.VantriEscape)]
    public void Bots_look_alive(BattleType type)
    {
        for (var seed = 1; seed <= Seeds; seed++)
        {
            var battle = new BotBattle(type, seed);
            Assert.True(battle.Ended);
            Assert.Empty(battle.Errors);
            Assert.True(battle.Bots.Max(bot => bot.Kills) * 4 <= battle.Bots.Sum(bot => bot.Kills) * 3, $"one bot killed nearly all, seed {seed}");
            foreach (var bot in battle.Bots)
            {
                Assert.True(bot.Moving * 4 > bot.Alive, $"{bot.Id} moved for {bot.Moving} of {bot.Alive} ms, seed {seed}");
                Assert.True(bot.LongestRest <= 10000, $"{bot.Id} stood still for {bot.LongestRest} ms, seed {seed}");
                Assert.True(bot.Hits > 0, $"{bot.Id} hit nobody, seed {seed}");

                // In the escape mode some fall before they have seen much.
                if (bot.Alive < 60000) continue;
                Assert.True(bot.Items > 0, $"{bot.Id} picked up nothing, seed {seed}");
                Assert.Empty(new[] { (int)skillAttack, (int)skill1, (int)skillBig }.Except(bot.Buttons));
            }
        }
    }
}
