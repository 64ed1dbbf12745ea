namespace Skarn.Sim;

/// <summary>Changes of properties, which end with their buffer.</summary>
public abstract partial class EffectDefine
{
    public propChange_propChangeDefine[] propChange_defines = [];

    public sealed class propChange_propChangeDefine
    {
        public PropType propType;
        public PropChangeType propChangeType;
        public int value;
    }

    public enum PropChangeType
    {
        AddValue = 1,
        SetValue = 2,
    }

    public enum PropType
    {
        MaxHpMul = 0,
        SpeedMul = 1,
        DamageMul = 2,
        BeDamageMul = 3,
        Stun = 4,
        DamageImmunity = 5,
        CantMove = 6,
        CantUseSkill = 7,
        Critical = 8,
        ScaleMul = 9,
        ForceMoveRecoverHp = 10,
        MoveRecoverHpMul = 11,
        Invisible = 12,
        spChargeLimit = 13,
        OnChangeModelApplyBuffToProps = 14,
        spChargeMul = 15,
        DamageMul2 = 16,
        CantRotate = 17,
        CantInVisible = 18,
        VaMul = 19,
        VaDamageMul = 20,
        BackBeDamageMul = 21,
        CantBeKill = 22,
        ViewRangeAdd = 23,
        CanOccupyFloor = 24,
        CantCollide = 25,
        CantCollideByBullet = 26,
        SuckBloodMul = 27,
        Skill1CdMul = 28,
        ActionSet = 29,
    }

    /// <summary>How a property counts in an attribute.</summary>
    enum Counting
    {
        /// <summary>The value, added or set as the content says.</summary>
        AsConfigured,

        /// <summary>The value, always added.</summary>
        Added,

        /// <summary>As <see cref="Added"/>, but no more for several stacks.</summary>
        AddedOnce,

        /// <summary>1 for each stack, whatever the value.</summary>
        Stacks,

        /// <summary>The same; falling below 0 is an error, and it stays at 0.</summary>
        StacksFromZero,
    }

    // Two properties of the content change nothing: Critical and ForceMoveRecoverHp.
    static readonly Dictionary<PropType, (string attrName, Counting counting)[]> PropAttributes = new()
    {
        [PropType.MaxHpMul] = [(Attr.maxHpMul, Counting.AsConfigured)],
        [PropType.SpeedMul] = [(Attr.speedMul, Counting.AsConfigured)],
        [PropType.DamageMul] = [(Attr.damageMul, Counting.AsConfigured)],
        [PropType.BeDamageMul] = [(Attr.beDamageMul, Counting.AsConfigured)],
        [PropType.Stun] =
        [
            (Attr.cantMove, Counting.StacksFromZero),
            (Attr.cantUseSkill, Counting.StacksFromZero),
            (Attr.cantRotate, Counting.StacksFromZero),
            (Attr.stun, Counting.Stacks),
        ],
        [PropType.DamageImmunity] = [(Attr.damageImmunity, Counting.Stacks)],
        [PropType.CantMove] = [(Attr.cantMove, Counting.StacksFromZero), (Attr.root, Counting.Stacks)],
        [PropType.CantUseSkill] = [(Attr.cantUseSkill, Counting.StacksFromZero), (Attr.silent, Counting.Stacks)],
        [PropType.ScaleMul] = [(Attr.scaleMul, Counting.AsConfigured)],
        [PropType.MoveRecoverHpMul] = [(Attr.moveRecoverHpMul, Counting.Added)],
        [PropType.Invisible] = [(Attr.invisible, Counting.Stacks)],
        [PropType.spChargeLimit] = [(Attr.spChargeLimit, Counting.StacksFromZero)],
        [PropType.OnChangeModelApplyBuffToProps] = [(Attr.fixReplaceProp, Counting.Stacks)],
        [PropType.spChargeMul] = [(Attr.spChargeMul, Counting.Added)],
        [PropType.DamageMul2] = [(Attr.damageMul2, Counting.AsConfigured)],
        [PropType.CantRotate] = [(Attr.cantRotate, Counting.StacksFromZero)],
        [PropType.CantInVisible] = [(Attr.cantInvisible, Counting.StacksFromZero)],
        [PropType.VaMul] = [(Attr.vaMul, Counting.Added)],
        [PropType.VaDamageMul] = [(Attr.vaDamageMul, Counting.Added)],
        [PropType.BackBeDamageMul] = [(Attr.backBeDamageMul, Counting.AsConfigured)],
        [PropType.CantBeKill] = [(Attr.cantBeKill, Counting.StacksFromZero)],
        [PropType.ViewRangeAdd] = [(Attr.viewRangeAdd, Counting.Added)],
        [PropType.CanOccupyFloor] = [(Attr.canOccupyFloor, Counting.StacksFromZero)],
        [PropType.CantCollide] = [(Attr.cantCollide, Counting.StacksFromZero)],
        [PropType.CantCollideByBullet] = [(Attr.cantCollideByBullet, Counting.StacksFromZero)],
        [PropType.SuckBloodMul] = [(Attr.suckBloodMul, Counting.Added)],
        [PropType.Skill1CdMul] = [(Attr.skill1CdMul, Counting.Added)],
        [PropType.ActionSet] = [(Attr.actionSet, Counting.AddedOnce)],
    };

    /// <summary>Applies the changes for so many stacks, or undoes them with a sign of -1.</summary>
    void Excute_propChange(ObjectID source, ObjectID target, int amount, int sign)
    {
        foreach (var define in propChange_defines)
        {
            if (!PropAttributes.TryGetValue(define.propType, out var attributes)) continue;
            if (sign > 0 && source != target) ShowBlock(define.propType, target);
            foreach (var (attrName, counting) in attributes)
            {
                var value = sign * define.value;
                switch (counting)
                {
                    case Counting.AsConfigured: ChangeProp(target, attrName, define.propChangeType, value, amount); break;
                    case Counting.Added: ChangeProp(target, attrName, PropChangeType.AddValue, value, amount); break;
                    case Counting.AddedOnce: ChangeProp(target, attrName, PropChangeType.AddValue, value, 1); break;
                    case Counting.Stacks: ChangeProp(target, attrName, PropChangeType.AddValue, sign, amount); break;
                    case Counting.StacksFromZero: ChangeProp(target, attrName, PropChangeType.AddValue, sign, amount, reportError: true); break;
                }
            }
        }
    }

    /// <summary>Tells the view when somebody is stunned, rooted or silenced who was not so before.</summary>
    static void ShowBlock(PropType propType, ObjectID target)
    {
        var (attrName, balloon) = propType switch
        {
            PropType.Stun => (Attr.stun, BalloonType.stun),
            PropType.CantMove => (Attr.root, BalloonType.root),
            PropType.CantUseSkill => (Attr.silent, BalloonType.silent),
            _ => default,
        };
        if (attrName != null && Engine.GetInt(target, attrName) == 0) Module<BattleManage>().SendBalloon(balloon, target, target);
    }

    static void ChangeProp(ObjectID target, string propName, PropChangeType change, int value, int amount, bool reportError = false)
    {
        if (!Engine.ExistsAttr(target, propName)) return;
        if (change == PropChangeType.SetValue)
        {
            Engine.SetAttr(target, propName, value);
            return;
        }
        if (change != PropChangeType.AddValue) return;

        var sum = Engine.GetInt(target, propName) + value * amount;
        if (sum < 0 && reportError)
        {
            Engine.logger.Error($"改变属性错误！ 属性名: {propName}, 值: {sum}");
            sum = 0;
        }
        Engine.SetAttr(target, propName, sum);
    }
}
