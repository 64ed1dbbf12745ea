using static Skarn.Sim.Tests.SampleContent;

namespace Skarn.Sim.Tests;

public sealed class AiStateTests
{
    /// <summary>A battle in which player 3, an archer, is a bot of this kind.</summary>
    static TestBattle Battle(Action<SimAIConfig>? kind = null, BattleType type = BattleType.VantriCamp, int seed = 7) => new(type, config =>
    {
        config.SetWaitStartTime(1000);
        config.SetBufferGroundConfig(null);
        kind?.Invoke(config.GetAIConfig(SimAIConfig.NormalPlayer)!);
    }, begin: begin =>
    {
        begin.Players.RemoveAt(3);
        begin.Bots = [("Bot", Archer, 1)];
        begin.Seed = seed;
    });

    static AiState StateOf(ObjectID objId) => (AiState)Engine.GetInt(objId, Attr.aiState);

    static AiStateMachine Machine => AiStateMachine.Instance;

    [Fact]
    public void Bot_waits_for_the_start_and_stops_for_death_only()
    {
        using var battle = Battle();
        var bot = battle.Player(3);
        var start = battle.PlaceOf(bot);
        battle.Run(1050);
        Assert.Equal((AiState.unknown, 1, start), (StateOf(bot), Engine.GetInt(bot, Attr.cantMove), battle.PlaceOf(bot)));
        battle.Run(3000);
        Assert.NotEqual(AiState.unknown, StateOf(bot));
        Assert.NotEqual(start, battle.PlaceOf(bot));

        battle.Kill(bot, battle.Player(0));
        Assert.Equal(AiState.dead, StateOf(bot));
        battle.Run(ReliveTime);
        Assert.NotEqual(AiState.dead, StateOf(bot));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1000, 1000, 1000)]
    [InlineData(2000, 1000, 0)]         // absurd: a line in the log, and no wait
    public void Idle_lasts_as_long_as_configured(int min, int max, int time)
    {
        using var battle = Battle();
        var player = battle.Player(0);
        Engine.SetAttrs(player, (Attr.aiMinIdleWaitTime, min), (Attr.aiMaxIdleWaitTime, max));
        Machine.ChangeState(player, AiState.idle);
        Assert.Equal(min > max ? ["error aiMinIdleWaitTime 大于 aiMaxIdleWaitTime"] : [], battle.TakeErrors());

        if (time > 0)
        {
            battle.Run(time - 50);
            Machine.Trigger(player, AiStateEvent.update, null);
            Assert.Equal(AiState.idle, StateOf(player));
            battle.Run();
        }
        Machine.Trigger(player, AiStateEvent.update, null);
        Assert.NotEqual(AiState.idle, StateOf(player));
    }

    [Fact]
    public void Changes_in_a_circle_end()
    {
        using var battle = Battle();
        var changes = 0;
        Engine.AddAttrCallback(battle.Player(0), Attr.aiState, para =>
        {
            changes++;
            Machine.ChangeState(para.objId, (AiState)(int)para.oldValue);
        });
        Machine.ChangeState(battle.Player(0), AiState.escape);
        Assert.Equal((9, AiState.escape), (changes, StateOf(battle.Player(0))));
    }

    [Fact]
    public void Bots_act_alike_whatever_was_played_before()
    {
        var battles = Enumerable.Range(0, 2).Select(_ =>
        {
            using var battle = Battle();
            battle.Run(20000);
            var digests = battle.Digests;

            // Changes of state that fail half-way: until they count as a circle, and then as many as do not.
            var player = battle.Player(0);
            Engine.SetAttr(player, Attr.aiTemplate, 99);
            while (Record.Exception(ChangeState) is IndexOutOfRangeException) { }
            for (var i = 0; i < 9; i++) Assert.Throws<IndexOutOfRangeException>(ChangeState);
            return digests;

            void ChangeState() => Machine.ChangeState(player, StateOf(player) == AiState.dead ? AiState.idle : AiState.dead);
        }).ToArray();
        Assert.Equal(battles[0], battles[1]);
    }

    [Theory]
    [InlineData(100, 800, true, AiState.chaseItem, LogicType.reGenerateItem)]    // hurt: the spring first
    [InlineData(400, 800, true, AiState.chase, LogicType.player)]
    [InlineData(400, 800, false, AiState.chaseItem, LogicType.bufferItem)]       // nobody near: the tonic
    public void Bot_does_the_most_urgent_first(int hp, int maxHp, bool enemyIsNear, AiState state, string target)
    {
        using var battle = Battle(type: BattleType.Vantri);
        var bot = battle.Player(3);
        for (var i = 0; i < 3; i++) battle.Place(battle.Player(i), -1000, 300 * i);
        battle.Place(bot, 1000, 0);
        if (enemyIsNear) battle.Place(battle.Player(0), 600, 0);
        battle.Spawn(Tonic, 0, 0);
        battle.Spawn(Spring, 0, 600);
        Engine.SetAttrs(bot, (Attr.hp, hp), (Attr.maxHp, maxHp));

        battle.Run(1100);
        Assert.Equal((state, target), (StateOf(bot), Engine.GetLogicType(Engine.GetObject(bot, Attr.aiTarget))));
    }

    [Fact]
    public void Bot_wants_only_what_it_can_have()
    {
        using var battle = Battle(type: BattleType.Vantri);
        var bot = battle.Player(3);
        for (var i = 0; i < 3; i++) battle.Place(battle.Player(i), -1400, 300 * i);
        battle.Place(bot, 0, 0);
        Engine.SetAttrs(bot, (Attr.hp, 100), (Attr.maxHp, 800));
        var othersOnly = battle.Spawn(Spring, 200, 0);
        Engine.SetAttrs(othersOnly, (Attr.relationType, (int)RelationType.OnlyFriend), (Attr.camp, 99));
        var tonic = battle.Spawn(Tonic, 1200, 0);
        battle.Run(1200);
        Assert.Equal(tonic, Engine.GetObject(bot, Attr.aiTarget));

        // Somebody else takes it.
        Engine.DeststroySimObject(tonic);
        var next = battle.Spawn(Tonic, 0, -1200);
        battle.Run(2000);
        Assert.Equal(next, Engine.GetObject(bot, Attr.aiTarget));
    }

    [Fact]
    public void Bot_that_was_stopped_at_its_first_step_plans_again()
    {
        using var battle = Battle(type: BattleType.Vantri);
        var player = battle.Player(0);
        battle.Place(player, 0, 0);
        var tonic = battle.Spawn(Tonic, 1000, 0);
        Engine.SetAttr(player, Attr.aiMoveTargetPos, Engine.GetPosition(tonic));
        Machine.SetAiTarget(player, tonic);
        Machine.ChangeState(player, AiState.chaseItem);
        Assert.Equal(MoveType.moveTarget, Engine.GetMoveType(player));
    }

    /// <summary>No body fits there.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(9)]
    public void Place_beside_a_wall_is_reached_where_the_body_has_room(int seed)
    {
        using var battle = Battle(kind => kind.aiTemplate = AiTemplateType.escapePlayer, BattleType.Vantri, seed);
        battle.Run(1100);
        var bot = battle.Player(3);
        battle.Place(bot, 1300, 0);
        Machine.SetAiTargetPos(bot, new(1490, 0, 0));
        Machine.ChangeState(bot, AiState.chaseItem);
        battle.Run(2000);
        Assert.Equal((AiState.idle, 1440, 0), (StateOf(bot), Engine.GetPosition(bot).x, Engine.GetPosition(bot).z));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    [InlineData(11)]
    public void Bot_that_touches_a_wall_gets_away_from_it(int seed)
    {
        using var battle = Battle(type: BattleType.Vantri, seed: seed);
        var bot = battle.Player(3);
        for (var i = 0; i < 3; i++) battle.Place(battle.Player(i), -1400, 300 * i);
        battle.Place(bot, 1450, -1000);
        battle.Spawn(Tonic, 1450, 0);
        battle.Run(5100);
        Assert.InRange(Engine.GetPosition(bot).z, -500, 100);
    }

    /// <summary>Two that gave up there, and set out again, ran past each other for ever.</summary>
    [Fact]
    public void Bot_that_comes_to_where_its_enemy_was_goes_on_after_it()
    {
        using var battle = Battle(type: BattleType.Vantri);
        var (bot, enemy) = (battle.Player(3), battle.Player(0));
        for (var i = 0; i < 3; i++) battle.Place(battle.Player(i), -1400, 300 * i);
        battle.Run(3050);
        battle.Place(bot, 0, 0);
        battle.Place(enemy, 130, 0);
        Engine.SetAttrs(bot, (Attr.cantUseSkill, 1), (Attr.aiCurSkillRange, 0));
        Machine.ChangeState(bot, AiState.idle);
        Machine.SetAiTarget(bot, enemy);
        Machine.ChangeState(bot, AiState.chase);
        battle.Place(enemy, 130, 120);
        for (var time = 0; time < 1000; time += 50)
        {
            battle.Run(50);
            Assert.Equal(AiState.chase, StateOf(bot));
        }
    }

    [Fact]
    public void Bot_that_runs_into_its_enemy_still_wants_it()
    {
        using var battle = Battle(type: BattleType.Vantri);
        var bot = battle.Player(3);
        for (var i = 0; i < 3; i++) battle.Place(battle.Player(i), -1400, 300 * i);
        battle.Run(3050);
        battle.Place(bot, 0, 0);
        Engine.GetCollide(bot)!.radius = 150;
        Engine.SetAttrs(bot, (Attr.cantUseSkill, 1), (Attr.aiCurSkillRange, 0));
        var wolf = battle.Spawn(Wolf, 500, 0);
        Engine.SetAttr(wolf, Attr.canCollideByPlayer, true);
        Machine.ChangeState(bot, AiState.idle);
        Machine.SetAiTarget(bot, wolf);
        Machine.ChangeState(bot, AiState.chase);

        battle.Run(1000);
        Assert.Equal(AiState.chase, StateOf(bot));
    }
}
