/*
 * Checks how speed, attack and hp follow from base values, percentages, level and shape. Set
 * writes attributes one by one in the given order, and Values reads the four results straight
 * after, with no frame run in between, so a derived value must be up to date as soon as one of its
 * inputs is written. The walking tests change the speed while a move is under way. The model tests
 * go through ChangeModelBegin and ChangeModelEnd of PlayerManage.
 */
namespace Skarn.Sim.Tests;

/// <summary>Each level beyond the first gives 10 attack and 100 hp.</summary>
public sealed class StatTests
{
    static void Set(ObjectID player, params ReadOnlySpan<(string, int)> values)
    {
        foreach (var (name, value) in values) Engine.SetAttr(player, name, value);
    }

    static (int speed, int attack, int hp, int maxHp) Values(ObjectID player) =>
        (Engine.GetInt(player, Attr.speed), Engine.GetInt(player, Attr.attack), Engine.GetInt(player, Attr.hp), Engine.GetInt(player, Attr.maxHp));

    [Fact]
    public void Values_follow_what_they_are_made_of()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        Assert.Equal((300, 100, 1000, 1000), Values(player));

        Set(player, (Attr.baseSpeed, 60), (Attr.speedMul, 50), (Attr.exSpeedMul, 10));
        // The two percentages are added up before they multiply: 60 * 1.6 = 96, whereas one after
        // the other would give 99.
        Assert.Equal(96, Values(player).speed);
        Set(player, (Attr.baseSpeed, 30));
        // 30 * 1.6 is 48, which is lifted to the least speed, 50.
        Assert.Equal(50, Values(player).speed);

        // 131.25 and 144.1 before the cuts.
        Set(player, (Attr.playerLevel, 2), (Attr.baseAttack, 95), (Attr.damageMul, 20), (Attr.exAttackMul, 5), (Attr.damageMul2, 10));
        // The second level makes 105 of 95; damageMul and exAttackMul add up to 25 %, and
        // damageMul2 then multiplies that result by 1.1. Full hp stays full when the maximum
        // grows.
        Assert.Equal((50, 144, 1100, 1100), Values(player));

        Set(player, (Attr.hp, 550), (Attr.maxHpMul, 50), (Attr.exMaxHpMul, 50));
        // The share of hp is kept: 550 of 1100 is half, and so is 1100 of 2200.
        Assert.Equal((50, 144, 1100, 2200), Values(player));
    }

    [Theory]
    [InlineData(1, 1000, 20)]       // 1 % at least
    [InlineData(0, 1000, 0)]
    [InlineData(500, -1000, 1)]     // nothing left: 1 hp
    public void Living_stay_alive_when_their_maximum_changes(int hp, int change, int left)
    {
        using var battle = new TestBattle();
        // hp has to be set first, as its share is taken from the old maximum of 1000. For 1 hp and
        // a new maximum of 2000 the share alone would give 2, but 1 % gives 20.
        Set(battle.Player(0), (Attr.hp, hp), (Attr.baseMaxHp, 1000 + change));
        Assert.Equal(left, Values(battle.Player(0)).hp);
    }

    [Fact]
    public void Walk_goes_on_at_the_changed_speed()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        battle.Place(player, 0, 0);
        battle.Do(0, new SimOperationMove { angle = 90, beginPos = Engine.GetPosition(player) });
        battle.Run();
        battle.Run(1000);
        Set(player, (Attr.baseSpeed, 600));
        battle.Run(1000);
        // 300 units in the first second and 600 in the next make 900; a walk that kept its old
        // speed would end near 600.
        Assert.InRange(Engine.GetPosition(player).x, 890, 910);
    }

    /// <summary>Each change cut a degree off.</summary>
    [Fact]
    public void Walk_keeps_its_heading_however_often_the_speed_changes()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        foreach (var angle in (ReadOnlySpan<int>)[0, 30, 77, 211, 359])
        {
            battle.Do(0, new SimOperationMove { angle = angle, beginPos = Engine.GetPosition(player) });
            battle.Run();
            // Twenty changes in a row let even a loss of one degree at a time add up.
            for (var speed = 300; speed < 320; speed++) Set(player, (Attr.baseSpeed, speed));
            Assert.Equal(angle, Engine.GetMoveAngle(player));
        }
    }

    /// <summary>
    /// A sign makes the text a change, in units or in percent of the 200. A bare number above 0
    /// replaces the base, and all the other rows leave it alone, even a percentage without a sign.
    /// </summary>
    [Theory]
    [InlineData("+50", 250)]
    [InlineData("-50", 150)]
    [InlineData("+10%", 220)]
    [InlineData("-10%", 180)]
    [InlineData("10%", 200)]
    [InlineData("300", 300)]
    [InlineData("0", 200)]
    [InlineData("", 200)]
    [InlineData("fast", 200)]
    [InlineData(null, 200)]
    public void Model_changes_the_base_value_as_its_text_says(string? text, int speed)
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        // speedMul would double the speed if it counted; the rows expect it to stay out while the
        // model is worn.
        Set(player, (Attr.baseSpeed, 200), (Attr.speedMul, 100));
        Module<PlayerManage>().ChangeModelBegin(player, new() { Name = SampleContent.Bear, speed = text!, radius = 50 });
        Assert.Equal(speed, Values(player).speed);
    }

    [Fact]
    public void Bear_has_values_of_its_own_until_it_turns_back()
    {
        using var battle = new TestBattle();
        var (player, players) = (battle.Player(0), Module<PlayerManage>());
        battle.Listen(player, SimCommandID.modelChangeBegin, SimCommandID.modelChangeEnd);
        battle.Place(player, 0, 0);
        battle.Place(battle.Player(2), 110, 0);
        Set(player, (Attr.hp, 500));

        players.ChangeModelBegin(player, Config.dictionarySpecialRoleConfig[SampleContent.Bear]);
        // Hp keeps its share here too: 500 of 1000 becomes 1000 of 2000.
        Assert.Equal((270, 150, 1000, 2000), Values(player));
        Assert.True(Point3.Distance2D(Engine.GetPosition(player), Engine.GetPosition(battle.Player(2))) >= 150, "The bear has no room.");

        Set(player, (Attr.damageMul, 100), (Attr.playerLevel, 2));
        // The level still counts for the bear, with 10 attack more, but the 100 % of damageMul
        // does not.
        Assert.Equal((270, 160, 1100, 2200), Values(player));
        Set(player, (Attr.fixReplaceProp, 0), (Attr.damageMul, 50));
        // With fixReplaceProp at 0 the percentage counts again: 160 * 1.5 = 240.
        Assert.Equal(240, Values(player).attack);

        players.ChangeModelEnd(player);
        // Its own values return with what was set meanwhile: 110 * 1.5 = 165 attack at level 2,
        // and hp still at half.
        Assert.Equal((300, 165, 550, 1100), Values(player));
        Assert.Equal(50, Engine.GetCollide(player)!.radius);
        Assert.Equal([$"modelChangeBegin,{player}", $"modelChangeEnd,{player}"], battle.TakeHeard());
    }
}
