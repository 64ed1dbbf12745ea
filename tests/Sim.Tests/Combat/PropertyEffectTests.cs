/*
 * Checks how a property effect changes the attributes of its target, by calling Execute, Reset and
 * Recover directly instead of sending a buffer through the battle. Changes builds the effect; a
 * test then plays the part of the buffer and hands over the stack counts itself, so Recover must
 * be given the amount that was applied before. The results are read back from the target's
 * attributes, from its record rows, or from the errors and messages the battle has collected. Each
 * test opens its own battle and disposes of it at the end.
 */
namespace Skarn.Sim.Tests;

public sealed class PropertyEffectTests
{
    /// <summary>What two stacks with the value 30 change, beside an earlier value of 1.</summary>
    [Theory]
    [InlineData(EffectDefine.PropType.SpeedMul, "speedMul 61")]
    [InlineData(EffectDefine.PropType.SuckBloodMul, "suckBloodMul 61")]
    [InlineData(EffectDefine.PropType.Invisible, "invisible 3")]
    [InlineData(EffectDefine.PropType.Stun, "cantMove 3,cantUseSkill 3,cantRotate 3,stun 3")]
    [InlineData(EffectDefine.PropType.CantMove, "cantMove 3,root 3")]
    [InlineData(EffectDefine.PropType.Critical, "")]
    public void Properties_count_by_stacks_and_return(EffectDefine.PropType prop, string changed)
    {
        using var battle = new TestBattle();
        var (source, target) = (battle.Player(2), battle.Player(0));
        string[] attributes = [Attr.speedMul, Attr.suckBloodMul, Attr.invisible, Attr.cantMove, Attr.cantUseSkill, Attr.cantRotate, Attr.stun, Attr.root];
        // Starting from 1 instead of 0 shows that the effect adds to what others have set, and
        // that Recover takes away only its own share.
        foreach (var attribute in attributes) Engine.SetAttr(target, attribute, 1);
        var effect = Changes(prop, EffectDefine.PropChangeType.AddValue, 30);

        // The first stack comes by Execute and the second by Reset with a delta of 1, so speedMul
        // goes 1, 31, 61. A flag such as stun counts 1 for each stack, whatever the value: 1, 2,
        // 3.
        effect.Execute(new(source, target, TriggerEvent.BuffStart, amount: 1, buffUid: 0));
        effect.Reset(source, target, deltaAmount: 1, TriggerEvent.BuffStart, buffUid: 0);
        effect.Reset(source, target, deltaAmount: 0, TriggerEvent.BuffStart, buffUid: 0);     // at the most stacks already
        Assert.Equal(changed, Changed());

        // Both stacks go in one call, and each attribute must be back at 1.
        effect.Recover(source, target, amount: 2, buffUid: 0);
        Assert.Equal("", Changed());

        // Lists only what differs from 1, in the order of the array above, so the expected strings
        // depend on that order. An attribute missing from the array would change unnoticed.
        string Changed() => string.Join(',', from attribute in attributes
                                             let value = Engine.GetInt(target, attribute)
                                             where value != 1
                                             select $"{attribute} {value}");
    }

    static EffectDefineBuff Changes(EffectDefine.PropType prop, EffectDefine.PropChangeType type, int value) => new()
    {
        onEventCondition = new() { tryTriggerEvent = TriggerEvent.BuffStart },
        effectType = EffectDefine.EffectType.propChange,
        propChange_defines = [new() { propType = prop, propChangeType = type, value = value }],
    };

    [Theory]
    [InlineData(EffectDefine.PropType.SpeedMul, EffectDefine.PropChangeType.SetValue, Attr.speedMul, 30)]
    [InlineData(EffectDefine.PropType.ActionSet, EffectDefine.PropChangeType.AddValue, Attr.actionSet, 80)]
    public void Some_changes_ignore_the_stacks(EffectDefine.PropType prop, EffectDefine.PropChangeType type, string attribute, int expected)
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        Engine.SetAttr(player, attribute, 50);

        // Three stacks at once, yet the value counts a single time: SetValue turns 50 into 30, and
        // actionSet goes to 50 + 30 = 80, not 50 + 90 = 140.
        Changes(prop, type, 30).Execute(new(player, player, TriggerEvent.BuffStart, amount: 3, buffUid: 0));

        Assert.Equal(expected, Engine.GetInt(player, attribute));
    }

    /// <summary>A counter below 0 would swallow the next stun.</summary>
    [Fact]
    public void Blocks_never_fall_below_nothing()
    {
        using var battle = new TestBattle();
        battle.TakeErrors();

        // Recover without an Execute before it would take the counter from 0 to -1. The change is
        // refused and reported, and the counter stays at 0.
        Changes(EffectDefine.PropType.CantRotate, EffectDefine.PropChangeType.AddValue, 0).Recover(battle.Player(0), battle.Player(0), amount: 1, buffUid: 0);

        Assert.Equal(0, Engine.GetInt(battle.Player(0), Attr.cantRotate));
        Assert.Equal(["error 改变属性错误！ 属性名: cantRotate, 值: -1"], battle.TakeErrors());
    }

    [Fact]
    public void Only_a_new_stun_by_somebody_else_is_shown()
    {
        using var battle = new TestBattle();
        var (source, target) = (battle.Player(2), battle.Player(0));
        var stun = Changes(EffectDefine.PropType.Stun, EffectDefine.PropChangeType.AddValue, 0);

        // A stun by the target itself shows no balloon. It is recovered at once, because the stun
        // below counts as new only if none is left.
        stun.Execute(new(target, target, TriggerEvent.BuffStart, amount: 1, buffUid: 0));
        stun.Recover(target, target, amount: 1, buffUid: 0);
        Assert.Empty(battle.TakeSent(SimCustomID.sendBalloon));

        // The second stun meets a target that is already stunned, so two calls send one balloon.
        for (var i = 0; i < 2; i++) stun.Execute(new(source, target, TriggerEvent.BuffStart, amount: 1, buffUid: 0));
        Assert.Equal([$"sendBalloon {(short)BalloonType.stun},{target},{target}"], battle.TakeSent(SimCustomID.sendBalloon));
    }

    [Fact]
    public void One_player_may_see_an_invisible_one()
    {
        using var battle = new TestBattle();
        var (source, target) = (battle.Player(2), battle.Player(0));
        var sight = new EffectDefineBuff { onEventCondition = new() { tryTriggerEvent = TriggerEvent.BuffStart }, effectType = EffectDefine.EffectType.canBeOwnerSee };

        // The row holds the index of the player who may see the target. Executing twice for the
        // same source still leaves one row.
        for (var i = 0; i < 2; i++) sight.Execute(new(source, target, TriggerEvent.BuffStart, amount: 1, buffUid: 0));
        sight.Execute(new(battle.Scene, target, TriggerEvent.BuffStart, amount: 1, buffUid: 0));     // sees nothing itself, and must not stand for player 0
        Assert.Equal(["2"], battle.Rows(target, Rec.canBeSeeRec));

        // One Recover is enough although Execute ran twice, since the record keeps no count for
        // each source.
        sight.Recover(source, target, amount: 1, buffUid: 0);
        Assert.Empty(battle.Rows(target, Rec.canBeSeeRec));
    }
}
