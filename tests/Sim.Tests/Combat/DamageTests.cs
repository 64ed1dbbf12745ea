/*
 * Plays single hits, heals and hp costs against FightManager and checks hp, the messages sent to
 * clients and the commands heard by listeners. Each test opens its own battle, shapes it by
 * setting attributes through the static Engine, strikes mostly through Hit, and then reads the
 * result. The battle must be open before Engine or a manager is used, and it is disposed when the
 * test ends. TakeSent, TakeHeard and TakeErrors hand over what has gathered since the last such
 * call, so where one is called decides which hits an assertion covers. Unless a test sets hp
 * itself, the expected numbers count from 1000 hp.
 */
namespace Skarn.Sim.Tests;

public sealed class DamageTests
{
    static FightManager Fight => FightManager.Instance;

    /// <summary>
    /// The victim is player 2 in each call, and player 0 strikes unless attacker says otherwise;
    /// players 0 and 1 are friends, 2 and 3 their enemies. Without a bullet the hit has no
    /// direction of flight and no attributes of its own to add.
    /// </summary>
    static void Hit(TestBattle battle, int damage, ObjectID? bullet = null, bool cantKill = false, int attacker = 0) =>
        Fight.DamageTarget(battle.Player(attacker), battle.Player(2), damage, isCalBeDamage: true, cantKill, bullet);

    /// <summary>A hit of 80, with what changes it: attributes of the attacker (a.), of the target (t.) or of the bullet (b.). At 0 degrees the target turns its back to the bullet.</summary>
    [Theory]
    [InlineData("", 0, 80, BalloonType.damage)]
    [InlineData("t.beDamageMul 20 t.exBeDamageMul 5", 0, 100, BalloonType.damage)]
    [InlineData("t.beDamageMul -100", 0, 1, BalloonType.damage)]
    [InlineData("a.vaMul 60 a.exVaMul 40 a.vaDamageMul 50", 0, 120, BalloonType.critical)]
    [InlineData("a.vaDamageMul 0 b.bulletVaMulAdd 100 b.bulletVaDamageMulAdd 25", 0, 100, BalloonType.critical)]
    [InlineData("t.backBeDamageMul 50", 0, 120, BalloonType.damage)]
    [InlineData("t.backBeDamageMul 50", 180, 80, BalloonType.damage)]
    [InlineData("t.backShield 30", 0, 50, BalloonType.absorb)]
    [InlineData("t.backShield 30", 180, 80, BalloonType.damage)]
    [InlineData("t.backShield 200 a.vaDamageMul 0 b.bulletVaMulAdd 100", 0, 0, BalloonType.absorbcritital)]
    [InlineData("t.damageImmunity 1", 0, null, null)]
    public void Luck_and_defences_change_a_hit(string changes, int facing, int? damage, BalloonType? balloon)
    {
        using var battle = Arena.Open(null, (0, 0), (-1000, 0), (0, 200));
        var (attacker, target) = (battle.Player(0), battle.Player(2));
        battle.Place(target, 0, 200, facing);
        var bullet = battle.Fire(SampleContent.ArrowBullet);
        // An empty string splits into one empty word, so the loop below does not run and the plain
        // hit of 80 is tested. Otherwise the words come in pairs of name and value.
        var words = changes.Split(' ');
        for (var i = 0; i + 1 < words.Length; i += 2)
        {
            // The letter before the dot picks the owner, and [2..] cuts letter and dot off to
            // leave the attribute name. Anything but a or t goes to the bullet.
            var owner = words[i][0] switch { 'a' => attacker, 't' => target, _ => bullet };
            Engine.SetAttr(owner, words[i][2..], int.Parse(words[i + 1]));
        }

        Hit(battle, 80, bullet);

        // Percentages add up before they multiply: 20 and 5 make 80 * 1.25 = 100, and a critical
        // chance of 60 + 40 is certain, giving 80 * 1.5 = 120. A reduction by 100 percent still
        // leaves 1 damage. The back shield is subtracted, 80 - 30 = 50, and may bring the hit down
        // to 0.
        Assert.Equal(1000 - (damage ?? 0), Engine.GetInt(target, Attr.hp));
        var sent = battle.TakeSent(SimCustomID.beDamage, SimCustomID.sendBalloon);
        // Immunity differs from a hit absorbed to 0: the absorbed hit is still reported with
        // damage 0, while immunity sends neither a report nor a balloon.
        if (balloon == null)
        {
            Assert.Empty(sent);
            return;
        }
        // sent[0] is the balloon for the attacker, which goes out before the report; sent[2] is
        // the one for the target. The amount at the end of the balloon is left open, since it need
        // not equal the hp lost.
        Assert.Equal($"beDamage {target},{attacker},{damage}", sent[1]);
        Assert.StartsWith($"sendBalloon {(int)balloon},{target},{target},", sent[2]);
    }

    /// <summary>One enemy alone makes the victim weaker against itself.</summary>
    [Fact]
    public void Marked_victims_take_more_from_who_marked_them()
    {
        using var battle = Arena.Open();
        // The row names player 0 and 50 percent. Its hit counts 150 and that of player 1 stays at
        // 100, which makes the 250 below.
        Engine.AddRecordRow(battle.Player(2), Rec.beDamageIncreased, battle.Player(0), 50);
        Hit(battle, 100);
        Hit(battle, 100, attacker: 1);
        Assert.Equal("0 0 250 0", battle.Wounds());
    }

    /// <summary>All peers must draw alike.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(30, 1)]
    public void Chance_is_drawn_only_where_there_is_one(int chance, int draws)
    {
        using var battle = Arena.Open();
        Engine.SetAttr(battle.Player(0), Attr.vaMul, chance);
        Engine.SetSeed(3);
        Hit(battle, 10);
        // The next number shows how far the hit has moved the generator. Replaying the seed with
        // the expected count of draws must lead to the same number; a needless draw at chance 0
        // would shift all later results.
        var next = Engine.Range(0, 1000000);

        Engine.SetSeed(3);
        for (var i = 0; i < draws; i++) Engine.Range(1, 101);
        Assert.Equal(Engine.Range(0, 1000000), next);
    }

    /// <summary>The rules of other modules rely on this order.</summary>
    [Fact]
    public void Everybody_learns_of_a_kill_in_order()
    {
        using var battle = Arena.Open();
        var (killer, target) = (battle.Player(0), battle.Player(2));
        // cantBeKill is listened to only to prove that it stays silent in a real kill. Both sides
        // get the whole list, so a command sent to the wrong side or twice would show up as an
        // extra line.
        SimCommandID[] commands = [SimCommandID.damageTarget, SimCommandID.beDamage, SimCommandID.beforeBeKilled, SimCommandID.killTarget, SimCommandID.beKilled, SimCommandID.cantBeKill];
        battle.Listen(killer, commands);
        battle.Listen(target, commands);
        // With 120 hp against a hit of 500 the two amounts can be told apart: beDamage reports the
        // 120 hp really lost, the balloons show the full 500.
        Engine.SetAttr(target, Attr.hp, 120);

        Hit(battle, 500);

        Assert.Equal(["damageTarget", "beDamage", "beforeBeKilled", "killTarget", "beKilled"], battle.TakeHeard().Select(line => line.Split(',')[0]));
        Assert.Equal(
        [
            $"sendBalloon 0,{killer},{target},500",
            $"beDamage {target},{killer},120",
            $"sendBalloon 0,{target},{target},500",
            $"sendKillInfo {(int)KillNoticeType.kill},{killer},{target}",
        ], battle.TakeSent(SimCustomID.sendBalloon, SimCustomID.beDamage, SimCustomID.sendKillInfo));
        Assert.False(Engine.GetBool(target, Attr.alive));
        Assert.Equal(killer, Engine.GetObject(target, Attr.lastKiller));
        Assert.Equal(1, Engine.GetInt(target, Attr.deathCount));

        // A dead target is no longer hit: no command may reach either side, so the death is not
        // counted again.
        Hit(battle, 500);
        Assert.Empty(battle.TakeHeard());
    }

    /// <summary>The dying answers the blow and is struck again for it, before the first blow is over.</summary>
    [Fact]
    public void Nobody_dies_twice_of_one_blow()
    {
        using var battle = Arena.Open();
        var target = battle.Player(2);
        Engine.AddCommandCallback(target, SimCommandID.beDamage, para =>
        {
            // Both conditions end the recursion. The second strike raises beDamage too, and
            // without them it would answer itself again and again once the target is dead or has
            // no hp left to lose.
            if (Engine.GetBool(target, Attr.alive) && ((SimCommand.beDamage)para).damage > 0) Hit(battle, 1);
        });
        battle.Listen(target, SimCommandID.beKilled);

        Hit(battle, 1000);

        // The inner hit may finish the kill while the outer one is still running, so the outer one
        // must notice this and not announce a second death.
        Assert.Single(battle.TakeHeard());
        Assert.Equal(1, Engine.GetInt(target, Attr.deathCount));
    }

    /// <summary>hp before, hit, whether the hit may kill, whether the target can be killed; then what it reports and leaves.</summary>
    [Theory]
    [InlineData(10, 50, false, 0, 10, 0)]
    [InlineData(10, 50, true, 0, 9, 1)]
    [InlineData(1, 50, true, 0, null, 1)]
    [InlineData(10, 50, false, 1, 10, 10)]
    [InlineData(0, 50, false, 1, 0, 0)]     // after it paid with its last hp
    public void Some_hits_do_not_kill(int hp, int hit, bool cantKill, int cantBeKill, int? damage, int left)
    {
        using var battle = Arena.Open();
        var target = battle.Player(2);
        Engine.SetAttr(target, Attr.hp, hp);
        // The two protections differ. cantKill belongs to the hit and stops at 1 hp, so 10 hp lose
        // 9. cantBeKill belongs to the target: the report still says 10, but the hp stand at 10
        // afterwards.
        Engine.SetAttr(target, Attr.cantBeKill, cantBeKill);

        Hit(battle, hit, cantKill: cantKill);

        // A null damage expects no report at all. That happens with 1 hp and a hit that must not
        // kill, because there is nothing it could take.
        Assert.Equal(damage is { } dealt ? [$"beDamage {target},{battle.Player(0)},{dealt}"] : [], battle.TakeSent(SimCustomID.beDamage));
        Assert.Equal(left, Engine.GetInt(target, Attr.hp));
        // Having no hp does not by itself mean death: a target with cantBeKill stays alive at 0.
        Assert.Equal(left > 0 || cantBeKill > 0, Engine.GetBool(target, Attr.alive));
    }

    /// <summary>Player 1 hurt the victim so many milliseconds before its friend, player 0, kills it.</summary>
    [Theory]
    [InlineData(5000, 1)]
    [InlineData(5050, 0)]
    public void Who_helped_lately_gets_an_assist(int before, int assists)
    {
        using var battle = Arena.Open();
        // One damage is enough to count as help, and the 999 hp left are fewer than the final hit
        // of 1000. An age of exactly 5000 ms still counts, 5050 does not.
        Hit(battle, 1, attacker: 1);
        battle.Run(before);
        Hit(battle, 1000);

        Assert.Equal((0, assists), (Engine.GetInt(battle.Player(0), Attr.assist), Engine.GetInt(battle.Player(1), Attr.assist)));
        // Death clears the victim's record of who hurt it, so old helpers cannot earn an assist in
        // its next life.
        Assert.Empty(battle.Rows(battle.Player(2), Rec.playerBeDamgeRec));
    }

    /// <summary>
    /// The killer on record is the creator of the summoned object, not the object itself.
    /// </summary>
    [Fact]
    public void What_somebody_summoned_kills_for_its_creator()
    {
        using var battle = Arena.Open();
        // Both are the same kind of object, but only the trap gets a creator. The wild one proves
        // that a hit by something without a creator works and logs no error.
        var (wild, trap) = (battle.Spawn(SampleContent.Totem, 0, 0), battle.Spawn(SampleContent.Totem, 300, 0));
        Engine.SetAttr(trap, Attr.createSource, battle.Player(0));

        Fight.DamageTarget(wild, battle.Player(2), 100, isCalBeDamage: true, cantKillTarget: false);
        // 100 from the wild totem and 900 from the trap make exactly the 1000 hp, so the trap
        // strikes the last blow.
        Fight.DamageTarget(trap, battle.Player(2), 900, isCalBeDamage: true, cantKillTarget: false);

        Assert.Equal(battle.Player(0), Engine.GetObject(battle.Player(2), Attr.lastKiller));
        Assert.Empty(battle.TakeErrors());
    }

    /// <summary>
    /// Healing is a share of the damage dealt, while its visible effect is limited in how often it
    /// is sent.
    /// </summary>
    [Fact]
    public void Vampires_heal_by_what_they_deal()
    {
        using var battle = Arena.Open();
        var vampire = battle.Player(0);
        Engine.SetAttr(vampire, Attr.hp, 500);
        Engine.SetAttr(vampire, Attr.exSuckBloodMul, 10);
        battle.Run(200);
        // Throws away what was sent so far, so that only effects caused by the hits below are
        // counted.
        battle.TakeSent();

        Hit(battle, 5);
        Hit(battle, 200);
        // 10 percent of 5 is only half a point but heals 1, and 10 percent of 200 heals 20: 500 +
        // 1 + 20 = 521.
        Assert.Equal(521, Engine.GetInt(vampire, Attr.hp));
        battle.Run(100);
        Hit(battle, 5);
        // Three hits within 100 ms send one effect between them. At 150 ms, after the next run, a
        // hit may send one again.
        Assert.Single(battle.TakeSent(SimCustomID.playEffect));
        battle.Run(50);
        Hit(battle, 5);
        Assert.Single(battle.TakeSent(SimCustomID.playEffect));
    }

    /// <summary>Shields of 30 and 40 come from two buffers.</summary>
    [Theory]
    [InlineData(20, "10 40", 50, 0, false)]
    [InlineData(30, "0 40", 40, 0, false)]
    [InlineData(50, "0 20", 20, 0, false)]
    [InlineData(90, "0 0", 0, 20, true)]
    public void Older_shields_break_first_and_take_their_buffers_along(int hit, string left, int total, int hurt, bool destroyed)
    {
        using var battle = Arena.Open(config =>
        {
            // Each buffer starts with a shield of its own and lives 5000 ms. The order in which
            // they are added below makes "first" the older one.
            foreach (var (id, value) in new[] { ("first", 30), ("second", 40) })
            {
                config.AddBufferConfig(id, new()
                {
                    life = 5000,
                    effects = [new() { onEventCondition = new() { tryTriggerEvent = TriggerEvent.BuffStart }, effectType = EffectDefine.EffectType.handShield, shieldValue = value }],
                });
            }
        });
        var target = battle.Player(2);
        battle.Listen(target, SimCommandID.shieldDestroy);
        foreach (var id in new[] { "first", "second" }) BufferManage.Instance.AddBuffer(target, target, id);

        Hit(battle, hit);

        // A hit of 50 uses up the 30 of the first shield and 20 of the second, leaving 20. A hit
        // of 90 breaks both, 70 in all, and the remaining 20 go to the hp.
        Assert.Equal((total, 1000 - hurt), (Engine.GetInt(target, Attr.shield), Engine.GetInt(target, Attr.hp)));
        // Only zero or not zero matters here: a buffer whose shield is used up must be gone, any
        // other must still be there. The exact rest is checked by the total above.
        Assert.Equal(left.Split(' ').Select(value => value != "0"), new[] { "first", "second" }.Select(id => BufferManage.Instance.ExistsBuffer(target, id)));
        // shieldDestroy is told when the last shield is gone, not when the older of two breaks.
        Assert.Equal(destroyed ? 1 : 0, battle.TakeHeard().Length);

        // What is left ends with its buffer.
        battle.Run(5050);
        Assert.Equal(0, Engine.GetInt(target, Attr.shield));
    }

    /// <summary>In the sample each side gains 1 sp for each damage.</summary>
    [Theory]
    [InlineData("", 40, 40)]
    [InlineData("spChargeMul 50", 60, 60)]
    [InlineData("spChargeLimit 1", 0, 0)]
    [InlineData("sp 90", 100, 100)]
    [InlineData("sp 150", 150, 150)]
    [InlineData("cantAddSp", 0, 40)]
    public void Both_sides_of_a_hit_gain_sp(string change, int attackerSp, int targetSp)
    {
        using var battle = Arena.Open();
        var (attacker, target) = (battle.Player(0), battle.Player(2));
        var bullet = battle.Fire(SampleContent.ArrowBullet);
        // Must come before the change is applied, or it would wipe out the starting values of the
        // cases "sp 90" and "sp 150".
        foreach (var player in new[] { attacker, target }) Engine.SetAttr(player, Attr.sp, 0);
        // Only a change of two words matches the pattern. The empty one and the lone cantAddSp
        // fall through, the latter being meant for the bullet on the next line.
        if (change.Split(' ') is [var name, var value]) foreach (var player in new[] { attacker, target }) Engine.SetAttr(player, name, int.Parse(value));
        Engine.SetAttr(bullet, Attr.cantAddSp, change == Attr.cantAddSp);

        Hit(battle, 40, bullet);

        // A charge of 40 grows by 50 percent to 60. From 90 it stops at 100, but 150 is not cut
        // down to that limit. cantAddSp on the bullet stops only the attacker's gain.
        Assert.Equal((attackerSp, targetSp), (Engine.GetInt(attacker, Attr.sp), Engine.GetInt(target, Attr.sp)));
    }

    /// <summary>
    /// A negative cost is a percentage of the maximum. A price equal to the hp is accepted and
    /// leaves 0; one more is refused and takes nothing.
    /// </summary>
    [Theory]
    [InlineData(500, 100, true, 400)]
    [InlineData(500, -20, true, 300)]   // a fifth of the maximum
    [InlineData(500, 500, true, 0)]
    [InlineData(500, 501, false, 500)]
    public void Hp_can_be_a_price(int hp, int cost, bool paid, int left)
    {
        using var battle = Arena.Open();
        var player = battle.Player(0);
        Engine.SetAttr(player, Attr.hp, hp);
        Assert.Equal(paid, FightManager.CostHp(player, player, cost));
        Assert.Equal(left, Engine.GetInt(player, Attr.hp));
    }

    /// <summary>
    /// 900 hp can take only 100 of the 300, and the balloons show that 100. The second heal finds
    /// full hp and must send nothing, so one pair of balloons is all.
    /// </summary>
    [Fact]
    public void Heal_ends_at_the_maximum_and_says_what_it_gave()
    {
        using var battle = Arena.Open();
        var (healer, target) = (battle.Player(0), battle.Player(1));
        Engine.SetAttr(target, Attr.hp, 900);
        for (var i = 0; i < 2; i++) Fight.HealTarget(target, healer, 300, needBalloon: true);
        Assert.Equal(1000, Engine.GetInt(target, Attr.hp));
        Assert.Equal([$"sendBalloon {(int)BalloonType.addhp},{healer},{target},100", $"sendBalloon {(int)BalloonType.addhp},{target},{target},100"], battle.TakeSent());
    }
}
