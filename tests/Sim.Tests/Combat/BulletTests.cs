namespace Skarn.Sim.Tests;

public sealed class BulletTests
{
    static SimBulletConfig Get(ConfigManage config, string bullet) => config.GetbulletConfig(bullet)!;

    /// <summary>Player 1, a friend, stands nearest.</summary>
    [Theory]
    [InlineData(0, "0 0 100 100")]
    [InlineData(1, "0 0 100 0")]
    public void Range_bullet_hits_the_nearest_enemies_at_once(int most, string wounds)
    {
        using var battle = Arena.Open(config => Get(config, SampleContent.VolleyBullet).maxEffectCount = most, (0, 0), (0, 120), (0, -150), (0, 400));

        var bullet = battle.Fire(SampleContent.VolleyBullet);

        Assert.Equal(wounds, battle.Wounds());
        Assert.False(Engine.ExistsSimObject(bullet));
        Assert.Contains($"bulletHit2 Volley,0,0,-150,0,{SampleContent.Archer},1", battle.TakeSent());
    }

    [Theory]
    [InlineData(false, false, "0 0 0 0")]
    [InlineData(false, true, "0 0 100 0")]
    [InlineData(true, false, "0 0 0 0")]
    [InlineData(true, true, "0 0 100 0")]
    public void Only_what_passes_terrain_hits_behind_obstacles(bool wall, bool penetrates, string wounds)
    {
        var x = wall ? 1400 : 0;
        using var battle = Arena.Open(config => Get(config, SampleContent.VolleyBullet).canPenetrateTerrain = penetrates, (x, 0), (-1000, 0), (x + 300, 0));
        if (!wall) Engine.AddObstacleCircle("rock", new Point3(150, 0, 0), (Fix64)50);
        battle.Fire(SampleContent.VolleyBullet);
        Assert.Equal(wounds, battle.Wounds());
    }

    /// <summary>The players stand where the bullet begins, ahead, at the left and at the right. The shooter has never turned.</summary>
    [Theory]
    [InlineData(BulletDamageRangeType.Circle, "100 100 100 100")]
    [InlineData(BulletDamageRangeType.Sector, "0 100 0 0")]
    [InlineData(BulletDamageRangeType.MapAquare, "100 100 0 0")]
    [InlineData(BulletDamageRangeType.Aquare, "0 0 0 0")]
    public void Areas_lie_ahead_of_the_bullet(BulletDamageRangeType area, string wounds)
    {
        using var battle = Arena.Open(config =>
        {
            var bullet = Get(config, SampleContent.VolleyBullet);
            bullet.bulletRelationType = RelationType.All;
            foreach (var hit in bullet.effectDefineBullet[0].damage_damages) hit.damageRelation = RelationType.All;
            bullet.bulletDamageRangeType = area;
            (bullet.damageAngle, bullet.damageLength, bullet.damageWidth, bullet.damageHeight) = (30, 400, 100, 200);
        }, (0, 0), (250, 0), (0, 250), (0, -250));
        battle.Place(battle.Player(0), 0, 0, angle: 90);

        battle.Fire(SampleContent.VolleyBullet);

        Assert.Equal(wounds, battle.Wounds());
    }

    [Theory]
    [InlineData(0, 0, 300, 600, "0 0 100 0")]       // the first enemy; the friend is no hindrance
    [InlineData(1300, 90, 250, 600, "0 0 0 0")]     // behind the wall
    public void Ray_ends_at_the_first_enemy_or_wall(int x, int angle, int distance, int range, string wounds)
    {
        Point3 At(int ahead) => Point3.Translate(new(x, 0, 0), angle, ahead);
        using var battle = Arena.Open(config => Get(config, SampleContent.BeamBullet).rayRange = range,
            (x, 0), (At(distance - 120).x, At(distance - 120).z), (At(distance).x, At(distance).z), (At(distance + 120).x, At(distance + 120).z));
        battle.Place(battle.Player(0), x, 0, angle);

        battle.Fire(SampleContent.BeamBullet);

        Assert.Equal(wounds, battle.Wounds());
        var ray = Assert.Single(battle.TakeSent(SimCustomID.bulletRay)).Split(',');
        Assert.InRange(Point3.Distance2D(new(x, 0, 0), new(int.Parse(ray[4]), 0, int.Parse(ray[6]))), 100, distance);
    }

    /// <summary>Peers part when one of them draws another number.</summary>
    [Fact]
    public void Bullet_begins_where_size_and_chance_put_it()
    {
        using var battle = Arena.Open(config =>
        {
            var arrow = Get(config, SampleContent.ArrowBullet);
            (arrow.offsetX, arrow.offsetZ, arrow.randomOffsetZ, arrow.delayActiveTime) = (10, 40, -30, 100);
        }, (0, 0));
        var player = battle.Player(0);
        battle.Place(player, 0, 0, angle: 90);
        Engine.SetAttr(player, Attr.scaleMul, 100);

        Engine.SetSeed(5);
        var bullet = battle.Fire(SampleContent.ArrowBullet);
        var next = Engine.Range(0, 1000);

        Engine.SetSeed(5);
        Assert.Equal(0, Engine.Range(0, 1));
        var spread = Engine.Range(-60, 61);
        Assert.Equal(new Point3(80 + spread, 150, -20), new(Engine.GetPosition(bullet).x, Engine.GetPosition(bullet).y, Engine.GetPosition(bullet).z));
        Assert.Equal(next, Engine.Range(0, 1000));
    }

    [Theory]
    [InlineData(1000, 2000, null, 2000, 0)]
    [InlineData(1000, 2000, 500, 1000, 0)]
    [InlineData(20000, 10000, null, 100000, 1)]
    public void Speed_and_life_say_how_far_a_bullet_flies(int speed, int life, int? ownSpeed, int distance, int errors)
    {
        using var battle = Arena.Open(config => (Get(config, SampleContent.ArrowBullet).speed, Get(config, SampleContent.ArrowBullet).life) = (speed, life));
        var bullet = battle.Fire(SampleContent.ArrowBullet, speed: ownSpeed);
        Assert.Equal(distance, Engine.GetInt(bullet, Attr.flyDistance));
        Assert.Equal(errors, battle.TakeErrors().Length);
    }

    [Fact]
    public void Unknown_bullets_and_lost_shooters_make_none()
    {
        using var battle = Arena.Open();
        var bullets = Module<BulletManager>();
        Assert.True(bullets.CreateBullet("none", battle.Player(0), default, 0, 0).IsNull);
        Assert.Equal(["error 子弹总表没有配置！！！！ key: none"], battle.TakeErrors());
        Assert.True(bullets.CreateBullet(SampleContent.ArrowBullet, new(3, 99), default, 0, 0).IsNull);
        Assert.Empty(battle.TakeErrors());
    }

    [Fact]
    public void Delayed_bullet_waits_where_it_is()
    {
        using var battle = Arena.Open(config => Get(config, SampleContent.VolleyBullet).delayActiveTime = 300, (0, 0), (-1000, 0), (0, 300));

        // One that is destroyed in full flight must not lend its motion to the next.
        battle.Fire(SampleContent.ArrowBullet);
        battle.Run(100);
        Engine.DeststroySimObject(Engine.GetObjectsByLogicType(LogicType.bullet)!.Single());
        battle.Run();

        var bullet = battle.Fire(SampleContent.VolleyBullet);
        battle.Run(250);
        Assert.Equal("0,0", battle.PlaceOf(bullet));
        Assert.Equal("0 0 0 0", battle.Wounds());
        battle.Run();
        Assert.Equal("0 0 100 0", battle.Wounds());
    }
}
