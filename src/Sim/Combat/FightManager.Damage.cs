/*
 * Carries one hit from raw output to lost hp. DamageTarget credits it to the creator of whatever
 * struck, then applies the critical bonus, the target's defences and the bonus from behind; life
 * steal and sp go by that amount. The back shield and then the buffers' shields lower it, and the
 * rest comes off hp. Balloons, damage commands and the view follow once hp is settled, and death
 * comes last, through Kill. DamageTarget does not check the relation of the two sides;
 * CanDamageTarget answers that for callers.
 */
namespace Skarn.Sim;

public sealed partial class FightManager
{
    /// <summary>NPCs of this type give sp like players.</summary>
    const string SpNpcType = "HB";

    const string SuckBloodEffect = "s:suckBloodEffect";

    /// <summary>The least milliseconds between two of these effects on one object, less one.</summary>
    const int SuckBloodEffectInterval = 100;

    /// <summary>So far ahead of its target a bullet still counts as coming from behind.</summary>
    const int BackDistance = 100;

    /// <summary>So many percent, but at least 1.</summary>
    static int Percent(int value, int percent) => value * percent is >= 100 and var hundredfold ? hundredfold / 100 : 1;

    /// <summary>So many percent of the source's attack, at least 1.</summary>
    public int CalOutputDamage(ObjectID source, int damageMul) => Percent(Engine.GetIntIfAny(source, Attr.attack), damageMul);

    /// <summary>Whether the target lives and stands in that relation to the source.</summary>
    public bool CanDamageTarget(ObjectID target, ObjectID source, RelationType relationType) =>
        Engine.ExistsAttr(target, Attr.alive) && Engine.GetBool(target, Attr.alive) && RelationManager.Check(source, target, relationType);

    /// <summary>One hit, carried by a bullet or not. With <paramref name="isCalBeDamage"/> the target's defences count.</summary>
    public void DamageTarget(ObjectID source, ObjectID target, int outputDamage, bool isCalBeDamage, bool cantKillTarget, ObjectID? bullet = null)
    {
        // Existence is tested first, so no attribute is read from an object that is gone. A hit
        // refused here costs no shield, gives no sp and sends no command.
        if (!Engine.ExistsSimObject(target) || Engine.GetInt(target, Attr.damageImmunity) > 0 || !Engine.GetBool(target, Attr.alive)) return;

        var attacker = CreatorOf(source);
        var damage = outputDamage;
        var critical = IsCritical(attacker, bullet);
        // The bonus comes on top of 100: with a bonus of 50, a hit of 200 becomes 300. It precedes
        // the defences, which therefore scale the critical part too.
        if (critical) damage = Percent(damage, 100 + CriticalBonus(attacker, bullet));
        if (isCalBeDamage) damage = CalBeDamage(damage, target, attacker);
        if (bullet != null) damage = CalBackBeDamage(damage, target, bullet.Value);
        // Must stay ahead of the shields, since the attacker heals by the damage before
        // absorption. Only hits on players heal.
        if (Engine.GetLogicType(target) == LogicType.player) SuckBlood(attacker, damage);

        // From here on shields take their part. Balloons and sp go by the whole damage.
        var shown = damage;
        // The back shield takes its share first, so the buffers' shields spend only on what it
        // lets through.
        if (bullet != null) damage = CalBackShieldReduce(damage, target, bullet.Value);
        damage = Math.Max(damage, 0);
        CalShieldReduce(ref damage, target);
        var balloon = (critical, absorbed: damage < shown) switch
        {
            (true, true) => BalloonType.absorbcritital,
            (true, false) => BalloonType.critical,
            (false, true) => BalloonType.absorb,
            _ => BalloonType.damage,
        };
        // A hit that the shields absorb entirely does not end the target's out-of-fight state.
        if (damage != 0) mBattleManage.ExitOutFightState(target);
        GiveSpForDamage(attacker, target, shown, bullet);

        var hp = Engine.GetInt(target, Attr.hp);
        damage = Math.Min(damage, hp);
        // After the cap, equality means a deadly hit. With hp 50, a hit of 80 is capped to 50 and
        // then lowered to 49, leaving 1. At hp 1 nothing can be taken, so the method ends without
        // balloons or damage commands, though shields and sp have already changed.
        if (cantKillTarget && damage == hp)
        {
            if (hp < 2) return;
            damage = hp - 1;
        }
        var dies = hp - damage < 1;
        // The protected target keeps its hp unchanged instead of dropping to 1, yet the commands
        // below still report the capped damage.
        if (dies && Engine.GetInt(target, Attr.cantBeKill) >= 1)
        {
            dies = false;
            Engine.CommandToObject(SimCommand.cantBeKill.Create(target, attacker));
        }
        else
        {
            Engine.SetAttr(target, Attr.hp, hp - damage);
        }

        if (Engine.GetLogicType(attacker) == LogicType.player && Engine.GetLogicType(target) == LogicType.player) Engine.SetAttr(target, Attr.lastDamager, attacker);
        if (Engine.ExistsSimObject(attacker)) Engine.CommandToObject(SimCommand.damageTarget.Create(attacker, target, damage));
        // The attacker's balloon is skipped when it hits itself, because the target's own balloon
        // below already shows the number.
        if (shown > 0 && attacker != target) mBattleManage.SendBalloon(balloon, attacker, target, shown);
        Engine.CommandToObject(SimCommand.beDamage.Create(target, attacker, damage));
        if (damage > 0) addPlayerBeDamgeRec(attacker, target);
        Engine.SendView(SimCustomID.beDamage, target, attacker, damage);
        if (shown > 0) mBattleManage.SendBalloon(balloon, target, target, shown);

        // Who answers a blow at once may have been killed for it meanwhile.
        if (dies && Engine.GetBool(target, Attr.alive)) Kill(target, attacker);
    }

    /// <summary>What somebody summoned hits for its creator, as long as there is one.</summary>
    static ObjectID CreatorOf(ObjectID source)
    {
        // Goes up one step only: the creator of a creator is not looked for.
        if (!Engine.ExistsAttr(source, Attr.createSource)) return source;
        var creator = Engine.GetObject(source, Attr.createSource);
        return Engine.ExistsSimObject(creator) ? creator : source;
    }

    /// <summary>Draws only when there is a chance.</summary>
    static bool IsCritical(ObjectID attacker, ObjectID? bullet)
    {
        var chance = Engine.GetIntIfAny(attacker, Attr.vaMul) + Engine.GetIntIfAny(attacker, Attr.exVaMul);
        if (bullet is { } carrier) chance += Engine.GetInt(carrier, Attr.bulletVaMulAdd);
        return chance >= 1 && chance >= Engine.Range(1, 101);
    }

    static int CriticalBonus(ObjectID attacker, ObjectID? bullet)
    {
        var bonus = Engine.GetIntIfAny(attacker, Attr.vaDamageMul) + Engine.GetIntIfAny(attacker, Attr.exVaDamageMul);
        return bullet is { } carrier ? bonus + Engine.GetInt(carrier, Attr.bulletVaDamageMulAdd) : bonus;
    }

    /// <summary>
    /// The increase recorded for this attacker applies first, then the target's own percentages,
    /// which add up. With a recorded 20 and target values of 10 and -30, a hit of 200 becomes 240
    /// and then 80 percent of it, 192. Percent keeps the result at 1 or more, however strong the
    /// defences.
    /// </summary>
    static int CalBeDamage(int outputDamage, ObjectID target, ObjectID source)
    {
        var percent = 100 + Engine.GetInt(target, Attr.beDamageMul) + Engine.GetInt(target, Attr.exBeDamageMul);
        var fromSource = 100;
        var increases = Engine.GetRecord(target, Rec.beDamageIncreased);
        if (!increases.isNull && increases.FindRow((int)BeDamageIncreasedCol.attacker, source) is >= 0 and var row) fromSource += (int)increases.GetGridValue(row, (int)BeDamageIncreasedCol.percent);
        return Percent(fromSource * outputDamage / 100, percent);
    }

    /// <summary>
    /// A negative value weakens hits from behind, but not below 1.
    /// </summary>
    static int CalBackBeDamage(int damage, ObjectID player, ObjectID bullet)
    {
        var more = Engine.GetIntIfAny(player, Attr.backBeDamageMul);
        return more != 0 && IsFromBehind(player, bullet) ? Percent(damage, 100 + more) : damage;
    }

    static bool IsFromBehind(ObjectID player, ObjectID bullet)
    {
        var angle = Engine.GetTargetAngle(player);
        var ahead = Point3.Translate(Engine.GetPosition(player), angle, BackDistance);
        var from = Engine.GetPosition(bullet);
        return !Angle.isInMyFront(angle, ahead.x, ahead.z, from.x, from.z);
    }

    /// <summary>
    /// Heals on each call with a positive percentage; only the visual effect is held back. At 10
    /// percent, 300 damage heals 30, and 5 damage still heals 1 because of Percent's minimum.
    /// </summary>
    void SuckBlood(ObjectID attacker, int damage)
    {
        var percent = Engine.GetIntIfAny(attacker, Attr.suckBloodMul) + Engine.GetIntIfAny(attacker, Attr.exSuckBloodMul);
        if (percent <= 0) return;
        HealTarget(attacker, attacker, Percent(damage, percent), needBalloon: false);
        // A gap of exactly 100 is still too short; 101 plays the effect again.
        if (Engine.tick - Engine.GetInt(attacker, Attr.lastSuckBloodEffectTime) <= SuckBloodEffectInterval) return;
        Util.PlayEffect(attacker, SuckBloodEffect);
        Engine.SetAttr(attacker, Attr.lastSuckBloodEffectTime, Engine.tick);
    }

    /// <summary>Both sides gain sp. A bullet may keep it from the attacker.</summary>
    static void GiveSpForDamage(ObjectID attacker, ObjectID target, int damage, ObjectID? bullet)
    {
        var targetIsPlayer = Engine.GetLogicType(target) == LogicType.player;
        var barred = bullet is { } carrier && Engine.GetBool(carrier, Attr.cantAddSp);
        // The target's modifier scales the damage before the role's factor: 200 damage at -50
        // counts as 100, times outDamageToSpMul. AddSp then applies the receiver's own percentages
        // and maximum.
        if (!barred && Engine.GetLogicType(attacker) == LogicType.player && (targetIsPlayer || IsSpNpc(target)) && Config.GetRoleConfig(attacker) is { } attackerRole)
            AddSp(attacker, ObjectID.Null, attackerRole.specialProp.outDamageToSpMul * (damage * (Engine.GetIntIfAny(target, Attr.damageSourceSpMul) + 100) / 100), checkLimit: true);
        if (targetIsPlayer && Config.GetRoleConfig(target) is { } targetRole)
            AddSp(target, ObjectID.Null, targetRole.specialProp.getDamageToSpMul * damage, checkLimit: true);
    }

    /// <summary>
    /// The type is tested first, so npcType is read only from a liveItem.
    /// </summary>
    static bool IsSpNpc(ObjectID target) => Engine.GetLogicType(target) == LogicType.liveItem && Engine.GetText(target, Attr.npcType) == SpNpcType;
}
