/*
 * Runs skill and buffer effects directly, without casting a skill, and checks what each type does
 * to hp, buffers, score, bullets and items. A test describes an effect as content would, hands it
 * to Run with a source and a target, and reads the outcome from Engine or from the sent messages.
 * Buffer effects are driven by Execute and Recover instead, which must balance on the same holder.
 * Delayed effects need battle.Run to move the time on before their result exists. Players 0 and 1
 * are friends, 2 and 3 their enemies.
 */
namespace Skarn.Sim.Tests;

public sealed class EffectActionTests
{
    /// <summary>
    /// Makes a skill use with exactly one target entry. Effects that aim at a place read pos from
    /// that entry; charge is the charging time in milliseconds.
    /// </summary>
    static void Run(EffectDefineSkill effect, ObjectID source, ObjectID target, Point3? pos = null, int charge = 0) =>
        effect.Excute(new(source, [new() { target = target, pos = pos }], 0, charge));

    /// <summary>Buffers and their stacks, but for the one that all have.</summary>
    static string[] Buffers(ObjectID holder) =>
    [
        .. from row in Enumerable.Range(0, Engine.GetRecordRows(holder, Rec.bufferRec))
           let id = (string)Engine.QueryRecordGrid(holder, Rec.bufferRec, row, (int)BufferRecCol.bufferId)
           where id != SampleContent.FloorRight
           select $"{id} {Engine.QueryRecordGrid(holder, Rec.bufferRec, row, (int)BufferRecCol.amount)}",
    ];

    /// <summary>
    /// maxHp goes first, so that the hp are set under the new maximum and not under the old one.
    /// </summary>
    static void SetHp(ObjectID objId, int hp, int maxHp)
    {
        Engine.SetAttr(objId, Attr.maxHp, maxHp);
        Engine.SetAttr(objId, Attr.hp, hp);
    }

    /// <summary>A new type without its case in Act would otherwise be found only by who plays with it.</summary>
    [Fact]
    public void Each_type_of_effect_acts_and_an_unknown_one_is_told()
    {
        using var battle = new TestBattle();
        const EffectDefine.EffectType Unknown = (EffectDefine.EffectType)999;
        // The effects are empty but for their type, so some may complain about missing content.
        // Only the complaint about a missing case is looked at, and it must come once, for 999.
        foreach (var type in (EffectDefine.EffectType[])[.. Enum.GetValues<EffectDefine.EffectType>(), Unknown]) Run(new() { effectType = type }, battle.Player(0), battle.Player(0));
        Assert.Equal(["error effectType 999 does nothing: EffectDefine.Act has no case for its beginning"], battle.TakeErrors().Where(static error => error.Contains("does nothing")));
    }

    /// <summary>An attack of 100 meets an enemy with 500 of 1000 hp.</summary>
    [Theory]
    [InlineData(100, 0, 0, 0, 100)]
    [InlineData(100, 100, 0, 0, 150)]       // half of the hp lost: half as much again
    [InlineData(100, 0, 10, 0, 200)]
    [InlineData(100, 0, 0, 10, 150)]
    public void Hits_grow_with_what_the_victim_has_or_has_lost(int power, int executeMul, int maxHpMul, int curHpMul, int damage)
    {
        using var battle = new TestBattle();
        var (source, target) = (battle.Player(0), battle.Player(2));
        Engine.SetAttr(source, Attr.attack, 100);
        SetHp(target, 500, 1000);
        // The entry for friends would add 1000 if the relation were ignored. The other one adds
        // its parts: 10 percent of the maximum 1000 gives 100 + 100 = 200, and 10 percent of the
        // current 500 gives 100 + 50 = 150.
        var effect = new EffectDefineSkill
        {
            damage_damages =
            [
                new() { damageRelation = RelationType.OnlyFriend, valueFixed = 1000 },
                new() { damageRelation = RelationType.Enemy, valueUserPower = power, executeMul = executeMul, maxHpMulDamage = maxHpMul, curHpMulDamage = curHpMul },
            ],
        };

        Run(effect, source, target);

        Assert.Equal([$"beDamage {target},{source},{damage}"], battle.TakeSent(SimCustomID.beDamage));
    }

    /// <summary>
    /// A fixed value wins over the share, so 30 and 50 percent heal 30. The share is taken from the
    /// maximum: 10 percent heal 100 of 1000, not 50 of the current 500.
    /// </summary>
    [Theory]
    [InlineData(30, 50, 30)]
    [InlineData(0, 10, 100)]
    [InlineData(0, 1, 10)]
    public void Heal_is_fixed_or_a_share(int fix, int mul, int healed)
    {
        using var battle = new TestBattle();
        SetHp(battle.Player(0), 500, 1000);
        Run(new() { effectType = EffectDefine.EffectType.heal, healFixValue = fix, healMulValue = mul }, battle.Player(0), battle.Player(0));
        Assert.Equal(500 + healed, Engine.GetInt(battle.Player(0), Attr.hp));
    }

    [Fact]
    public void Attached_buffers_ride_on_hits_of_their_group()
    {
        using var battle = new TestBattle();
        var attacker = battle.Player(0);
        var attaches = new EffectDefineBuff
        {
            onEventCondition = new() { tryTriggerEvent = TriggerEvent.BuffStart },
            effectType = EffectDefine.EffectType.damageAttachEffect,
            damageAttachEffect_damageGroup = "arrow",
            damageAttachEffect_AttachBuff_DamageBefore = [SampleContent.Slow],
            damageAttachEffect_AttachBuff_DamageEnd = [SampleContent.Embers],
        };
        // Running it twice attaches the buffers twice. One hit then brings Slow with 2 stacks,
        // while Embers stays at 1.
        for (var i = 0; i < 2; i++) attaches.Execute(new(attacker, attacker, TriggerEvent.BuffStart, 1, 0));
        SetHp(battle.Player(2), 1000, 1000);
        SetHp(battle.Player(3), 1000, 1000);
        // No power is given, yet the hit still does enough damage to kill the wolf with 1 hp
        // further down.
        EffectDefineSkill Hits(string group) => new() { damage_Group = group, damage_damages = [new() { damageRelation = RelationType.Enemy }] };

        // A hit of another group must bring none of the attached buffers.
        Run(Hits("fist"), attacker, battle.Player(2));
        Assert.Empty(Buffers(battle.Player(2)));
        Run(Hits("arrow"), attacker, battle.Player(2));
        Assert.Equal([$"{SampleContent.Slow} 2", $"{SampleContent.Embers} 1"], Buffers(battle.Player(2)));

        // Nobody is left to take the second buffer.
        var wolf = battle.Spawn(SampleContent.Wolf, 0, 300);
        // With 1 hp the wolf dies between the buffers given before the damage and those given
        // after it. The later ones must be dropped without an error for a holder that no longer
        // exists.
        SetHp(wolf, 1, 300);
        // Clears earlier errors, so that the check below speaks only of the wolf's death.
        battle.TakeErrors();
        Run(Hits("arrow"), attacker, wolf);
        Assert.False(Engine.ExistsSimObject(wolf));
        Assert.Empty(battle.TakeErrors());

        // One Recover takes back one of the two attachments, so the next victim gets a single
        // stack of Slow.
        attaches.Recover(attacker, attacker, 1, 0);
        Run(Hits("arrow"), attacker, battle.Player(3));
        Assert.Equal([$"{SampleContent.Slow} 1", $"{SampleContent.Embers} 1"], Buffers(battle.Player(3)));
        attaches.Recover(battle.Player(1), battle.Player(1), 1, 0);     // never ran there
    }

    /// <summary>The weakest enemy in reach is 200 units away, behind a weaker friend.</summary>
    [Fact]
    public void Projectile_seeks_the_weakest_enemy_and_needs_its_time()
    {
        using var battle = new TestBattle();
        // Each entry is x, z and hp. Player 2 is an enemy and nearer, but with 800 hp stronger
        // than player 3 with 300, so choosing by distance would fail the test.
        var places = new[] { (0, 0, 1000), (100, 0, 10), (-120, 0, 800), (0, 200, 300) };
        for (var i = 0; i < 4; i++)
        {
            battle.Place(battle.Player(i), places[i].Item1, places[i].Item2);
            SetHp(battle.Player(i), places[i].Item3, 1000);
        }
        var (attacker, victim) = (battle.Player(0), battle.Player(3));

        Run(new()
        {
            effectType = EffectDefine.EffectType.selectEnemyAttack,
            selectEnemyAttack_range = 400,
            selectEnemyAttack_flySpeed = 1000,
            selectEnemyAttack_prepareTime = 100,
            selectEnemyAttack_damageAdd = 49,
            selectEnemyAttack_effectItemKey = "wisp",
        }, attacker, attacker);
        // The last two numbers are the preparation and the flight: 200 units at 1000 per second
        // take 200 ms.
        Assert.Equal([$"bulletAutoHit {attacker},{victim},wisp,100,200"], battle.TakeSent(SimCustomID.bulletAutoHit));

        // At 250 ms the projectile is still on its way. It lands at 300 ms, which is 100 of
        // preparation plus 200 of flight.
        battle.Run(250);
        Assert.Empty(battle.TakeSent(SimCustomID.beDamage));
        battle.Run(50);
        Assert.Equal([$"beDamage {victim},{attacker},50"], battle.TakeSent(SimCustomID.beDamage));
    }

    /// <summary>A friend and an enemy stand near, but the one who counts is the enemy ahead, a mage.</summary>
    [Fact]
    public void Buffers_go_to_who_is_found_nearby_and_to_the_finder()
    {
        using var battle = new TestBattle();
        // Player 0 looks along +z. The friend ahead fails the relation, and the near enemy behind
        // fails the check of the front, which leaves player 3 at 300 units, within the range of
        // 500.
        battle.Place(battle.Player(0), 0, 0);
        battle.Place(battle.Player(1), 0, 120);
        battle.Place(battle.Player(2), 0, -120);
        battle.Place(battle.Player(3), 0, 300);

        Run(new()
        {
            effectType = EffectDefine.EffectType.checkPlayerAddBuf,
            checkPlayerAddBuf_Relation = RelationType.Enemy,
            checkPlayerAddBuf_Range = 500,
            checkPlayerAddBuf_OnlyCheckFront = true,
            checkPlayerAddBuf_CheckTraceMove = true,
            checkPlayerAddBuf_Checker = [SampleContent.Slow],
            checkPlayerAddBuf_CheckerMan = [SampleContent.Stun],
            checkPlayerAddBuf_CheckerWoman = [SampleContent.Embers],
            checkPlayerAddBuf_Self = SampleContent.Strength,
            checkPlayerAddBuf_SelfIfWoman = [SampleContent.Calm],
        }, battle.Player(0), battle.Player(0));

        // One row for each player. The two empty rows prove that the rejected neighbours got
        // nothing, and Stun, listed for men, appears nowhere.
        string[][] expected = [[$"{SampleContent.Strength} 1", $"{SampleContent.Calm} 1"], [], [], [$"{SampleContent.Slow} 1", $"{SampleContent.Embers} 1"]];
        Assert.Equal(expected, Enumerable.Range(0, 4).Select(i => Buffers(battle.Player(i))));
    }

    /// <summary>
    /// The share is rounded up before the fixed 5 is added: 10 percent of 33 is 3.3, so 4 + 5 = 9.
    /// With 3 carried the thief gets 1 + 5 = 6 while the victim stops at 0, and an empty victim
    /// yields nothing.
    /// </summary>
    [Theory]
    [InlineData(33, 9, 24)]
    [InlineData(3, 6, 0)]       // gains more than there was
    [InlineData(0, 0, 0)]
    public void Thief_takes_a_share_of_the_carried_score(int carried, int gained, int left)
    {
        using var battle = new TestBattle();
        var (thief, victim) = (battle.Player(0), battle.Player(2));
        Engine.SetAttr(victim, Attr.propItem, carried);
        Run(new() { effectType = EffectDefine.EffectType.stealExp, stealExp_expMul = 10, stealExp_value = 5 }, thief, victim);
        Assert.Equal((gained, left), (Engine.GetInt(thief, Attr.propItem), Engine.GetInt(victim, Attr.propItem)));
    }

    /// <summary>The spread of 30 degrees is gone after 1.5 s of charge. A drawn bullet is the last.</summary>
    [Theory]
    [InlineData(0, -30, 29)]
    [InlineData(1000, -10, 9)]
    [InlineData(2000, 0, 0)]
    public void Charge_and_chance_choose_the_bullets(int charge, int leastSpread, int mostSpread)
    {
        using var battle = new TestBattle();
        // All bullets here turn by a fixed 7 degrees plus a random spread, which shrinks by 20
        // degrees on each side per second of charge: after 1000 ms 30 becomes 10. The upper end is
        // not drawn, hence 29 and 9.
        EffectDefine.createBullet_Info Bullet(string name, int least, int most) => new()
        {
            createBullet_configName = name,
            chargeRange = new(least, most),
            offsetAngle = 7,
            ExtralRandomRange = new(-30, 30),
            ExtralRandomRange_reduceSpeed = 20,
        };
        var drawn = Bullet("", 0, 2000);
        // A weight of 0 is never drawn and the other has 100, so the outcome is certain in spite
        // of the draw.
        drawn.randomBullets = [new(SampleContent.BeamBullet, 0), new(SampleContent.BoomerangBullet, 100)];

        // The first entry needs more charge than any case has. The last one fits but stands behind
        // the drawn bullet, which ends the list. Charges of 0 and 2000 show that both ends of
        // chargeRange belong to it.
        Run(new()
        {
            effectType = EffectDefine.EffectType.createBullet,
            createBulletInfo = [Bullet(SampleContent.VolleyBullet, 2001, 3000), Bullet(SampleContent.ArrowBullet, 0, 2000), drawn, Bullet(SampleContent.ArrowBullet, 0, 2000)],
        }, battle.Player(0), battle.Player(0), charge: charge);

        var made = Engine.GetObjectsByLogicType(LogicType.bullet)!;
        Assert.Equal([SampleContent.ArrowBullet, SampleContent.BoomerangBullet], made.Select(bullet => Engine.GetText(bullet, Attr.config)));
        // The fixed 7 degrees are taken off, so that only the random part is compared.
        Assert.InRange(Engine.GetInt(made[0], Attr.offsetAngle) - 7, leastSpread, mostSpread);
    }

    /// <summary>The player aims beyond the edge of the scene; the tonic lies within and looks back.</summary>
    [Fact]
    public void Items_appear_where_the_skill_aims_or_around()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        battle.Place(player, 1900, 0);

        // The aim is an offset from the player: 1900 + 250 lies outside the scene, whose edge is
        // at 2000, so the item must be pulled back inside. It faces 270 degrees, back towards the
        // player.
        Run(new() { effectType = EffectDefine.EffectType.createItemByPos, effectTarget = EffectDefine.ChooseTarget.pos, createItemByPos_itemConfig = SampleContent.Tonic }, player, default, new(250, 0, 0));
        var tonic = Assert.Single(Engine.GetObjectsByLogicType(LogicType.bufferItem)!);
        Assert.InRange(Engine.GetPosition(tonic).x, 1900, 2000);
        Assert.Equal(270, Engine.GetAngle(tonic));
        battle.Place(player, 0, 0);     // or it would pick the tonic up

        battle.TakeSent();
        // The items made below must carry these two numbers of their creator.
        Engine.SetAttrs(player, (Attr.heroIndex, 3), (Attr.skinIndex, 2));
        Run(new()
        {
            effectType = EffectDefine.EffectType.createItemRandom,
            createItemRandom_itemConfig = SampleContent.Tonic,
            createItemRandom_type = EffectDefine.FindAroundPointType.byCanStand,
            createItemRandom_minRange = 150,
            createItemRandom_range = 200,
            createItemRandom_amount = 3,
            createItemRandom_delayTime = 500,
            createItemRandom_delayEffectKey = "fly",
        }, player, battle.Player(2));
        // The flight effects are sent at once, one for each item, though the items themselves
        // appear only after 500 ms.
        Assert.Equal(3, battle.TakeSent(SimCustomID.propItemFlyEffect).Length);
        battle.Run(450);
        Assert.Single(Engine.GetObjectsByLogicType(LogicType.bufferItem)!);
        battle.Run(50);
        // Skips the tonic from the first half, which comes first in the list.
        var around = Engine.GetObjectsByLogicType(LogicType.bufferItem)!.Skip(1).ToList();
        Assert.All(around, item =>
        {
            // The distance is measured from the target, not from the user. One unit on either side
            // allows for rounding of the positions.
            Assert.InRange(Point3.Distance2D(Engine.GetPosition(battle.Player(2)), Engine.GetPosition(item)), 149, 201);
            Assert.Equal((player, 3, 2), (Engine.GetObject(item, Attr.createSource), Engine.GetInt(item, Attr.heroIndex), Engine.GetInt(item, Attr.skinIndex)));
        });
        // Assert.All also passes on an empty list, so the count has to be checked as well.
        Assert.Equal(3, around.Count);
    }
}
