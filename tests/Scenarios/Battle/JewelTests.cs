using Skarn.BattleRunner;
using Skarn.Client;
using Skarn.Foundation;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Scenarios;

public sealed class JewelTests : IDisposable
{
    const int Mochi = 3;

    readonly string _folder = AppFolders.Data = Directory.CreateTempSubdirectory("skarn-").FullName;
    readonly GameContent _content = new();

    public void Dispose()
    {
        _content.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Two players begin a battle with the same hero. What the second has more is the sum that the window of jewels shows.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void Heroes_have_in_battle_what_their_plan_says(int level)
    {
        var jewels = new JewelInstance(JewelDatabase.current);
        var plan = jewels.equips.Get(0)!;
        foreach (var slot in plan.slots)
        {
            var fitting = jewels.bag.GetJewels(jewel => jewel.data.type == slot.type && jewel.data.level == level);
            plan.SetJewel(slot.index, fitting[slot.index % fitting.Length]);
        }
        plan.Count();
        Assert.True(plan.allJewelProperties.Count >= 10);

        var battle = BotBattle.Create(BattleType.Vantri, players: 2, seed: 1, _content.Heroes);
        var writer = new FrameWriter();
        writer.Add(new BeginRecord
        {
            TotalFrame = 2,
            Players = [new(0, "plain", Mochi), new(1, "adorned", Mochi) { Jewels = [.. plan.slots.Select(static slot => slot.jewel!.data.ID)] }],
        });
        battle.SetFrames([writer.TakeFrame(), [], [], []], "");
        var run = new BattleRun(_content, battle, digests: false, afterFrame: frame =>
        {
            if (frame == 0) Compare(ISimEngine.Instance!, plan);
        });
        Assert.Empty(run.Errors);
    }

    static void Compare(ISimEngine engine, JewelEquip plan)
    {
        var players = engine.GetObjectsByLogicType(LogicType.player)!;
        var (plain, adorned) = (players[0], players[1]);
        foreach (var (property, _, sum) in plan.allJewelProperties)
        {
            var (expected, value) = property switch
            {
                JewelPropertyType.AttackMul => (Get(plain, Attr.attack) * (100 + sum) / 100, Attr.attack),
                JewelPropertyType.MaxHpMul => (Get(plain, Attr.maxHp) * (100 + sum) / 100, Attr.maxHp),
                JewelPropertyType.SpeedMul => (Get(plain, Attr.speed) * (100 + sum) / 100, Attr.speed),
                JewelPropertyType.VaMul => (sum, Attr.exVaMul),
                JewelPropertyType.VaDamageMul => (sum, Attr.exVaDamageMul),
                JewelPropertyType.MoveRecoverHpRatioMul => (sum, Attr.exMoveRecoverHpRatioMul),
                JewelPropertyType.AddSpMul => (sum, Attr.exAddSpMul),
                JewelPropertyType.SuckBloodMul => (sum, Attr.exSuckBloodMul),
                // Less of it is better.
                JewelPropertyType.CoolDownReduce => (-sum, Attr.exSkill1CdMul),
                JewelPropertyType.BeDamageMul => (-sum, Attr.exBeDamageMul),
                _ => throw new InvalidOperationException($"{property} is new here"),
            };
            Assert.Equal((property, expected), (property, Get(adorned, value)));
        }

        int Get(ObjectID player, string value) => (int)engine.QueryAttr(player, value);
    }
}
