/*
 * Fires bullets in a shown battle and judges them by the particles and nodes that players would
 * see. Some tests call BulletManager directly with a full config key and a bullet id, others let
 * the simulation or a timeline name the bullet, which is then found under "Ant_1_" plus that name.
 * Each test registers its BulletVisualConfig first, steps the client, and then reads positions
 * through Places or counts systems through Shown. Ids matter throughout, since later hits, misses
 * and returns refer to them.
 */
using System.Numerics;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>How players see bullets.</summary>
public sealed class BulletTests : IDisposable
{
    readonly ShownBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    static BulletManager Bullets => BulletManager.current!;
    static Node Shooter => VisualManager.GetGameObject(ShownBattle.Player.visualID)!;
    static readonly Quaternion East = Angles.ToRotation(new(0, 90, 0));

    /// <summary>
    /// The particles have no speed and a lifetime far beyond a test, so each one marks for good
    /// where it was emitted. With burst 0 the template emits nothing by itself, and what appears
    /// was placed by the bullet code.
    /// </summary>
    static Node Particles(string name, int burst = 0)
    {
        var template = Node.NewTemplate(name);
        template.Add(new ParticleSystem { Loop = false, Rate = 0, Lifetime = 1e9f, Speed = 0, Bursts = burst > 0 ? [new() { Count = burst }] : [] });
        return template;
    }

    /// <summary>
    /// Matches by the beginning of the name, so names used in one test must not be prefixes of each
    /// other.
    /// </summary>
    static List<ParticleSystem> Shown(string name) =>
        [.. GameLoop.Current.TopNodes.SelectMany(static top => top.GetAllBelow<ParticleSystem>()).Where(system => system.Node.Name.StartsWith(name))];

    /// <summary>
    /// Reads at most 50 particles per system. One buffer serves them in turn, because the range
    /// makes a copy before the next system is read.
    /// </summary>
    static Vector3[] Places(string name)
    {
        var particles = new Particle[50];
        return [.. Shown(name).SelectMany(system => particles[..system.Read(particles)].Select(static particle => particle.Position))];
    }

    /// <summary>
    /// Lets the bots fight for up to 400 rounds until a first stone hits. While a stone is in
    /// flight its drawn height must stay between 70 and 80.
    /// </summary>
    [Fact]
    public void Bots_throw_stones_that_all_see_fly_and_hit()
    {
        BulletVisualConfig.Add("Ant_1_Stone", new() { bulletBehaviour = BulletBehaviour.FlySimple, simpleBulletPrefab = Particles("stone"), hitPrefab = Particles("dust", burst: 3) });
        ClientObject? stone = null;
        SimClientManager.Instance!.bulletCreate += bullet => stone = bullet;
        for (var i = 0; i < 400 && Places("dust").Length == 0; i++)
        {
            _battle.Play(1);
            if (stone is null || (string)stone.QueryAttr(Attr.visualId) != "Stone" || Places("stone") is not [var place, ..]) continue;
            Assert.InRange(place.Y, 70, 80);
        }
        Assert.Equal(0, Places("dust").Length % 3);
        // Each hit bursts three particles, hence the division by three above. Zero would pass that
        // check too, so this one makes sure that something was hit.
        Assert.NotEmpty(Places("dust"));
    }

    /// <summary>
    /// With maxCount 2, the third shot takes over the bullet of 101, the oldest. Shot 102 flies at
    /// 200 for 0.5 s, so its hit leaves dust 100 away from the start.
    /// </summary>
    [Theory]
    [InlineData(BulletBehaviour.Fly)]
    [InlineData(BulletBehaviour.FlySimple)]
    public void A_bullet_too_many_takes_the_place_of_the_oldest(BulletBehaviour kind)
    {
        BulletVisualConfig.Add("shot", new() { bulletBehaviour = kind, bulletPrefab = Particles("ball"), prefabKey = "ball", simpleBulletPrefab = Particles("ball"), hitPrefab = Particles("dust", burst: 1), maxCount = 2 });
        var from = Shooter.Position;
        Bullets.CreateFly(Shooter, "shot", 101, from, East, 100);
        Bullets.CreateFly(Shooter, "shot", 102, from, East, 200);
        _battle.Client.Step(0.5f);

        Bullets.HitFly(102);
        Assert.Equal(100, Places("dust").Single().X - from.X, 5f);
        Bullets.DestroyFly(102);
        _battle.Client.Step();
        Bullets.CreateFly(Shooter, "shot", 103, from, East, 0);
        _battle.Client.Step(0.1f);
        // 102 has been destroyed, so a late hit for it must leave no second dust.
        Bullets.HitFly(102);
        Assert.Single(Places("dust"));
        Bullets.HitFly(101);                // It answers for the third now.
        // The third shot has speed 0 and stands at the start. Had 101 kept its own bullet, the
        // dust would lie about 60 away.
        Assert.Equal(from.X, Places("dust")[1].X, 1f);
    }

    /// <summary>
    /// At speed 400 the wheel reaches its goal 200 away in half a second, and after a whole second
    /// it must still wait there.
    /// </summary>
    [Fact]
    public void Boomerangs_wait_and_come_back_to_who_threw_them()
    {
        BulletVisualConfig.Add("shot", new() { bulletBehaviour = BulletBehaviour.Boomerang, simpleBulletPrefab = Particles("wheel"), missPrefab = Particles("dust", burst: 1) });
        var from = Shooter.Position with { Y = 75 };
        Bullets.CreateBoomerangFly(Shooter, "shot", 101, from, East, from + new Vector3(200, 0, 0), 400);
        _battle.Client.Step(1);
        Assert.Equal(200, Places("wheel").Single().X - from.X, 10f);

        // The thrower moves aside before the return, so the wheel must head for where he is now.
        // In 0.3 s it covers 120 of about 224 units, which brings it roughly 54 sideways, within
        // the range asked for.
        Shooter.Position += new Vector3(0, 0, 100);
        Bullets.BackFlyBoomerang(101);
        _battle.Client.Step(0.3f);
        Assert.InRange(Places("wheel").Single().Z - from.Z, 20, 100);
        Bullets.MissFly(101);               // The simulation says so whenever one is caught.
        Assert.Empty(Places("dust"));
        _battle.Client.Step(0.6f);
        Assert.Empty(Places("wheel"));
    }

    /// <summary>
    /// The clip lasts 1 s. Playing again at 0.8 s starts it anew: 0.8 s later the first clip would
    /// be over, but one tie is still there, and another 0.5 s ends it.
    /// </summary>
    [Fact]
    public void Timelines_tie_their_model_until_their_clip_ends()
    {
        var tie = Node.NewTemplate("tie");
        tie.Add(new ParticleSystem { Rate = 20, Lifetime = 0.1f });
        BulletVisualConfig.Add("Ant_1_Tie", new() { bulletBehaviour = BulletBehaviour.Link, bulletPrefab = tie, prefabKey = "tie", maxCount = 1 });
        var timeline = new TimelineAsset();
        timeline.Tracks.Add(new BulletTrack { Clips = { new LinkBulletClip { key = "Tie", sourceRef = "self", firePointRef = "self", Duration = 1 } } });
        var player = Shooter.Get<PlayablePlayComponent>()!;
        player.Play(timeline, 0);
        _battle.Client.Step(0.8f);
        Assert.Equal(Shooter.Find("Visual"), Shown("tie").Single().Node.Parent);
        player.Play(timeline, 0);           // Again: one model has one tie.
        _battle.Client.Step(0.8f);
        Assert.Single(Shown("tie"));
        _battle.Client.Step(0.5f);
        Assert.Empty(Shown("tie"));
    }

    /// <summary>
    /// Halfway through its life of 0.5 s the ray has one particle at the target, 400 away, and one
    /// at 240, the middle between its mouth at 80 and the target. Rounding to steps of 40 allows
    /// about 20 either way.
    /// </summary>
    [Fact]
    public void Rays_reach_their_target_and_go_home()
    {
        var ray = Node.NewTemplate("ray");
        ray.Add(new ParticleSystem());
        ray.Add(new RayLine { lifeTime = 0.5f, mouth = new(80, 0), curve = new(new(0, 0), new(0.5f, 1)) });
        BulletVisualConfig.Add("shot", new() { bulletBehaviour = BulletBehaviour.Ray, bulletPrefab = ray, prefabKey = "ray", maxCount = 1 });
        var from = Shooter.Position;
        for (var shot = 0; shot < 2; shot++)
        {
            Bullets.CreateRay(Shooter, "shot", from, East, from + new Vector3(400, 0, 0));
            _battle.Client.Step(0.25f);
            Assert.Equal([240, 400], Places("ray").Select(place => MathF.Round((place.X - from.X) / 40) * 40));
            _battle.Client.Step(0.4f);
            Assert.Empty(Shown("ray"));
        }
        // Two shots share one node, which stays among the top nodes after Shown no longer finds
        // it.
        Assert.Single(GameLoop.Current.TopNodes, static node => node.Name == "ray");
    }

    /// <summary>The simulation says only who is hit, and when.</summary>
    [Fact]
    public void Certain_hits_fly_after_their_target()
    {
        // Both visible bees still stand at the shooter after 0.25 s, are halfway at 0.55 s and
        // have hit by 0.85 s. The clip's own 9 s do not set this pace. The victim moves during the
        // flight, and the dust must lie at its new place.
        var shot = Node.NewTemplate("bee");
        var timeline = new TimelineAsset();
        timeline.Tracks.Add(new MovePlayableTrack { Clips = { new MoveToTargetObjectPlayableClip { targetRef = "target", Duration = 9 } } });
        shot.Add(new Director { Timeline = timeline });
        BulletVisualConfig.Add("Ant_1_Bee", new() { bulletBehaviour = BulletBehaviour.Trace, bulletPrefab = shot, prefabKey = "bee", hitPrefab = Particles("dust", burst: 1), maxCount = 2 });
        var (player, enemy) = (ShownBattle.Player, ShownBattle.Enemies[0]);
        _battle.Client.Step(3);
        var victim = VisualManager.GetGameObject(enemy.visualID)!;

        // One too many is not seen.
        for (var i = 0; i < 3; i++) Rules.Engine.SendView(SimCustomID.bulletAutoHit, player.simObjId, enemy.simObjId, "Bee", 300, 500);
        _battle.Client.Step(0.25f);
        Assert.Equal([Shooter.Position, Shooter.Position], Flying());
        TransformManager.current!.SetPosition(enemy.visualID, victim.Position + new Vector3(0, 0, 100));
        _battle.Client.Step(0.3f);
        Assert.All(Flying(), place => Assert.Equal(0.5f, (place - Shooter.Position).Length() / (victim.Position - Shooter.Position).Length(), 0.1f));
        Assert.Empty(Places("dust"));
        _battle.Client.Step(0.3f);
        Assert.Equal([victim.Position, victim.Position], Places("dust"));
        Assert.Empty(Flying());

        // Asks for Active because a bee that has landed must no longer count as flying, even if
        // its node remains.
        static Vector3[] Flying() => [.. GameLoop.Current.TopNodes.Where(static node => node.Name == "bee" && node.Active).Select(static node => node.Position)];
    }

    /// <summary>Each pause made new ones, up to the end of all memory.</summary>
    [Fact]
    public void Bullets_go_home_when_the_battle_pauses()
    {
        // The first shot already brings out three balls, as many as maxCount, so the counts below
        // are three balls and one dust in each round.
        BulletVisualConfig.Add("shot", new() { bulletPrefab = Particles("ball"), prefabKey = "ball", hitPrefab = Particles("dust", burst: 1), maxCount = 3 });
        for (var i = 0; i < 4; i++)
        {
            Bullets.CreateFly(Shooter, "shot", i, Shooter.Position, East, 100);
            Bullets.HitFly(i);
            Assert.Equal((3, 1), (Shown("ball").Count, Shown("dust").Count));
            Bullets.Dispose();
            _battle.Client.Step();
            Assert.Equal((0, 0), (Shown("ball").Count, Shown("dust").Count));
        }
        // Four rounds must end with the same three nodes; making new ones after each Dispose would
        // leave twelve.
        Assert.Equal(3, GameLoop.Current.TopNodes.Count(static node => node.Name == "ball"));
    }
}
