using static Skarn.Sim.AttrUtility;
using static Skarn.Sim.OnEventCondition;

namespace Skarn.Sim.Tests;

public sealed class ConditionTests
{
    /// <summary>Player 0 with 300 of 1000 hp gets 50 damage from player 2.</summary>
    [Theory]
    [InlineData(OwnerGetDamagePara.Target, AttrEnum.hp, 100, ValueCompare.LessThanEqual, OwnerGetDamagePara.Target, AttrEnum.maxHp, 30, true)]
    [InlineData(OwnerGetDamagePara.Target, AttrEnum.hp, 100, ValueCompare.LessThan, OwnerGetDamagePara.Target, AttrEnum.maxHp, 30, false)]
    [InlineData(OwnerGetDamagePara.DamageValue, AttrEnum.SelfAsAttr, 100, ValueCompare.Equal, OwnerGetDamagePara.Source, AttrEnum.Input, 715, true)]   // 7 * 715 / 100 is 50
    [InlineData(OwnerGetDamagePara.DamageSource, AttrEnum.ObjId, 100, ValueCompare.UnEqual, OwnerGetDamagePara.Source, AttrEnum.ObjId, 100, false)]
    [InlineData(OwnerGetDamagePara.DamageSource, AttrEnum.alive, 7, ValueCompare.Equal, OwnerGetDamagePara.Source, AttrEnum.Input, 0, true)]           // 1 * 7 / 100 is 0
    [InlineData(OwnerGetDamagePara.SceneObj, AttrEnum.battleType, 350, ValueCompare.MoreThanEqual, OwnerGetDamagePara.Source, AttrEnum.Input, 100, true)]
    [InlineData(OwnerGetDamagePara.Target, AttrEnum.SelfAsAttr, 100, ValueCompare.MoreThan, OwnerGetDamagePara.Source, AttrEnum.Input, -14200, false)] // no number is -999
    [InlineData(OwnerGetDamagePara.Source, AttrEnum.Input, 100, (ValueCompare)9, OwnerGetDamagePara.Source, AttrEnum.Input, 100, false)]
    public void Comparisons_read_what_the_event_brings(OwnerGetDamagePara left, AttrEnum leftAttr, int leftMul, ValueCompare compare, OwnerGetDamagePara right, AttrEnum rightAttr, int rightMul, bool passes)
    {
        using var battle = new TestBattle();
        var (source, target) = (battle.Player(2), battle.Player(0));
        Engine.SetAttr(target, Attr.maxHp, 1000);
        Engine.SetAttr(target, Attr.hp, 300);
        var condition = new ConditionDefine
        {
            conditionType = ConditionDefine.ConditionType.attr,
            attrCompares_OwnerGetDamagePara =
            [
                new()
                {
                    compareT1 = left, checkT1 = leftAttr, checkT1Input = 7, MulT1 = leftMul,
                    valueCompare = compare,
                    compareT2 = right, checkT2 = rightAttr, checkT2Input = 7, MulT2 = rightMul,
                },
            ],
        };

        Assert.Equal(passes, ConditionDefine.AllPass([condition], TriggerEvent.OwnerGetDamage, source, target, source, 50));
        Assert.True(ConditionDefine.AllPass([condition], TriggerEvent.OwnerPickupItem, source, target, source));
    }

    [Fact]
    public void Chance_is_one_of_99_and_none_is_drawn_behind_a_failure()
    {
        using var battle = new TestBattle();
        var chance = new ConditionDefine { conditionType = ConditionDefine.ConditionType.probability };
        var failing = new ConditionDefine { conditionType = ConditionDefine.ConditionType.skillUiPos };

        Engine.SetSeed(3);
        var rolls = Enumerable.Range(0, 50).Select(_ => Engine.Range(0, 99) < 50).ToArray();
        Engine.SetSeed(3);
        Assert.Equal(rolls, Enumerable.Range(0, 50).Select(_ =>
        {
            ConditionDefine.AllPass([failing, chance], TriggerEvent.OwnerBorn, default, default);
            return ConditionDefine.AllPass([chance], TriggerEvent.OwnerBorn, default, default);
        }));
    }

    [Theory]
    [InlineData(ConditionDefine.ConditionType.skillUiPos, TriggerEvent.OwnerUseSkill)]
    [InlineData(ConditionDefine.ConditionType.bulletLife, TriggerEvent.BulletHit)]
    [InlineData(ConditionDefine.ConditionType.killerIsBufferOwner, TriggerEvent.OwnerDeath)]
    [InlineData(ConditionDefine.ConditionType.pickupItemCategory, TriggerEvent.OwnerPickupItem)]
    public void Some_conditions_belong_to_one_event(ConditionDefine.ConditionType type, TriggerEvent own)
    {
        using var battle = new TestBattle();
        var (source, target) = (battle.Player(2), battle.Player(0));
        var item = Engine.CreateSimObject(LogicType.bufferItem, item => Engine.SetAttr(item, Attr.itemCategory, (int)ItemManager.itemCategory.attack));
        var bullet = Engine.CreateSimObject(LogicType.bullet, bullet => Engine.SetAttr(bullet, Attr.activeTime, Engine.tick));
        battle.Run(100);
        var condition = new ConditionDefine
        {
            conditionType = type,
            skillUiPos = RoleSkillConfig.UIBulletID.skill1,
            minBulletLife = 100,
            maxBulletLife = 100,
            mItemCategory = ItemManager.itemCategory.attack,
        };
        VarData[] match = own switch
        {
            TriggerEvent.OwnerUseSkill => [5, (int)RoleSkillConfig.UIBulletID.skill1],
            TriggerEvent.BulletHit => [source, target, bullet],
            TriggerEvent.OwnerPickupItem => [target, target, item],
            _ => [source, target, source],
        };
        VarData[] other = own == TriggerEvent.OwnerUseSkill ? [5, (int)RoleSkillConfig.UIBulletID.skill2] : [source, target, target];
        if (own == TriggerEvent.BulletHit) other = [source, target, new ObjectID(5, 99)];

        Assert.True(ConditionDefine.AllPass([condition], own, match));
        Assert.False(ConditionDefine.AllPass([condition], own, other));
        Assert.False(ConditionDefine.AllPass([condition], TriggerEvent.OwnerBorn, match));
    }
}
