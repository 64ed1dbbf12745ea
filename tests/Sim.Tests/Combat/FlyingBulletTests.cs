/*
 * Flies real bullets through a small battle and checks whom they wound, when they vanish and which
 * misses they report. The arrow tests go through Shoot, which changes the sample arrow's settings,
 * fires once and returns wounds and misses when the flight is over. The boomerang tests step the
 * time themselves, because they look at the bullet in the middle of its flight. Player 0 is the
 * shooter, player 1 its friend, and 2 and 3 are enemies.
 */
namespace Skarn.Sim.Tests;

public sealed class FlyingBulletTests
{
    /// <summary>Fires an arrow along +z, or +x at the wall, and waits until it must be gone.</summary>
    static (string wounds, string[] misses) Shoot(Action<SimBulletConfig> change, int angle, params ReadOnlySpan<(int x, int z)> places)
    {
        // The settings are changed while the battle is being opened, before any bullet is made
        // from them.
        using var battle = Arena.Open(config => change(config.GetbulletConfig(SampleContent.ArrowBullet)!), places);
        battle.Place(battle.Player(0), places[0].x, places[0].z, angle);
        var bullet = battle.Fire(SampleContent.ArrowBullet);
        battle.Run(1200);
        // Checked for each shot, so a bullet that never ends fails whatever test fired it.
        Assert.False(Engine.ExistsSimObject(bullet));
        Assert.Empty(battle.TakeErrors());
        // The second field of a miss is True when terrain stopped the bullet and False when its
        // flight just ended.
        return (battle.Wounds(), [.. battle.TakeSent(SimCustomID.bulletMiss).Select(miss => miss.Split(',')[1])]);
    }

    /// <summary>A friend, then two enemies in line.</summary>
    [Theory]
    [InlineData(false, 1, "0 0 100 0")]
    [InlineData(true, 1, "0 0 100 100")]
    [InlineData(true, 0, "0 0 100 100")]
    public void Arrow_passes_friends_and_stops_at_the_first_enemy_or_goes_through(bool penetrates, int most, string wounds)
    {
        // A maximum of 1 does not stop a penetrating arrow after its first victim: both enemies
        // are wounded with 1 as with 0. It then ends with a miss, whereas the arrow that stopped
        // in an enemy reports none.
        var (actual, misses) = Shoot(arrow => (arrow.canPenetrateEnemy, arrow.maxEffectCount) = (penetrates, most), 0, (0, 0), (0, 150), (0, 400), (0, 600));
        Assert.Equal(wounds, actual);
        Assert.Equal(penetrates ? ["False"] : [], misses);
    }

    /// <summary>The enemy lies between the shooter and the place where the arrow begins.</summary>
    [Fact]
    public void Enemy_before_the_muzzle_is_hit()
    {
        // The arrow starts at 300, already past the enemy at 130, so the stretch from shooter to
        // muzzle must be searched too.
        var (wounds, _) = Shoot(arrow => arrow.offsetZ = 300, 0, (0, 0), (-1000, 0), (0, 130));
        Assert.Equal("0 0 100 0", wounds);
    }

    /// <summary>An enemy stands 300 units before the wall and one beyond it.</summary>
    [Theory]
    [InlineData(false, false, "0 0 0 0", "True")]
    [InlineData(true, false, "0 0 100 0", "True")]     // once, though it explodes again at the wall
    [InlineData(true, true, "0 0 100 100", "False")]
    public void Wall_ends_the_flight_of_what_cannot_pass_it(bool penetratesEnemy, bool penetratesTerrain, string wounds, string miss)
    {
        // The arrow flies along +x. Where it cannot pass enemies, the first enemy is moved 500
        // units aside, or it would stop there and never reach the wall.
        var (actual, misses) = Shoot(arrow => (arrow.canPenetrateEnemy, arrow.canPenetrateTerrain, arrow.maxEffectCount) = (penetratesEnemy, penetratesTerrain, 0), 90,
            (900, 0), (-1000, 0), (1200, penetratesEnemy ? 0 : 500), (1750, 0));
        Assert.Equal(wounds, actual);
        Assert.Equal([miss], misses);
    }

    /// <summary>Two enemies stand beside the end of the flight. The friend there uses up a place.</summary>
    [Theory]
    [InlineData(0, false, "0 0 100 100")]
    [InlineData(2, false, "0 0 100 0")]
    [InlineData(0, true, "0 0 100 100")]    // and is gone, though nothing stops it
    public void Grenade_explodes_at_the_end_of_its_flight(int most, bool penetrates, string wounds)
    {
        // The enemies stand 150 and 200 units beside the line of flight, so only the explosion can
        // reach them. The friend takes no damage but counts towards a maximum of 2, leaving room
        // for one enemy; 0 sets no limit.
        var (actual, _) = Shoot(arrow =>
        {
            (arrow.life, arrow.destroyBoom, arrow.damageRadius, arrow.maxEffectCount) = (500, true, 200, most);
            arrow.canPenetrateEnemy = arrow.canPenetrateTerrain = penetrates;
        }, 0, (0, 0), (0, 600), (150, 500), (-200, 500));
        Assert.Equal(wounds, actual);
    }

    /// <summary>
    /// It covers no distance, so something other than the way flown must end it within the time
    /// Shoot waits.
    /// </summary>
    [Fact]
    public void Bullet_without_speed_does_not_stay_for_ever()
    {
        Assert.Equal(["False"], Shoot(arrow => arrow.speed = 0, 0, [(0, 0)]).misses);
    }

    [Fact]
    public void Boomerang_hits_on_both_ways_and_follows_its_shooter()
    {
        using var battle = Arena.Open(null, (0, 0), (-1000, 0), (0, 350));
        var bullet = battle.Fire(SampleContent.BoomerangBullet);
        battle.Run(600);
        Assert.Equal("0 0 100 0", battle.Wounds());
        Assert.Empty(battle.TakeSent(SimCustomID.bulletBoomerangBack));

        // The turn is announced by 1000 ms, after the first wound. The same enemy can be wounded
        // again on the way back, but once for each way.
        battle.Run(400);
        Assert.Equal([$"bulletBoomerangBack {bullet},1000"], battle.TakeSent(SimCustomID.bulletBoomerangBack));
        battle.Run(300);
        Assert.Equal("0 0 200 0", battle.Wounds());

        // The shooter moves far away during the return, so the bullet needs longer: it is still
        // there 400 ms later. The minus in the miss shows that it ended on the shooter's new side.
        battle.Place(battle.Player(0), -900, 0);
        battle.Run(400);
        Assert.True(Engine.ExistsSimObject(bullet));
        battle.Run(800);
        Assert.StartsWith($"bulletMiss {bullet},False,-", Assert.Single(battle.TakeSent(SimCustomID.bulletMiss)));
    }

    [Fact]
    public void Boomerang_of_a_dead_shooter_ends_after_its_stay()
    {
        // A stay time of 0 is reported as an error in the content, once, but the bullet flies on.
        using var battle = Arena.Open(config => config.GetbulletConfig(SampleContent.BoomerangBullet)!.boomerangStayTime = 0, (0, 0));
        var bullet = battle.Fire(SampleContent.BoomerangBullet);
        battle.Run(700);
        Assert.Equal(["error 回旋镖子弹停留时间配置错误！！！ "], battle.TakeErrors());
        // With the shooter dead there is nobody to return to. The bullet is still there at 950 ms
        // and gone by 1050, instead of flying back.
        Engine.SetAttr(battle.Player(0), Attr.alive, false);
        battle.Run(250);
        Assert.True(Engine.ExistsSimObject(bullet));
        battle.Run(100);
        Assert.False(Engine.ExistsSimObject(bullet));
    }
}
