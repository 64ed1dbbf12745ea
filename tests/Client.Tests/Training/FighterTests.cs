/*
 * Checks fighters in play: health, experience, skills, buffers and foes that hunt the hero. Add
 * builds a fighter on an inactive node, lets the case attach its parts, and only then activates
 * it, so the fighter wakes with all of them in place. Part hangs a skill or buffer with its
 * effects on a child node. Time passes only through Step, so cooldowns and durations are exact to
 * a frame of 0.02 seconds.
 */
using System.Numerics;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class FighterTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    static PlayerController Add(string name = "fighter", Action<Node, PlayerController>? setUp = null)
    {
        var node = new Node(name, active: false);
        var fighter = new PlayerController { anim = null };
        // Runs before the fighter joins the node, so components added here come ahead of it.
        setUp?.Invoke(node, fighter);
        node.Add(fighter);
        node.Active = true;
        return fighter;
    }

    static T Part<T>(Node owner, string name, T part, params Component[] beside) where T : Component
    {
        var node = new Node(name, owner);
        // The effects are on the node before the skill or buffer that drives them.
        foreach (var component in beside) node.Add(component);
        return node.Add(part);
    }

    [Fact]
    public void Health_stays_in_its_bounds_and_who_is_beaten_is_so_once()
    {
        var hero = Add();
        var foe = Add("foe");
        List<string> heard = [];
        foe.onDamaged += (lost, source) => heard.Add($"-{lost} {source?.Name}");
        foe.onHealed += gain => heard.Add($"+{gain}");
        foe.onDie += () => heard.Add("beaten");

        foe.Heal(10);
        foe.TakeDamage(30, hero.Node);
        foe.Heal(50);
        foe.TakeDamage(130, hero.Node);
        foe.TakeDamage(5, hero.Node);
        foe.invincible = true;
        foe.TakeDamage(5, null);

        // Events carry what really changed, with health between 0 and 100: healing at full health
        // is silent, 50 fills only the missing 30, and 130 takes only 100. Hits on a beaten or
        // invincible foe raise nothing.
        Assert.Equal(["-30 fighter", "+30", "-100 fighter", "beaten"], heard);
        Assert.Equal((30, 0), (hero.sp, foe.sp));
    }

    /// <summary>
    /// Level 1 needs 75 points. 74 + 10 = 84 reaches level 2 and drops the other 9, and 150 at once
    /// still raises by only one level.
    /// </summary>
    [Theory]
    [InlineData(1, 74 / 75f, 74)]
    [InlineData(2, 0, 74, 10)]
    [InlineData(2, 0, 150)]      // what is over is lost
    public void Experience_raises_by_one_level_at_a_time(int level, float ratio, params int[] gains)
    {
        var hero = Add();
        foreach (var gain in gains) hero.AddExp(gain);
        Assert.Equal((level, ratio), (hero.level, hero.expRatio));
    }

    [Fact]
    public void A_skill_needs_strength_time_and_to_be_switched_on()
    {
        Skill skill = null!;
        var hero = Add(setUp: (node, hero) => hero.skills = [skill = Part(node, "smash", new Skill { costSp = 30, cooldown = 0.5f }, new AddAttackEffect { value = 1 })]);
        var uses = 0;
        void Use()
        {
            // OnSkillBegin returns nothing that is looked at, so a use is recognised by the attack
            // that the effect adds.
            var before = hero.GetAttack(1);
            hero.OnSkillBegin("smash");
            if (hero.GetAttack(1) > before) uses++;
        }

        Use();
        Assert.Equal(0, uses);
        hero.SetSp(100);
        Use();
        Use();      // cools down
        Assert.Equal((1, 70), (uses, hero.sp));
        _client.Step(0.6f);
        Use();
        Assert.Equal(2, uses);

        _client.Step(0.6f);
        // Switching is counted: off twice and on once leaves the skill off, and it takes the
        // second on to free it.
        skill.SetActive(false);
        skill.SetActive(false);
        skill.SetActive(true);
        Use();
        Assert.Equal(2, uses);
        skill.SetActive(true);
        Use();
        Assert.Equal(3, uses);
        // Three uses added 3 to a base of 1, and the factor applies to the sum: (1 + 3) * 2 = 8.
        Assert.Equal(8, hero.GetAttack(2));      // the skill never takes back what it gave
    }

    [Fact]
    public void A_buffer_that_is_given_again_begins_anew_and_works_once()
    {
        var body = new Node("body");
        var hero = Add(setUp: (node, hero) =>
        {
            hero.visuals = [new() { key = "body", gameObject = body, defaultScale = 2 }];
            hero.buffers = [Part(node, "boost", new Buffer { duration = 3 }, new AddAttackEffect { value = 5 }, new ScaleEffect { scale = 1.5f }, new LimitMoveEffect())];
        });
        var boost = hero.GetBuffer("boost")!;
        // The hero is set moving first, so that the zero velocity below shows the buffer stopping
        // him.
        hero.OnMove(Vector3.UnitX);

        hero.AddBuffer("boost");
        // Attack is 1 + 5, and the scale is the visual's default 2 * 1.5 = 3.
        Assert.Equal((1, 6, 3, true), (boost.leftTimeRatio, hero.GetAttack(1), body.LocalScale.X, hero.cantMove));
        Assert.Equal(Vector3.Zero, hero.Get<Body>()!.Velocity);
        _client.Step(2);
        hero.AddBuffer("boost");
        _client.Step(2.9f);
        // 4.9 seconds after the first giving it still runs, as the second one set the time back to
        // 3. Attack is 6 and not 11, so the effect was not applied twice.
        Assert.Equal((true, 6), (boost.active, hero.GetAttack(1)));
        _client.Step(0.2f);
        Assert.Equal((false, 1, 2, false), (boost.active, hero.GetAttack(1), body.LocalScale.X, hero.cantMove));

        hero.SwitchBuffer("boost");
        hero.SwitchBuffer("boost");
        Assert.False(boost.active);
    }

    [Fact]
    public void Foes_run_after_the_hero_and_take_what_lies_on_their_way()
    {
        new Node("ground").Add<EnemyManager>();
        List<string> heard = [];
        EnemyManager.current!.onRemoveEnemy += (enemy, left) => heard.Add($"{enemy.id} {left}");
        var hero = Add();
        hero.Node.Add<TrainPlayer>();
        // Lies between the hero at 0 and the foes, which start at 800, 1000 and 1200.
        var sweet = new Node("sweet") { Position = new(0, 0, 500) };
        sweet.Add(new CircleCollider { Trigger = true });
        sweet.Add<Pickup>();
        sweet.Add(new ExpPickup { expAmount = 80 });
        PlayerController[] foes = [.. Enumerable.Range(0, 3).Select(i => Add("foe", (node, _) =>
        {
            node.Position = new(i * 10, 0, 800 + i * 200);
            node.Add<CircleCollider>();
            node.Add(new Agent { Speed = 400, StoppingDistance = 150 });
            node.Add(new EnemyController { id = $"foe{i}", deathDuration = i });
        }))];

        // At speed 400 this covers up to 1600, enough for the farthest foe.
        _client.Step(4);

        // A node converts to false once it is destroyed, which the checks on the foes below use
        // too.
        Assert.False(sweet);
        // One foe alone got the 80 points, and with 75 needed it rose to level 2.
        Assert.Equal([2, 1, 1], foes.Select(foe => foe.level).OrderDescending());
        Assert.All(foes, foe => Assert.InRange(Vector3.Distance(foe.Node.Position, hero.Node.Position), 90, 320));

        foreach (var foe in foes) foe.TakeDamage(1000, hero.Node);
        _client.Step(0.04f);
        Assert.Equal(["foe0 2", "foe1 1", "foe2 0"], heard);
        Assert.Equal((3, 0), (EnemyManager.current.numberOfEnemiesTotal, EnemyManager.current.numberOfEnemiesRemaining));
        // Each foe stays for its deathDuration of 0, 1 or 2 seconds, though the manager stopped
        // counting it at once.
        Assert.Equal([false, true, true], foes.Select(foe => (bool)foe.Node));
        _client.Step(2.1f);
        Assert.Equal([false, false, false], foes.Select(foe => (bool)foe.Node));
    }
}
