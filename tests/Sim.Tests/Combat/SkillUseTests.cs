/*
 * Runs skills in a small battle and compares what the engine then holds or has sent with exact
 * expectations. Battle puts a made-up skill where the archer's first one was, each test uses it
 * through player operations or straight through SkillManager, and the outcome is read from
 * attributes, record rows, cooldowns and messages. Taking messages also empties their queue, so a
 * test takes them once before the step it measures. A frame lasts 50 ms, and the expected numbers
 * of uses and the delays follow from that.
 */
using static Skarn.Sim.RoleSkillConfig;

namespace Skarn.Sim.Tests;

public sealed class SkillUseTests
{
    const int Trick = 1;        // the id of the archer's Volley, on its first skill button

    /// <summary>A battle in which player 0 has this skill in place of its Volley. An effect tells the view "trick".</summary>
    static TestBattle Battle(RoleSkillConfig trick, Action<ConfigManage>? content = null) => new(content: config =>
    {
        // Only a skill without effects gets the default one, so a test that passes its own keeps
        // them. The skill is stored before the extra content runs, which can therefore still
        // change it or add others.
        if (trick.effects.Length == 0) trick.effects = [Tells("trick")];
        config.skillConfigs[Trick] = trick;
        content?.Invoke(config);
    });

    /// <summary>
    /// The text comes back as a "customInfo" message when the effect runs, so counting those
    /// messages counts the uses.
    /// </summary>
    static EffectDefineSkill Tells(string text) => new() { effectType = EffectDefine.EffectType.custom, custom_data = text };

    /// <summary>
    /// The first column of each row is the buffer's name. Except works on sets: besides dropping
    /// FloorRight it merges equal names, so two rows of the same buffer count as one here.
    /// </summary>
    static string[] Buffers(TestBattle battle) => [.. battle.Rows(battle.Player(0), Rec.bufferRec).Select(row => row.Split(',')[0]).Except([SampleContent.FloorRight])];

    [Fact]
    public void Release_uses_what_the_press_prepared()
    {
        // The press and the release are checked apart: the press turns the player, adds the buffer
        // and notes skill and time, but nothing may be heard or sent until the release.
        using var battle = Battle(new() { buffDuringHand = SampleContent.Calm });
        var player = battle.Player(0);
        battle.Listen(player, SimCommandID.useSkill, SimCommandID.inFight);
        battle.TakeSent();

        battle.Do(0, new SimOperationUseSkillBegin { skillPos = (int)UIBulletID.skill1, angle = 30 });
        battle.Run();
        Assert.Equal([SampleContent.Calm], Buffers(battle));
        // The start time is kept as the engine's tick; the length of a charge is counted from the
        // press, so a wrong value here would spoil it.
        Assert.Equal((Trick, Engine.tick), (Engine.GetInt(player, Attr.curChargeSkillID), Engine.GetInt(player, Attr.curChargBeginTime)));
        Assert.Equal(30, Engine.GetAngle(player));
        Assert.Empty(battle.TakeHeard());
        Assert.Empty(battle.TakeSent());

        // The release brings its own direction, which replaces the 30 degrees of the press: a
        // vector along negative x becomes 270.
        battle.Do(0, new SimOperationUseSkillEnd { skillPos = (int)UIBulletID.skill1, dir = new(-100, 0, 0) });
        battle.Run();
        Assert.Equal(270, Engine.GetAngle(player));
        Assert.Equal([$"useSkill,{player},skillId:1,uiPos:3", $"inFight,{player}"], battle.TakeHeard());
        Assert.Equal(["customInfo trick", $"useSkill 1,3,{player}", "useSkillEnd 1"], battle.TakeSent());
        // The buffer is looked for one frame after the release, so its removal may take until
        // then.
        battle.Run();
        Assert.Empty(Buffers(battle));
    }

    [Fact]
    public void Cancel_costs_nothing()
    {
        // The cooldown is far longer than the whole test. Had the cancelled press started it, the
        // real use at the end would be refused and its message would be missing.
        using var battle = Battle(new() { cdTime = 5000, buffDuringHand = SampleContent.Calm, maxChargeTime = 500 });
        var player = battle.Player(0);
        battle.TakeSent();

        battle.Do(0, new SimOperationUseSkillBegin { skillPos = (int)UIBulletID.skill1, angle = -1 });
        battle.Run();
        battle.Do(0, new SimOperationUseSkillGiveUp { skillPos = (int)UIBulletID.skill1 });
        // Two more frames give anything that was left pending by the press time to show itself.
        battle.Run(100);

        Assert.Empty(Buffers(battle));
        Assert.Empty(battle.TakeSent());
        Assert.Equal("1,3,-1,1,1,0,0", battle.Rows(player, Rec.skillRec)[1]);
        // A complete press and release right after the cancel shows that the skill is still ready
        // and that nothing of the first press blocks it.
        battle.UseSkill(0, UIBulletID.skill1);
        Assert.Equal(["customInfo trick"], battle.TakeSent(SimCustomID.customInfo));
    }

    /// <summary>While something holds the player back: whether it may use an active and a passive skill.</summary>
    [Theory]
    [InlineData("nothing", true, true)]
    [InlineData("silence", false, true)]
    [InlineData("death", true, false)]
    [InlineData("another skill in hand", false, true)]
    [InlineData("a disabled button", false, false)]
    [InlineData("another model", true, false)]
    [InlineData("another model and calm", true, true)]
    public void Some_states_bar_skills(string state, bool active, bool passive)
    {
        // This buffer is the exception to the ban on skills under a replaced model. It changes
        // only the passive result between the last two rows, since the active skill is allowed
        // under the other model anyway.
        using var battle = Battle(new(), config => config.skillConfigs[config.GetSkillIdByName(SampleContent.Occupy)].replaceModelCanUseBufferName = SampleContent.Calm);
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        var passiveId = skills.GetSkillIdByUIPos(player, UIBulletID.skillBeidong);
        switch (state)
        {
            case "silence": Engine.SetAttr(player, Attr.cantUseSkill, 1); break;
            case "death": Engine.SetAttr(player, Attr.alive, false); break;
            // Begins the attack directly, without an operation, so that its button is held while
            // the other skills are asked about. A passive one needs no hand and stays allowed.
            case "another skill in hand": skills.BeginSkill(player, (int)UIBulletID.skillAttack); break;
            case "another model": Engine.SetAttr(player, Attr.replaceModel, SampleContent.Bear); break;
            case "another model and calm":
                Engine.SetAttr(player, Attr.replaceModel, SampleContent.Bear);
                BufferManage.Instance.AddBuffer(player, player, SampleContent.Calm);
                break;
            case "a disabled button":
                // Disabling is counted, not just switched: after two times off and one time on,
                // one "off" is left and the skill must still be barred. A plain flag would end up
                // enabled.
                foreach (var enable in new[] { false, false, true }) skills.ChangeSkillStateOther(player, Trick, enable);
                // The passive skill is disabled through its button instead of its id, which covers
                // the other way to name a skill.
                skills.ChangeSkillStateOther(player, UIBulletID.skillBeidong, false);
                break;
        }

        Assert.Equal((active, passive), (skills.CanPlayerUseSkill(player, Trick), skills.CanPlayerUseSkill(player, passiveId)));
    }

    /// <summary>
    /// The player holds the archer's first skill, which is charged, and releases another one. That is refused if it is aimed too; what goes off
    /// at the touch or by itself is used. In no case is the first let go, unless the other one bars skills.
    /// </summary>
    [Theory]
    [InlineData("aimed", false, true)]
    [InlineData("charged", false, true)]
    [InlineData("taken back", false, true)]
    [InlineData("at the touch", true, true)]
    [InlineData("by itself", true, true)]
    [InlineData("by itself, barring skills", true, false)]
    public void Held_skill_stays_held_whatever_else_is_tapped(string other, bool isUsed, bool staysHeld)
    {
        const int attack = 0;
        // The Strength buffer lasts as long as the first skill is in hand, which makes the hold
        // visible. The attack can be used by button or, through its trigger, by damage to its
        // owner; its long cooldown shows afterwards whether it was used.
        using var battle = Battle(new() { maxChargeTime = 800, buffDuringHand = SampleContent.Strength }, config => config.skillConfigs[attack] = new()
        {
            cdTime = 5000,
            maxChargeTime = other == "charged" ? 500 : 0,
            autoUseEvents = [new() { tryTriggerEvent = TriggerEvent.OwnerGetDamage }],
            effects = other == "by itself, barring skills" ? [new() { effectType = EffectDefine.EffectType.handleBuff, handleBuff_buffID = SampleContent.Stun, effectTarget = EffectDefine.ChooseTarget.source }] : [Tells("shot")],
        });
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        battle.Do(0, new SimOperationUseSkillBegin { skillPos = (int)UIBulletID.skill1, angle = -1 });
        battle.Run(300);

        // Damage from an enemy fires the attack's trigger without any button. The prefix matches
        // both "by itself" cases, which differ only in the effect: one sends a message, the other
        // stuns the player and so ends the hold.
        if (other.StartsWith("by itself")) Module<FightManager>().DamageTarget(battle.Player(2), player, 10, isCalBeDamage: false, cantKillTarget: false);
        else if (other == "at the touch") battle.Do(0, new SimOperationUseSkillEnd { skillPos = (int)UIBulletID.skillAttack, auto = true });
        else if (other != "taken back") battle.UseSkill(0, UIBulletID.skillAttack);
        // For "taken back" this is the only operation, a cancel of a skill that is not in hand.
        // For "at the touch" it follows a use and stops the attack from repeating. Neither may
        // cancel the skill that is really held.
        if (other is "taken back" or "at the touch") battle.Do(0, new SimOperationUseSkillGiveUp { skillPos = (int)UIBulletID.skillAttack });
        battle.Run(100);

        Assert.Equal((isUsed, false), (skills.IsSkillCooldown(player, attack), skills.IsSkillCooldown(player, Trick)));
        // The attribute and the buffer must agree; a hold that lost only one of them would be half
        // ended.
        Assert.Equal((staysHeld, staysHeld), (Engine.GetInt(player, Attr.curChargeSkillID) == Trick, Buffers(battle).Contains(SampleContent.Strength)));
        // Throws away the messages of the other skill, so that the count below is of the first
        // skill alone.
        battle.TakeSent();
        // Releasing is the final proof: a skill still held goes off once, one that was dropped
        // ignores the release.
        battle.Do(0, new SimOperationUseSkillEnd { skillPos = (int)UIBulletID.skill1 });
        battle.Run();
        Assert.Equal(staysHeld ? 1 : 0, battle.TakeSent(SimCustomID.customInfo).Length);
    }

    /// <summary>Disabled, normal and free; the last takes the buffer that made it free.</summary>
    [Theory]
    [InlineData(false, null, "", false, 1)]
    [InlineData(true, null, "trick", true, 1)]
    [InlineData(false, true, "trick trick", false, 0)]
    [InlineData(true, false, "trick", true, 1)]
    public void Flags_disable_a_skill_or_make_it_free(bool enough, bool? free, string uses, bool coolsDown, int buffers)
    {
        // The tag marks Calm as a buffer that is spent when a free use happens. It has to be in
        // the config before the buffer is added to the player.
        using var battle = Battle(new() { cdTime = 5000 }, config =>
            config.GetBufferConfig(SampleContent.Calm)!.buffTagData = SimBufferConfig.TagMask(SimBufferConfig.BufferTag.skillSelfDirectAllow));
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        BufferManage.Instance.AddBuffer(player, player, SampleContent.Calm);
        skills.ChangeSkillStateSelf(player, Trick, "enough", enough);
        // With null this flag is left alone. When it is true the skill is used although "enough"
        // is false, and without a cooldown, so both tries succeed.
        if (free is { } state) skills.ChangeSkillStateSelf(player, UIBulletID.skill1, SkillManager.DirectAllow, state);
        battle.TakeSent();

        // Two tries tell the cases apart: a disabled skill gives no text, a normal one gives one
        // because the second try meets the cooldown, a free one gives two.
        for (var i = 0; i < 2; i++) battle.UseSkill(0, UIBulletID.skill1);

        Assert.Equal(uses, string.Join(' ', battle.TakeSent(SimCustomID.customInfo).Select(line => line.Split(' ')[1])));
        Assert.Equal((coolsDown, buffers), (skills.IsSkillCooldown(player, Trick), Buffers(battle).Length));
        // The value is the same in all rows, also where both presses were refused: a refused press
        // must not leave its skill in hand.
        Assert.Equal(-2, Engine.GetInt(player, Attr.curChargeSkillID));
    }

    /// <summary>The player has 400 of 1000 hp, and no sp since the battle's begin.</summary>
    [Theory]
    [InlineData(SkillCost.Hp, 400, 0)]
    [InlineData(SkillCost.Hp, 401, 400)]
    [InlineData(SkillCost.Hp, -30, 100)]
    [InlineData(SkillCost.Hp, -50, 400)]
    [InlineData(SkillCost.Sp, 1, 400)]
    public void Who_cannot_pay_does_not_use_the_skill(SkillCost kind, int cost, int hpLeft)
    {
        // A negative hp cost is a percentage of maxHp: -30 takes 300 of 1000 and leaves 100, while
        // -50 would take 500, more than the 400 there are. A positive cost is a plain amount and
        // may take the last point, so 400 is paid and 401 is not.
        using var battle = Battle(new() { cdTime = 5000, skillCost = kind, skillCostValue = cost });
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        Engine.SetAttr(player, Attr.maxHp, 1000);
        Engine.SetAttr(player, Attr.hp, 400);
        battle.TakeSent();

        skills.UseSkill(Trick, player, 1);

        // A paid use shows as lost hp. The row that costs sp is refused, so its hp stays at 400
        // and the test holds for it too.
        var isUsed = hpLeft < 400;
        Assert.Equal(hpLeft, Engine.GetInt(player, Attr.hp));
        Assert.Equal((isUsed, isUsed ? 2 : 0), (skills.IsSkillCooldown(player, Trick), battle.TakeSent().Length));
    }

    /// <summary>Held so long, at most 800 ms count.</summary>
    [Theory]
    [InlineData(300, 300)]
    [InlineData(1200, 800)]
    [InlineData(null, 0)]       // released without a press
    public void Charge_counts_from_press_to_release(int? hold, int charge)
    {
        EffectDefine.createBullet_Info Bullet(string name, int least, int most) => new() { createBullet_configName = name, chargeRange = new(least, most) };
        using var battle = Battle(new()
        {
            maxChargeTime = 800,
            effects =
            [
                new()
                {
                    // The three ranges meet without a gap, and only the middle one, a single
                    // value, makes an arrow. For 300 they are 0 to 299, 300 and 301 to 9999, so a
                    // charge that is off by 1 ms gives a boomerang. For 0 the first range is
                    // empty.
                    effectType = EffectDefine.EffectType.createBullet,
                    createBulletInfo = [Bullet(SampleContent.BoomerangBullet, 0, charge - 1), Bullet(SampleContent.ArrowBullet, charge, charge), Bullet(SampleContent.BoomerangBullet, charge + 1, 9999)],
                },
            ],
        });

        // The second branch uses the skill without a press before it. No start time belongs to it,
        // so the charge must be 0 and not the time since some older tick.
        if (hold is { } time) battle.UseSkill(0, UIBulletID.skill1, hold: time);
        else SkillManager.Instance.ExecuteSkill(battle.Player(0), Trick, auto: true, null);

        var bullet = Assert.Single(Engine.GetObjectsByLogicType(LogicType.bullet)!);
        Assert.Equal(SampleContent.ArrowBullet, Engine.GetText(bullet, Attr.config));
    }

    [Fact]
    public void Stored_uses_run_out_and_come_back_with_the_skill()
    {
        using var battle = Battle(new() { skillCost = SkillCost.Count, skillCostValue = 2, cost_Count_MaxCount = 5 });
        var player = battle.Player(0);
        // Each time the skill is added it stores a use, up to the maximum: six times give five.
        for (var i = 0; i < 6; i++) SkillManager.Instance.AddSkillWithSkillName(SampleContent.Volley, player, -1);
        Assert.Equal([$"1,5,{ObjectID.Null}"], battle.Rows(player, Rec.skillCountRec));
        battle.TakeSent();

        // A use takes two from the store, 5 to 3 to 1. The third try finds one left, which is too
        // few, and must neither take it nor start a cooldown.
        for (var i = 0; i < 3; i++) battle.UseSkill(0, UIBulletID.skill1);

        Assert.Equal(2, battle.TakeSent(SimCustomID.customInfo).Length);
        Assert.Equal(1, Module<SkillCountManager>().GetSkillCount(player, Trick));
        Assert.False(SkillManager.Instance.IsSkillCooldown(player, Trick));
    }

    /// <summary>Delayed effects run at the end of their frame, at what the skill was aimed at when it was used.</summary>
    [Theory]
    [InlineData(99, 0)]
    [InlineData(100, 100)]
    [InlineData(120, 150)]
    public void Effects_may_come_later(int delay, int time)
    {
        // A delay under 100 ms counts as none, so 99 plays at once. From 100 on the effect waits
        // for the first frame at or after its time: 120 becomes 150.
        var late = Tells("");
        (late.effectDelayTime, late.effectTimeLine) = (delay, "boom");
        using var battle = Battle(new() { effects = [late] });
        var (player, enemy) = (battle.Player(0), battle.Player(2));
        battle.TakeSent();

        var aim = new SkillTarget { target = enemy };
        SkillManager.Instance.UseSkill(Trick, player, 1, [aim]);
        // Changed after the use on purpose. The effect must still play on the enemy, so the target
        // has to be read when the skill is used, not when the effect runs.
        aim.target = player;

        var played = battle.TakeSent(SimCustomID.playEffect);
        // Before each further frame the effect must not have played yet, so too early fails as
        // well as too late. With a time of 0 the loop is skipped and the messages of the use
        // itself are checked.
        for (var passed = 50; passed <= time; passed += 50)
        {
            Assert.Empty(played);
            battle.Run();
            played = battle.TakeSent(SimCustomID.playEffect);
        }
        Assert.Equal([$"playEffect {enemy},boom"], played);
    }

    /// <summary>Who holds the button must not be slower than who taps it: the cooldown of 500 ms is over at the next frame.</summary>
    [Fact]
    public void Held_skill_repeats_as_soon_as_it_can()
    {
        using var battle = Battle(new() { cdTime = 500 });
        battle.TakeSent();
        // With auto set, this operation uses the skill at once and goes on repeating it until the
        // button is given up.
        var begin = new SimOperationUseSkillEnd { skillPos = (int)UIBulletID.skill1, auto = true };

        battle.Do(0, begin);
        battle.Run();
        Assert.Equal(["useSkillEnd 1"], battle.TakeSent(SimCustomID.useSkillEnd));
        battle.Do(0, begin);
        battle.Run(1550);
        // Uses are 550 ms apart, the cooldown and one frame. After the first one they come at 550
        // and 1100 ms; the next at 1650 lies beyond the 1600 ms run. The second touch adds none,
        // and repeats send no "useSkillEnd".
        Assert.Equal([.. Enumerable.Repeat("customInfo trick", 2)], battle.TakeSent(SimCustomID.customInfo, SimCustomID.useSkillEnd));

        battle.Do(0, new SimOperationUseSkillGiveUp { skillPos = (int)UIBulletID.skill1 });
        // Longer than one repeat, so a repeat that went on would be seen.
        battle.Run(1000);
        Assert.Empty(battle.TakeSent(SimCustomID.customInfo));
    }

    [Fact]
    public void Another_repeated_skill_or_an_interruption_ends_the_first()
    {
        using var battle = Battle(new() { cdTime = 500 }, config => config.skillConfigs[0] = new() { cdTime = 300, effects = [Tells("shot")] });
        var (player, skills) = (battle.Player(0), SkillManager.Instance);

        skills.ExecuteSkill(player, Trick, auto: true, null);
        // Takes the repeating over from the first skill. At 350 ms apart, "shot" comes twice in
        // the next second, and a first skill that still repeated would add its "trick" at 550.
        skills.ExecuteSkill(player, 0, auto: true, null);
        battle.TakeSent();
        battle.Run(1000);
        Assert.Equal([.. Enumerable.Repeat("customInfo shot", 2)], battle.TakeSent(SimCustomID.customInfo));

        // After the interruption neither id may remain, or the next frame could start the
        // repeating again.
        skills.BreakSkill(player);
        battle.Run(1000);
        Assert.Empty(battle.TakeSent());
        Assert.Equal((-1, -1), (Engine.GetInt(player, Attr.autoSkillId), Engine.GetInt(player, Attr.curChargeSkillID)));
    }

    [Fact]
    public void Skill_that_does_not_exist_costs_a_line_in_the_log()
    {
        using var battle = Battle(new());
        // No skill has this id. The call must return normally and leave exactly one error.
        SkillManager.Instance.UseSkill(99, battle.Player(0), 1);
        Assert.Equal(["error GetSkillFixedConfig Error! id: 99"], battle.TakeErrors());
    }
}
