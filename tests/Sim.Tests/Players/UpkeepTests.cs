/*
 * Checks rules that act on a player during a battle: who blocks a dash, healing by walking, sp
 * over time, the loss of movement or skills, the bounds of the score, and expressions. Orders
 * given with Do take effect when Run steps the battle, whereas the attribute changes and direct
 * calls made here can show their result without a frame. The tests combine both ways and then read
 * attributes, positions or the commands heard.
 */
namespace Skarn.Sim.Tests;

public sealed class UpkeepTests
{
    /// <summary>Walkers pass by each other, but the archer dashes: 600 units east in a second, another player being on the way.</summary>
    [Theory]
    [InlineData(2, null, true)]
    [InlineData(1, null, false)]
    [InlineData(2, Attr.cantCollide, false)]
    [InlineData(2, Attr.alive, false)]
    public void Only_living_enemies_are_in_the_way(int other, string? changed, bool blocks)
    {
        using var battle = new TestBattle();
        var (player, met) = (battle.Player(0), battle.Player(other));
        battle.Place(player, 0, 0);
        battle.Place(met, 300, 0);
        // alive takes a bool and cantCollide a number. The two branches have no common type and
        // get theirs from the parameter of SetAttr.
        if (changed != null) Engine.SetAttr(met, changed, changed == Attr.alive ? false : 1);
        battle.Listen(player, SimCommandID.collisionEnemy);

        Engine.RushTarget(player, Engine.GetPosition(player), new(600, 0, 0), 600, 0);
        battle.Run(1000);

        // A blocked dash ends short of the other player at 300, and a free one goes past. The
        // command must be heard exactly once, however long the two stay in contact.
        Assert.Equal(blocks, Engine.GetPosition(player).x < 300);
        Assert.Equal(blocks ? [$"collisionEnemy,{player}, target:{met}"] : [], battle.TakeHeard());
    }

    /// <summary>Jewels, which come when the player is there already, shorten the way.</summary>
    [Theory]
    [InlineData(0, 510)]
    [InlineData(50, 520)]
    public void Walking_heals_and_time_restores_sp(int shorter, int hp)
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        Engine.SetAttr(player, Attr.exMoveRecoverHpRatioMul, shorter);
        battle.Place(player, -900, 0);
        Engine.SetAttr(player, Attr.hp, 500);

        // 1 % of 1000 hp for each 500 units; 1 sp in each frame.
        battle.Do(0, new SimOperationMove { angle = 90, beginPos = Engine.GetPosition(player) });
        // At 300 units a second the walk covers about 600: one full stretch of 500, or two of 250
        // when the way is 50 % shorter. Each stretch gives 10 hp.
        battle.Run(2050);

        Assert.Equal(hp, Engine.GetInt(player, Attr.hp));
        Assert.Equal(40, Engine.GetInt(player, Attr.sp));
    }

    [Fact]
    public void Who_cannot_move_stands_and_who_cannot_use_skills_stops_charging()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        battle.Do(0, new SimOperationMove { angle = 90, beginPos = Engine.GetPosition(player) });
        battle.Do(0, new SimOperationUseSkillBegin { skillPos = (int)RoleSkillConfig.UIBulletID.skill1, angle = -1 });
        battle.Run(200);
        // Both have to be under way first, or the checks below would also pass for a player who
        // never walked or charged.
        Assert.Equal(MoveType.moveTarget, Engine.GetMoveType(player));
        Assert.True(Engine.GetInt(player, Attr.curChargeSkillID) >= 0);

        Engine.AddToAttr(player, Attr.cantMove, 1);
        Engine.AddToAttr(player, Attr.cantUseSkill, 1);

        // No frame is run in between, so the changed attributes themselves must end the walk and
        // the charge, whose ID then falls below 0.
        Assert.Equal(MoveType.stop, Engine.GetMoveType(player));
        Assert.True(Engine.GetInt(player, Attr.curChargeSkillID) < 0);
    }

    [Fact]
    public void Score_never_falls_below_0_and_ends_with_the_battle()
    {
        using var battle = new TestBattle(BattleType.Vantri);
        var player = battle.Player(0);
        int Score() => Engine.GetInt(player, Attr.score);

        Engine.SetAttr(player, Attr.propItem, 30);      // carried score counts in this mode
        Assert.Equal((30, 30), (Score(), Engine.GetInt(player, Attr.propScore)));
        // 30 - 50 would be -20, but the score stops at 0.
        Module<PlayerManage>().AddScore(player, -50);
        Assert.Equal(0, Score());

        Module<BattleManage>().GameEnded = true;
        // The score starts from 0 here, so any part of the 50 that got through would show.
        Module<PlayerManage>().AddScore(player, 50);
        Assert.Equal(0, Score());
    }

    [Fact]
    public void Expression_is_a_buffer()
    {
        using var battle = new TestBattle();
        battle.Do(0, new SimOperationExpress { index = 0 });
        // The order is carried out in this frame; index 0 leads to the buffer whose name ends in
        // 0.
        battle.Run();
        Assert.True(BufferManage.Instance.ExistsBuffer(battle.Player(0), "buff_express0"));
    }
}
