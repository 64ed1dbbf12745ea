using static Skarn.Sim.Tests.SampleContent;

namespace Skarn.Sim.Tests;

public sealed class BotFightTests
{
    /// <summary>An archer who fights player 2, 300 units to the east of it; moved and driven by hand.</summary>
    static TestBattle Fight(out ObjectID bot)
    {
        var battle = new TestBattle(content: config => config.SetBufferGroundConfig(null));
        battle.Run(3000);
        bot = battle.Player(0);
        battle.Place(bot, 0, 0);
        battle.Place(battle.Player(2), 300, 0);
        AiStateMachine.Instance.SetAiTarget(bot, battle.Player(2));
        AiStateMachine.Instance.ChangeState(bot, AiState.chase);
        return battle;
    }

    static AiState StateOf(ObjectID bot) => (AiState)Engine.GetInt(bot, Attr.aiState);

    static void Update(ObjectID bot) => AiStateMachine.Instance.Trigger(bot, AiStateEvent.update, null);

    /// <summary>What the bot repeats or holds.</summary>
    static string UsedSkill(ObjectID bot)
    {
        var skill = Math.Max(Engine.GetInt(bot, Attr.autoSkillId), Engine.GetInt(bot, Attr.curChargeSkillID));
        return skill < 0 ? "" : new[] { Shot, Volley, Dash, Heal }[skill];
    }

    [Theory]
    [InlineData(300, 50, Heal)]
    [InlineData(300, 49, Volley)]       // too little sp
    [InlineData(500, 49, Shot)]         // too far for the volley
    [InlineData(900, 50, "")]
    public void Bot_uses_its_best_skill(int distance, int sp, string skill)
    {
        using var battle = Fight(out var bot);
        battle.Place(battle.Player(2), distance, 0);
        Engine.SetAttr(bot, Attr.sp, sp);
        Update(bot);
        Assert.Equal(skill, UsedSkill(bot));
    }

    [Fact]
    public void Spent_skill_leaves_the_others_to_use()
    {
        using var battle = Fight(out var bot);
        var heal = SkillManager.GetSkillFixedConfig(Config.GetSkillIdByName(Heal))!;
        (heal.skillCost, heal.skillCostValue) = (RoleSkillConfig.SkillCost.Count, 1);
        Update(bot);
        Assert.Equal(Volley, UsedSkill(bot));
    }

    [Theory]
    [InlineData(Attr.alive, 0)]         // dead
    [InlineData(Attr.invisible, 1)]
    [InlineData(Attr.grassId, 5)]
    public void Bot_gives_up_whom_it_cannot_fight(string attrName, int value)
    {
        using var battle = Fight(out var bot);
        Engine.SetAttr(battle.Player(2), attrName, attrName == Attr.alive ? false : value);
        Update(bot);
        Assert.Equal((AiState.idle, MoveType.stop), (StateOf(bot), Engine.GetMoveType(bot)));
    }

    [Fact]
    public void Bot_that_finds_an_enemy_on_its_way_stays_with_it()
    {
        using var battle = Fight(out var bot);
        battle.Place(bot, 199, 0);
        AiStateMachine.Instance.SetAiTargetPos(bot, new(0, 0, 900));
        AiStateMachine.Instance.ChangeState(bot, AiState.chaseItem);
        Assert.Equal(MoveType.moveTarget, Engine.GetMoveType(bot));
        Update(bot);
        Assert.Equal((AiState.chase, MoveType.stop), (StateOf(bot), Engine.GetMoveType(bot)));
    }

    [Fact]
    public void Bot_sets_out_though_its_way_begins_where_it_stands()
    {
        using var battle = Fight(out var bot);
        Engine.StopMove(bot);
        Engine.ClearRecord(bot, Rec.recAiPath);
        Engine.AddRecordRow(bot, Rec.recAiPath, 10, 0, 0);
        Engine.AddRecordRow(bot, Rec.recAiPath, 0, 0, 200);
        AiStateMachine.Instance.PatrolNextPoint(bot);
        Assert.Equal(MoveType.moveTarget, Engine.GetMoveType(bot));
    }

    [Fact]
    public void Bot_goes_no_farther_than_its_leash()
    {
        using var battle = Fight(out var bot);
        Engine.SetAttr(bot, Attr.aiMaxChaseRadius, 500);
        battle.Place(bot, 0, 500);
        Update(bot);
        Assert.Equal(AiState.chase, StateOf(bot));
        battle.Place(bot, 0, 501);
        Update(bot);
        Assert.Equal(AiState.idle, StateOf(bot));
    }

    [Theory]
    [InlineData(100, false)]        // touches its target
    [InlineData(102, true)]
    public void Melee_fighter_stops_at_its_target(int distance, bool goesOn)
    {
        using var battle = Fight(out var bot);
        Engine.SetAttr(bot, Attr.cantUseSkill, 1);
        Engine.SetAttr(bot, Attr.aiCurSkillRange, 0);
        Engine.SetAttr(bot, Attr.cantCollide, 1);
        battle.Place(bot, 300 - distance, 0);
        Update(bot);
        Assert.Equal(goesOn ? MoveType.moveTarget : MoveType.stop, Engine.GetMoveType(bot));
    }
}
