/*
 * Checks when an effect runs, for whom, and what a failure does to the rest, whatever the effect
 * itself would do. Tells turns any effect into one that only sends a playEffect message, and
 * Concerned collects those messages, so each run shows up as one line naming an object. Skill
 * effects are started by Excute and answer with true or false; buffer effects start through
 * BufferManage when a buffer ends.
 */
namespace Skarn.Sim.Tests;

public sealed class EffectRunTests
{
    /// <summary>Says whom it concerns.</summary>
    static T Tells<T>(T effect) where T : EffectDefine
    {
        effect.effectType = EffectDefine.EffectType.custom;
        effect.effectTimeLine = "boom";
        return effect;
    }

    /// <summary>
    /// Takes the messages away as it reads them, so each call sees only the runs since the one
    /// before.
    /// </summary>
    static string[] Concerned(TestBattle battle) => battle.TakeSent(SimCustomID.playEffect);

    [Fact]
    public void Skill_effects_run_target_by_target_until_one_fails()
    {
        using var battle = new TestBattle();
        var (user, enemy) = (battle.Player(0), battle.Player(2));
        var effect = Tells(new EffectDefineSkill
        {
            conditionDefines =
            [
                new()
                {
                    // Holds for a living target and fails for a dead one, which is why player 3 is
                    // set to dead below.
                    conditionType = ConditionDefine.ConditionType.attr,
                    attrCompares_SkillUsePara =
                    [
                        new() { compareT1 = OnEventCondition.SkillUsePara.Target, checkT1 = AttrUtility.AttrEnum.alive, MulT1 = 100, valueCompare = AttrUtility.ValueCompare.UnEqual, MulT2 = 100 },
                    ],
                },
            ],
        });
        Engine.SetAttr(battle.Player(3), Attr.alive, false);

        // No targets means nothing to do, and that counts as success.
        Assert.True(effect.Excute(new(user, [], 0, 0)));
        Assert.Empty(Concerned(battle));

        // The empty second entry still runs, with ObjectID.Null, and does not fail. The dead third
        // target does fail: the answer is false and the fourth entry is not reached, though it
        // would pass.
        Assert.False(effect.Excute(new(user, [new() { target = enemy }, null, new() { target = battle.Player(3) }, new() { target = enemy }], 0, 0)));
        Assert.Equal([$"playEffect {enemy},boom", $"playEffect {ObjectID.Null},boom"], Concerned(battle));

        // With source chosen, the effect concerns the user although the entry names the enemy. The
        // timeline for the main player comes as a second message after the common one.
        effect.effectTarget = EffectDefine.ChooseTarget.source;
        effect.mainPlayerEffectTimeLine = "shake";
        effect.Excute(new(user, [new() { target = enemy }], 0, 0));
        Assert.Equal([$"playEffect {user},boom", $"playEffect {user},shake"], Concerned(battle));
    }

    /// <summary>The holder has had a buffer of 1000 ms for so long when the buffer ends.</summary>
    [Theory]
    [InlineData(true, 1000, true)]
    [InlineData(true, 950, false)]
    [InlineData(false, 950, true)]
    public void Broken_buffers_skip_their_end_effects(bool canBreak, int age, bool runs)
    {
        var effect = Tells(new EffectDefineBuff { onEventCondition = new() { tryTriggerEvent = TriggerEvent.BuffEnd } });
        using var battle = new TestBattle(content: config => config.AddBufferConfig("Brief", new() { canBreak = canBreak, life = 1000, effects = [effect] }));
        var player = battle.Player(0);
        BufferManage.Instance.AddBuffer(player, player, "Brief");
        battle.Run(age);
        // At 950 ms this cuts the buffer short, and canBreak decides whether its end effects are
        // lost. After the full 1000 ms they run even if it can break, and only once, though
        // removal is asked for as well.
        BufferManage.Instance.RemoveBuffer(player, "Brief");

        Assert.Equal(runs ? 1 : 0, Concerned(battle).Length);
    }

    /// <summary>Content can ask for what only buffers have. Such an effect must not take the rest of the skill with it.</summary>
    [Theory]
    [InlineData(EffectDefine.EffectType.handShield)]
    [InlineData(EffectDefine.EffectType.damageIncrease)]
    [InlineData(EffectDefine.EffectType.createItemByPos)]
    [InlineData(EffectDefine.EffectType.createItemRandom)]
    public void Misplaced_effects_only_leave_a_line_in_the_log(EffectDefine.EffectType type)
    {
        using var battle = new TestBattle();
        battle.TakeErrors();

        // The answer must be true, since false means a failed target. The trouble shows only as
        // one error line, neither more nor less.
        Assert.True(new EffectDefineSkill { effectType = type, effectTarget = EffectDefine.ChooseTarget.pos }.Excute(new(battle.Player(0), [new() { target = battle.Player(2) }], 0, 0)));

        Assert.StartsWith("error ", Assert.Single(battle.TakeErrors()));
    }
}
