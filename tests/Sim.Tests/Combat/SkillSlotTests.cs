/*
 * Checks the skills a player holds on his buttons: how they are added, replaced, charged,
 * triggered by events, enabled by sp and put on cooldown. The tests drive SkillManager directly
 * and compare the raw rows of skillRec and cooldownRec. A skillRec row begins with the skill id
 * and the button, its fifth column tells whether there is enough sp, and the last two hold the
 * percentage and the fixed time that change the cooldown. These expectations break when the
 * columns change. Cooldowns depend on the battle's clock, so they pass only while Run is called.
 */
using static Skarn.Sim.RoleSkillConfig;

namespace Skarn.Sim.Tests;

public sealed class SkillSlotTests
{
    /// <summary>The archer's skills lie on buttons 2, 3, 4, 6 and 1; a skill that comes without a button gets a place of its own.</summary>
    [Fact]
    public void Players_begin_with_their_heros_skills_and_gain_others()
    {
        using var battle = new TestBattle();
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        battle.Listen(player, SimCommandID.addSkill);
        string[] first = ["0,2,-1,1,1,0,0", "1,3,-1,1,1,0,0", "2,4,-1,1,1,0,0", "3,6,-1,1,1,0,0", "8,1,-1,1,1,0,0"];
        Assert.Equal(first, battle.Rows(player, Rec.skillRec));

        // The second call adds no second row, but addSkill is still heard twice. The skill's own
        // place is 100 plus its id, here 107 for id 7.
        for (var i = 0; i < 2; i++) skills.AddSkillWithSkillName(SampleContent.Meteor, player, -1);
        Assert.Equal([.. first, "7,107,-1,1,1,0,0"], battle.Rows(player, Rec.skillRec));
        Assert.Equal([.. Enumerable.Repeat($"addSkill,{player},skillId:7,uiPos:107", 2)], battle.TakeHeard());

        // An id without a skill is reported.
        skills.ChangeSkill(player, (int)UIBulletID.skillItem, 99);
        Assert.Equal(["error 添加技能失败!!数组越界，技能不存在！ 99"], battle.TakeErrors());
        // A button without a skill and a player who does not exist both give -1, with no
        // exception.
        Assert.Equal((107 - 100, -1, -1), (skills.GetSkillID(player, 107), skills.GetSkillID(player, 55), skills.GetSkillID(new(5, 99), 2)));
    }

    /// <summary>The new skill takes over the charge; of the old state only what the cooldowns have gained stays.</summary>
    [Theory]
    [InlineData(UIBulletID.skill1, 4)]
    [InlineData(UIBulletID.skillAttack, -1)]
    public void Changed_skill_goes_on_with_the_charge(UIBulletID held, int heldAfter)
    {
        using var battle = new TestBattle();
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        // Fills the last two columns of the row on this button. They must outlive the change of
        // skill below.
        skills.HandMaxCd(player, UIBulletID.skill1, -20, 500);
        skills.ChangeSkillStateOther(player, UIBulletID.skill1, true);
        // Only in the first case is the button being charged when its skill changes. Then the
        // charge passes to skill 4; otherwise the -1 has to stay, as a change alone begins no
        // charge.
        if (held == UIBulletID.skill1) skills.BeginSkill(player, (int)held);
        else Engine.SetAttr(player, Attr.curChargeSkillID, -1);

        skills.ChangeSkill(player, (int)UIBulletID.skill1, 4);

        // Index 1 is the row of button 3, which is skill1. Its middle columns are those of a fresh
        // skill again, while -20 and 500 remain.
        Assert.Equal("4,3,-1,1,1,-20,500", battle.Rows(player, Rec.skillRec)[1]);
        Assert.Equal(heldAfter, Engine.GetInt(player, Attr.curChargeSkillID));
    }

    /// <summary>Events use the skill, until another one takes its place.</summary>
    [Fact]
    public void Skill_uses_itself_on_its_events()
    {
        using var battle = new TestBattle(content: config => config.AddSkill("Echo", new()
        {
            lauchType = LauchType.Passive,
            cdTime = 100,
            autoUseEvents = [new() { tryTriggerEvent = TriggerEvent.OwnerRelive }],
            effects = [new() { effectType = EffectDefine.EffectType.custom, effectTimeLine = "echo" }],
        }));
        var (player, skills) = (battle.Player(2), SkillManager.Instance);
        var echo = Config.GetSkillIdByName("Echo");
        battle.TakeSent();

        // From the second on each waits for the cooldown.
        skills.ChangeSkill(player, (int)UIBulletID.skillItem, echo);
        // Both revivals fall into the same tick, so the second meets the cooldown of 100 and only
        // one echo is sent.
        for (var i = 0; i < 2; i++) Engine.CommandToObject(SimCommand.relive.Create(player));
        Assert.Equal([$"playEffect {player},echo"], battle.TakeSent(SimCustomID.playEffect));

        // Lets the cooldown of 100 run out, or the revival below would stay silent for that reason
        // alone.
        battle.Run(200);
        // Skill 4 pushes Echo off its button, and Echo then returns on a place of its own. One
        // revival must give exactly one echo, so it listens again.
        skills.ChangeSkill(player, (int)UIBulletID.skillItem, 4);
        skills.AddSkillWithSkillName("Echo", player, -1);
        Engine.CommandToObject(SimCommand.relive.Create(player));
        Assert.Equal([$"playEffect {player},echo"], battle.TakeSent(SimCustomID.playEffect));
    }

    [Fact]
    public void Sp_enables_skills_that_cost_it()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        var states = new List<string>();
        // The skill on button 6 needs 50 sp: 49 is too little and 50 just enough. The final 49
        // shows that it is disabled again when sp falls.
        foreach (var sp in new[] { 49, 50, 100, 49 })
        {
            Engine.SetAttr(player, Attr.sp, sp);
            states.Add(battle.Rows(player, Rec.skillRec)[3]);
        }
        Assert.Equal(["3,6,-1,1,0,0,0", "3,6,-1,1,1,0,0", "3,6,-1,1,1,0,0", "3,6,-1,1,0,0,0"], states);
    }

    /// <summary>A cooldown of 8 s begins at tick 0; the last tick at which it holds.</summary>
    [Theory]
    [InlineData(0, 0, 0, UIBulletID.skill1, 8000)]
    [InlineData(-20, 500, 0, UIBulletID.skill1, 6900)]
    [InlineData(-20, 500, -10, UIBulletID.skill1, 6100)]    // talents and buffers speed up this button
    [InlineData(-20, 500, -10, UIBulletID.skill2, 6900)]
    public void Cooldowns_follow_their_button(int percent, int fix, int skill1Mul, UIBulletID button, int last)
    {
        using var battle = new TestBattle(content: config => config.skillConfigs[4] = new() { cdTime = 8000 });
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        // The gains are set before skill 4 arrives, since they belong to the button and not to the
        // skill.
        skills.HandMaxCd(player, button, percent, fix);
        Engine.SetAttr(player, Attr.exSkill1CdMul, skill1Mul);
        skills.ChangeSkill(player, (int)button, 4);

        // The percentages are added up before the fixed time: 8000 * (1 - 0.2) + 500 = 6900, and
        // with the further -10 of this button 8000 * (1 - 0.3) + 500 = 6100. On skill2 that -10
        // has no effect.
        skills.UseSkill(4, player, 1);
        battle.Run(last);
        // The cooldown still holds at the very tick at which its time is up, and ends with the
        // next step.
        Assert.True(skills.IsSkillCooldown(player, 4));
        battle.Run();
        Assert.False(skills.IsSkillCooldown(player, 4));
    }

    /// <summary>Of a cooldown of 1 s, of which 200 ms have passed, so much is left.</summary>
    [Theory]
    [InlineData(-10, 0)]
    [InlineData(0, 0)]
    [InlineData(50, 500)]
    [InlineData(150, 1000)]
    public void Running_cooldown_can_be_cut(int percent, int left)
    {
        using var battle = new TestBattle(content: config => config.skillConfigs[0].cdTime = 1000);
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        skills.UseSkill(0, player, 1);
        battle.Run(200);

        // Sets what is left to a percentage of the whole cooldown, kept between 0 and 100: 50
        // leaves 500, 150 leaves 1000 and -10 leaves 0.
        skills.HandCdTime(player, UIBulletID.skillAttack, percent, 0, 0, CdDecType.setPercent);

        // The row keeps the skill, the tick of its beginning and the full length. A cut moves the
        // beginning instead of the length: at tick 200 with 500 left it becomes 200 + 500 - 1000 =
        // -300.
        Assert.Contains($"0,{Engine.tick + left - 1000},1000", battle.Rows(player, Rec.cooldownRec));
        // With nothing left the last tick of the cooldown is now, and it still holds at that tick,
        // so at least one step of time must pass before it reads as over.
        battle.Run(Math.Max(left, 50));
        Assert.Equal(left > 0, skills.IsSkillCooldown(player, 0));
        battle.Run();
        Assert.False(skills.IsSkillCooldown(player, 0));
    }

    [Fact]
    public void Skills_of_one_group_cool_down_together()
    {
        using var battle = new TestBattle(content: config =>
        {
            config.skillConfigs[0].group = 1000;
            config.skillConfigs[1].group = 1000;
        });
        var (player, skills) = (battle.Player(0), SkillManager.Instance);
        skills.UseSkill(0, player, 1);
        // Only skill 0 was used, yet skill 1 waits too because it shares the group. Skill 2 stays
        // ready.
        Assert.Equal("True True False", string.Join(' ', Enumerable.Range(0, 3).Select(skill => skills.IsSkillCooldown(player, skill))));
    }
}
