/*
 * Checks that jewels give in battle what their plan adds up to. The test fills each slot of the
 * first plan with a jewel of the wanted level, lets the plan count its sums, and sends the same
 * jewels into a battle of TwoHeroes. Compare then turns each sum into the attribute value expected
 * of the adorned hero.
 */
using Skarn.Client;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Scenarios;

public sealed class JewelTests
{
    /// <summary>Two players begin a battle with the same hero. What the second has more is the sum that the window of jewels shows.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void Heroes_have_in_battle_what_their_plan_says(int level)
    {
        using var heroes = new TwoHeroes();
        var jewels = new JewelInstance(JewelDatabase.current);
        var plan = jewels.equips.Get(0)!;
        foreach (var slot in plan.slots)
        {
            var fitting = jewels.bag.GetJewels(jewel => jewel.data.type == slot.type && jewel.data.level == level);
            // The remainder spreads the slots over the fitting jewels and starts again when they
            // run out: with 4 jewels, slot 5 gets the one at 1.
            plan.SetJewel(slot.index, fitting[slot.index % fitting.Length]);
        }
        // Both the check below and Compare read the sums, so they have to be counted after the
        // last slot is set.
        plan.Count();
        Assert.True(plan.allJewelProperties.Count >= 10);

        heroes.Compare(new(1, "adorned", TwoHeroes.Mochi) { Jewels = [.. plan.slots.Select(static slot => slot.jewel!.data.ID)] },
            (engine, plain, adorned) => Compare(engine, plain, adorned, plan));
    }

    static void Compare(ISimEngine engine, ObjectID plain, ObjectID adorned, JewelEquip plan)
    {
        foreach (var (property, _, sum) in plan.allJewelProperties)
        {
            // The first three sums are percentages on top of the plain hero's value, in whole
            // numbers: 333 attack and a sum of 15 give 333 * 115 / 100 = 382. The others are
            // expected as they are, or negated.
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
