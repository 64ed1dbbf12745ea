namespace Skarn.Sim;

/// <summary>Damage and healing.</summary>
public abstract partial class EffectDefine
{
    public int backShieldValue;

    /// <summary>Names the group of hits that attached buffers go with.</summary>
    public string damage_Group = "";
    public damage_damageDefine[] damage_damages = [];

    public RelationType healRelation;
    public int healFixValue;

    /// <summary>Percent of the target's maximum hp, when there is no fixed value.</summary>
    public int healMulValue;

    /// <summary><see cref="ChooseTarget.source"/>: the target takes more damage from the source; else from itself.</summary>
    public ChooseTarget damageIncrease_damageSource;
    public int damageIncrease_increasePercent = 50;

    /// <summary>Buffers that the target's later hits of a group put on their victims.</summary>
    public string damageAttachEffect_damageGroup = "";
    public string[] damageAttachEffect_AttachBuff_DamageBefore = [];
    public string[] damageAttachEffect_AttachBuff_DamageEnd = [];

    // The target hits an enemy near it. Times are milliseconds, the speed units per second.
    public int selectEnemyAttack_range;
    public int selectEnemyAttack_flySpeed = 100;
    public int selectEnemyAttack_prepareTime;
    public string selectEnemyAttack_effectItemKey = "";
    public SelectEnemyAttackType selectEnemyAttack_type;
    public int selectEnemyAttack_damageMul;
    public int selectEnemyAttack_damageAdd;

    /// <summary>One hit.</summary>
    public sealed class damage_damageDefine
    {
        /// <summary>Whom it concerns.</summary>
        public RelationType damageRelation;
        public int valueFixed;

        /// <summary>Percent of the source's attack.</summary>
        public int valueUserPower;

        // Percent of the target's hp; 0 for none.
        public int maxHpMulDamage;
        public int curHpMulDamage;

        /// <summary>Raises the damage with the hp that the target has lost.</summary>
        public int executeMul;
        public DamageType damageType;
        public bool damage_cantKillTarget;
    }

    public enum DamageType
    {
        normal = 0,

        /// <summary>Past the target's defences.</summary>
        direct = 1,
    }

    public enum SelectEnemyAttackType
    {
        minHp = 0,
        random = 1,
    }

    void Excute_damage(ObjectID source, ObjectID target, int amount, ObjectID? bullet)
    {
        var fight = FightManager.Instance;
        foreach (var hit in damage_damages)
        {
            if (!fight.CanDamageTarget(target, source, hit.damageRelation)) continue;
            var damage = CalDamage(hit, source, target);
            var attached = FindAttachedBuffers(source, damage_Group);
            if (attached != null) AddBuffers(target, source, attached.listDamageAttachBuffOnDamageBefore);
            fight.DamageTarget(source, target, amount * damage, hit.damageType != DamageType.direct, hit.damage_cantKillTarget, bullet);
            // The hit may have destroyed an NPC.
            if (attached != null && Engine.ExistsSimObject(target)) AddBuffers(target, source, attached.listDamageAttachBuffOnDamageEnd);
        }
    }

    static int CalDamage(damage_damageDefine hit, ObjectID source, ObjectID target)
    {
        var hp = Engine.GetInt(target, Attr.hp);
        var maxHp = Engine.GetInt(target, Attr.maxHp);
        var mul = hit.valueUserPower;
        if (hit.executeMul > 0 && maxHp > 0)
        {
            var hpPercent = hp * 100 / maxHp;
            mul = mul * ((100 - hpPercent) * hit.executeMul / 100 + 100) / 100;
        }
        var damage = hit.valueFixed + FightManager.Instance.CalOutputDamage(source, mul);
        if (hit.maxHpMulDamage > 0) damage += hit.maxHpMulDamage * maxHp / 100;
        if (hit.curHpMulDamage > 0) damage += hit.curHpMulDamage * hp / 100;
        return damage;
    }

    void Excute_heal(ObjectID source, ObjectID target, int amount)
    {
        var fight = FightManager.Instance;
        if (!fight.CanHealTarget(target, source, healRelation)) return;
        if (healFixValue < 1 && healMulValue < 1)
        {
            Engine.logger.Error("Excute_heal error!!!!");
            return;
        }
        var heal = healFixValue > 0 ? healFixValue : Math.Max(Engine.GetInt(target, Attr.maxHp) * healMulValue / 100, 1);
        fight.HealTarget(target, source, heal * amount, needBalloon: true);
    }

    void Excute_backShield(ObjectID target, bool reset) => Engine.SetAttr(target, Attr.backShield, reset ? 0 : backShieldValue);

    void Excute_damageIncrease(ObjectID source, ObjectID target, int? buffUid)
    {
        if (buffUid == null)
        {
            Engine.logger.Error($"damageIncrease works only in buffers, source:{source},target:{target}");
            return;
        }
        if (!Engine.ExistsRecord(target, Rec.beDamageIncreased) || ChangeDamageIncrease(source, target, damageIncrease_increasePercent)) return;
        Engine.AddRecordRow(target, Rec.beDamageIncreased, DamageIncreaseKey(source, target), damageIncrease_increasePercent);
    }

    /// <summary>The row stays when its buffers are gone.</summary>
    void RecoverDamageIncrease(ObjectID source, ObjectID target)
    {
        if (Engine.ExistsRecord(target, Rec.beDamageIncreased)) ChangeDamageIncrease(source, target, -damageIncrease_increasePercent);
    }

    /// <summary>False when there is no row yet.</summary>
    bool ChangeDamageIncrease(ObjectID source, ObjectID target, int change)
    {
        var row = Engine.FindRecordRow(target, Rec.beDamageIncreased, (int)BeDamageIncreasedCol.attacker, DamageIncreaseKey(source, target));
        if (row < 0) return false;
        var percent = (int)Engine.QueryRecordGrid(target, Rec.beDamageIncreased, row, (int)BeDamageIncreasedCol.percent);
        Engine.SetRecordGrid(target, Rec.beDamageIncreased, row, (int)BeDamageIncreasedCol.percent, percent + change);
        return true;
    }

    ObjectID DamageIncreaseKey(ObjectID source, ObjectID target) => damageIncrease_damageSource == ChooseTarget.source ? source : target;

    static FightManager.RoleDamageAttachEffectData? FindAttachedBuffers(ObjectID attacker, string damageGroup)
    {
        if (!FightManager.Instance.dictionaryRoleDamageAttachEffect.TryGetValue(attacker, out var groups)) return null;
        foreach (var group in groups)
        {
            if (group.index == damageGroup) return group;
        }
        return null;
    }

    void Excute_damageAttachEffect(ObjectID target)
    {
        if (FindAttachedBuffers(target, damageAttachEffect_damageGroup) is not { } attached)
        {
            attached = new() { index = damageAttachEffect_damageGroup };
            var ofAll = FightManager.Instance.dictionaryRoleDamageAttachEffect;
            if (!ofAll.TryGetValue(target, out var groups)) ofAll[target] = groups = [];
            groups.Add(attached);
        }
        attached.listDamageAttachBuffOnDamageBefore.AddRange(damageAttachEffect_AttachBuff_DamageBefore);
        attached.listDamageAttachBuffOnDamageEnd.AddRange(damageAttachEffect_AttachBuff_DamageEnd);
    }

    void RecoverDamageAttachEffect(ObjectID target)
    {
        // None when a condition kept the effect from running.
        if (FindAttachedBuffers(target, damageAttachEffect_damageGroup) is not { } attached) return;
        foreach (var buffer in damageAttachEffect_AttachBuff_DamageBefore) attached.listDamageAttachBuffOnDamageBefore.Remove(buffer);
        foreach (var buffer in damageAttachEffect_AttachBuff_DamageEnd) attached.listDamageAttachBuffOnDamageEnd.Remove(buffer);
    }

    /// <summary>The target chooses a victim near it and hits it when the projectile has arrived.</summary>
    void Excute_selectEnemyAttack(ObjectID source, ObjectID target)
    {
        if (!Engine.ExistsSimObject(source) || !Engine.ExistsSimObject(target)) return;
        var enemies = Engine.GetRangeObject(target, selectEnemyAttack_range, (int)(SimObjectType.player | SimObjectType.npc)) ?? [];
        enemies.RemoveAll(enemy => !CanBeSelected(target, enemy));
        if (enemies.Count == 0) return;

        ObjectID victim;
        switch (selectEnemyAttack_type)
        {
            case SelectEnemyAttackType.minHp: victim = enemies.MinBy(enemy => Engine.GetInt(enemy, Attr.hp) + Engine.GetInt(enemy, Attr.shield)); break;
            case SelectEnemyAttackType.random: victim = enemies[Engine.Range(0, enemies.Count)]; break;
            default: return;
        }

        var flight = selectEnemyAttack_flySpeed < 1 ? 0 : Point3.Distance2D(Engine.GetPosition(target), Engine.GetPosition(victim)) * 1000 / selectEnemyAttack_flySpeed;
        if (flight < 1) flight = 100;
        var damage = FightManager.Instance.CalOutputDamage(target, selectEnemyAttack_damageMul) + selectEnemyAttack_damageAdd;
        Engine.AddHeartOnce(target, HB_SelectEnemyAttack, flight + selectEnemyAttack_prepareTime, victim, damage);
        Engine.SendView(SimCustomID.bulletAutoHit, target, victim, selectEnemyAttack_effectItemKey, selectEnemyAttack_prepareTime, flight);
    }

    static bool CanBeSelected(ObjectID attacker, ObjectID enemy) =>
        !(Engine.ExistsAttr(enemy, Attr.cantDetect) && Engine.GetBool(enemy, Attr.cantDetect))
        && Engine.GetBool(enemy, Attr.alive)
        && RelationManager.Check(attacker, enemy, RelationType.Enemy)
        && Util.ACanSeeB(attacker, enemy);

    static void HB_SelectEnemyAttack(ObjectID self, int sepTime, VarList paras)
    {
        var victim = paras.GetObject(0);

        // Asked about the attacker: it must still live, wherever the victim is by now.
        if (FightManager.Instance.CanDamageTarget(self, victim, RelationType.Enemy))
            FightManager.Instance.DamageTarget(self, victim, paras.GetInt32(1), isCalBeDamage: false, cantKillTarget: false);
    }
}
