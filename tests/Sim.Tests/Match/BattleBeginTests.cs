/*
 * Checks how a battle is set up from its begin data: who gets which index, group, camp, place and
 * start values, and that bad entries do not stop it. The begin, setUp and content callbacks change
 * the input before the battle is made, and most checks read the players straight afterwards. A few
 * go on to run it, to see that input, fight state and the end of the battle work from that start.
 */
namespace Skarn.Sim.Tests;

public sealed class BattleBeginTests
{
    /// <summary>Operations name players by their index, so a wrongly read entry would hand the battle to others.</summary>
    [Fact]
    public void Players_without_a_place_are_skipped_and_bots_fill_the_free_places()
    {
        // Six places make three per group. Group 2 does not exist, so its player is left out and
        // takes no index: "b" becomes 1. One bot then fills group 0 and two fill group 1.
        using var battle = new TestBattle(BattleType.VantriDouble, setUp: info => info.playerCount = 6, begin: begin =>
        {
            begin.Players =
            [
                new(0, "a", SampleContent.Archer) { Skin = 0 },
                new(2, "no such group", SampleContent.Archer) { Talents = [(1, 1)], Jewels = ["ruby"] },
                new(0, "b", SampleContent.Mage),
                new(1, "c", SampleContent.Mage),
            ];
            begin.Bots = [("x", SampleContent.Archer, 0), ("y", SampleContent.Mage, 2), ("z", SampleContent.Mage, 2)];
        });

        // A bot's uid is made of its group and its player index, so ai_1_4 is player 4 in group 1.
        Assert.Equal(["a 0", "b 0", "c 1", "ai_0_3 0", "ai_1_4 1", "ai_1_5 1"], Players(player => $"{Engine.GetText(player, Attr.uid)} {Engine.GetInt(player, Attr.group)}"));
        // Skin 0 becomes 1 for a player, while the first bot keeps its 0.
        Assert.Equal([1, 1, 1, 0, 2, 2], Players(player => Engine.GetInt(player, Attr.skinIndex)));
        Assert.Equal([1000, 1000, 1000, 800, 800, 800], Players(player => Engine.GetInt(player, Attr.baseMaxHp)));
        Assert.Equal([[0, 1, 3], [2, 4, 5]], Module<BattleManage>().mGroupPlayerList);
    }

    /// <summary>
    /// Reads one value from each player in index order, so the position in an expected array is the
    /// player's index.
    /// </summary>
    static T[] Players<T>(Func<ObjectID, T> read) => [.. Module<BattleManage>().mPlayerList.Select(read)];

    [Fact]
    public void Broken_content_costs_its_player_not_the_battle()
    {
        using var battle = new TestBattle(content: config => config.AddRoleIndex(9, "Nobody"), begin: begin =>
        {
            begin.Players[0].HeroLevel = 200;
            begin.Players[1] = new(0, "p1", 9);
        });
        // TakeErrors also clears the lines logged during the start, so the later check for an
        // empty log covers the running battle alone.
        Assert.Contains("error hero 1 has no level 200", battle.TakeErrors());

        // Input for the player whose hero has no content must be harmless too. It keeps index 1,
        // with a baseMaxHp of 0, so "p2" is still found at index 2.
        battle.Do(1, new SimOperationMove { angle = 90 });
        battle.Run(1000);

        Assert.Equal([500, 0, 1000, 1000], Players(player => Engine.GetInt(player, Attr.baseMaxHp)));
        Assert.Equal("p2", Engine.GetText(battle.Player(2), Attr.uid));
        Assert.Empty(battle.TakeErrors());
        Assert.Null(battle.Result);
    }

    /// <summary>Some stored battles have their result behind the last input.</summary>
    [Fact]
    public void Stored_result_is_not_played()
    {
        // The battle is to end after two frames: the first Run plays the written frame, the second
        // reaches the end.
        using var battle = new TestBattle(begin: begin => begin.TotalFrame = 2);
        var writer = new FrameWriter();
        writer.Add(0, new SimOperationRotateTarget { targetAngle = 10 });
        writer.AddResult("{}");
        battle.Run(writer.TakeFrame());

        Assert.Equal(10, Engine.GetAngle(battle.Player(0)));
        Assert.Empty(battle.TakeErrors());
        battle.Run();
        // Four items show that the result was worked out by the battle, since the stored one is
        // empty.
        Assert.Equal(4, battle.Result?.items?.Count);
    }

    /// <summary>
    /// In the first two modes everyone has a camp of its own, counted from 1; in the other two the
    /// groups 0 and 1 are the camps.
    /// </summary>
    [Theory]
    [InlineData(BattleType.Vantri, new[] { 1, 2, 3, 4 })]
    [InlineData(BattleType.VantriEscape, new[] { 1, 2, 3, 4 })]
    [InlineData(BattleType.VantriCamp, new[] { 0, 0, 1, 1 })]
    [InlineData(BattleType.VantriDouble, new[] { 0, 0, 1, 1 })]
    public void Only_some_modes_have_friends(BattleType type, int[] camps)
    {
        using var battle = new TestBattle(type);
        Assert.Equal(camps, Players(player => Engine.GetInt(player, Attr.camp)));
        Assert.Equal((int)type, Engine.GetInt(battle.Scene, Attr.battleType));
    }

    [Fact]
    public void Camps_start_at_their_own_places()
    {
        using var battle = new TestBattle();
        Assert.Equal([-1000, -1000, 1000, 1000], Players(player => Engine.GetPosition(player).x));
        // The two camps look in opposite directions, half a turn apart.
        Assert.Equal([90, 90, 270, 270], Players(Engine.GetAngle));
    }

    [Fact]
    public void Talents_and_jewels_change_the_start_values()
    {
        using var battle = new TestBattle(content: config =>
        {
            // The jewel is worn twice and counts twice. Cooldown reduction works against the
            // talent: 10 - 2 * 4 = 2, while attack adds up: 5 + 2 * 7 = 19. The Empty property,
            // the unknown talent (8, 8) and "glass" add nothing.
            config.AddTalentEffect(3, 2, [new(TalentPropertyDefine.Skill1CdMul, 10), new(TalentPropertyDefine.AttackMul, 5), new(TalentPropertyDefine.Empty, 99)], []);
            config.AddJewelEffect("ruby", [new(JewelPropertyType.CoolDownReduce, JewelPropertyAddType.Percent, 4), new(JewelPropertyType.AttackMul, JewelPropertyAddType.Percent, 7)]);
        }, begin: begin => begin.Players[0] = new(0, "p0", SampleContent.Archer) { Talents = [(3, 2), (8, 8)], Jewels = ["ruby", "ruby", "glass"] });

        Assert.Equal(2, Engine.GetInt(battle.Player(0), Attr.exSkill1CdMul));
        Assert.Equal(19, Engine.GetInt(battle.Player(0), Attr.exAttackMul));
    }

    [Fact]
    public void Player_leaves_the_fight_3_seconds_after_its_last_blow()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        battle.Listen(player, SimCommandID.inFight, SimCommandID.outFight);

        Module<BattleManage>().ExitOutFightState(player);
        battle.Run(2000);
        // The second blow at 2000 ms restarts the 3 seconds, so the player leaves at 5000 ms and
        // not at 3000. Each blow is announced with inFight, the end just once.
        Module<BattleManage>().ExitOutFightState(player);
        battle.Run(2950);
        Assert.Equal(0, Engine.GetInt(player, Attr.outFight));
        battle.Run();

        Assert.Equal(1, Engine.GetInt(player, Attr.outFight));
        Assert.Equal([$"inFight,{player}", $"inFight,{player}", $"outFight,{player}"], battle.TakeHeard());
    }
}
