/*
 * Decides conditions of the kind attr by comparing pairs of numbers drawn from an event.
 * ConditionPass_attr asks ComparisonsFor for the list that belongs to the event and runs CheckNow
 * on it until one comparison fails. CheckNow has Resolve turn each side's parameter into an object
 * or a number, lets AttrUtility fetch the value, scales it by percent and compares. The typed
 * element classes differ only in their parameter enum; the checks work on their shared base, where
 * the parameters are plain integers.
 */
using System.Runtime.CompilerServices;
using static Skarn.Sim.OnEventCondition;

namespace Skarn.Sim;

// For each event: the comparisons that all have to hold, and their class.
public partial class ConditionDefine
{
    /// <summary>
    /// An empty list, the default here and below, lets the condition hold for its event.
    /// </summary>
    public compareElement_AttrChangePara[] attrCompares_AttrChangePara = [];
    public compareElement_OwnerGetDamagePara[] attrCompares_OwnerGetDamagePara = [];
    public compareElement_OwnerGetRecoverPara[] attrCompares_OwnerGetRecoverPara = [];
    public compareElement_OwnerMovePara[] attrCompares_OwnerMovePara = [];
    public compareElement_OwnerBeginMovePara[] attrCompares_OwnerBeginMovePara = [];
    public compareElement_OwnerStopMovePara[] attrCompares_OwnerStopMovePara = [];
    public compareElement_OwnerBeforeDeathPara[] attrCompares_OwnerBeforeDeathPara = [];
    public compareElement_OwnerDeathPara[] attrCompares_OwnerDeathPara = [];
    public compareElement_OwnerCantBeKillPara[] attrCompares_OwnerCantBeKillPara = [];
    public compareElement_OwnerRelivePara[] attrCompares_OwnerRelivePara = [];
    public compareElement_OwnerBornPara[] attrCompares_OwnerBornPara = [];
    public compareElement_OwnerCollisionEnemyPara[] attrCompares_OwnerCollisionEnemyPara = [];
    public compareElement_OwnerBackShieldDestroyPara[] attrCompares_OwnerBackShieldDestroyPara = [];
    public compareElement_OwnerShieldDestroyPara[] attrCompares_OwnerShieldDestroyPara = [];
    public compareElement_OwnerOccupyFloorPara[] attrCompares_OwnerOccupyFloorPara = [];
    public compareElement_OwnerModelBeginPara[] attrCompares_OwnerModelBeginPara = [];
    public compareElement_OwnerModelRecoverPara[] attrCompares_OwnerModelRecoverPara = [];
    public compareElement_OwnerOutFightPara[] attrCompares_OwnerOutFightPara = [];
    public compareElement_OwnerInFightPara[] attrCompares_OwnerInFightPara = [];
    public compareElement_OwnerPickupItem[] attrCompares_OwnerPickupItemPara = [];
    /// <summary>
    /// Shared by BuffStart, BuffUpdate and BuffEnd, so one list serves whichever of them the
    /// condition is tested for.
    /// </summary>
    public compareElement_BuffPara[] attrCompares_BuffPara = [];
    public compareElement_SkillUsePara[] attrCompares_SkillUsePara = [];
    public compareElement_BulletPara[] attrCompares_BulletPara = [];

    /// <summary>For a parameter that is no number.</summary>
    const int NoNumber = -999;

    /// <summary>
    /// The first failing comparison settles the answer. An event that ComparisonsFor does not know
    /// gets an empty list and so passes.
    /// </summary>
    bool ConditionPass_attr(TriggerEvent triggerEventCur, VarList data)
    {
        foreach (var item in ComparisonsFor(triggerEventCur))
        {
            if (!CheckNow(triggerEventCur, data, item)) return false;
        }
        return true;
    }

    // The lists for moves and picked items are in the content, but no event reads them.
    compareElement[] ComparisonsFor(TriggerEvent triggerEvent) => triggerEvent switch
    {
        TriggerEvent.OwnerAttrChange => attrCompares_AttrChangePara,
        TriggerEvent.OwnerGetDamage => attrCompares_OwnerGetDamagePara,
        TriggerEvent.OwnerGetRecover => attrCompares_OwnerGetRecoverPara,
        TriggerEvent.OwnerDeath => attrCompares_OwnerDeathPara,
        TriggerEvent.OwnerRelive => attrCompares_OwnerRelivePara,
        TriggerEvent.OwnerBorn => attrCompares_OwnerBornPara,
        TriggerEvent.OwnerCollisionEnemy => attrCompares_OwnerCollisionEnemyPara,
        TriggerEvent.OwnerBackShieldDestroy => attrCompares_OwnerBackShieldDestroyPara,
        TriggerEvent.OwnerModelChangeEnd => attrCompares_OwnerModelRecoverPara,
        TriggerEvent.OwnerOutFight => attrCompares_OwnerOutFightPara,
        TriggerEvent.OwnerInFight => attrCompares_OwnerInFightPara,
        TriggerEvent.OwnerBeforeDeath => attrCompares_OwnerBeforeDeathPara,
        TriggerEvent.OwnerModelChangeBegin => attrCompares_OwnerModelBeginPara,
        TriggerEvent.OwnerBeginMove => attrCompares_OwnerBeginMovePara,
        TriggerEvent.OwnerStopMove => attrCompares_OwnerStopMovePara,
        TriggerEvent.OwnerCantBeKill => attrCompares_OwnerCantBeKillPara,
        TriggerEvent.BuffStart or TriggerEvent.BuffEnd or TriggerEvent.BuffUpdate => attrCompares_BuffPara,
        TriggerEvent.BulletHit => attrCompares_BulletPara,
        TriggerEvent.Skill => attrCompares_SkillUsePara,
        TriggerEvent.OwnerShieldDestroy => attrCompares_OwnerShieldDestroyPara,
        TriggerEvent.OwnerOccupyFloor => attrCompares_OwnerOccupyFloorPara,
        _ => [],
    };

    /// <summary>
    /// With 301 hp and MulT1 50 the left side is 150, as the fraction is dropped; against an Input
    /// of 150 at MulT2 100, Equal holds.
    /// </summary>
    static bool CheckNow(TriggerEvent triggerEvent, VarList data, compareElement item)
    {
        // Each side gets an object and a number, and checkT1 or checkT2 has to ask for the one
        // that the parameter supplies: SelfAsAttr reads the number, an attribute's name the
        // object, and Input neither.
        var (obj1, number1) = Resolve(triggerEvent, item.Parameter1, data);
        var (obj2, number2) = Resolve(triggerEvent, item.Parameter2, data);
        // Multiplied before the division so that small values keep their share: 3 at 50 percent
        // gives 1, while 50 / 100 on its own would be 0. The product is an int, so value times
        // percent has to stay within 2147483647.
        var left = AttrUtility.GetCompareValue(obj1, item.checkT1, item.checkT1Input, number1) * item.MulT1 / 100;
        var right = item.MulT2 * AttrUtility.GetCompareValue(obj2, item.checkT2, item.checkT2Input, number2) / 100;
        return AttrUtility.AttrCompare(left, right, item.valueCompare);
    }

    /// <summary>The object or the number that a parameter of the event stands for.</summary>
    static (ObjectID obj, int number) Resolve(TriggerEvent triggerEvent, int parameter, VarList data) => (triggerEvent, parameter) switch
    {
        // These mean the same for every event.
        (_, (int)BuffPara.Source) => (data.GetObject(0), NoNumber),
        (_, (int)BuffPara.Target) => (data.GetObject(1), NoNumber),
        (_, (int)BuffPara.SceneObj) => (Module<BattleManage>().SimScene, NoNumber),

        (TriggerEvent.OwnerAttrChange, (int)AttrChangePara.OldValue) => (ObjectID.Null, data.GetInt32(2)),
        (TriggerEvent.OwnerAttrChange, (int)AttrChangePara.NewValue) => (ObjectID.Null, data.GetInt32(3)),
        (TriggerEvent.OwnerGetDamage, (int)OwnerGetDamagePara.DamageSource) => (data.GetObject(2), NoNumber),
        (TriggerEvent.OwnerGetDamage, (int)OwnerGetDamagePara.DamageValue) => (ObjectID.Null, data.GetInt32(3)),
        (TriggerEvent.OwnerGetRecover, (int)OwnerGetRecoverPara.RecoverSource) => (data.GetObject(2), NoNumber),
        (TriggerEvent.OwnerGetRecover, (int)OwnerGetRecoverPara.RecoverValue) => (ObjectID.Null, data.GetInt32(3)),
        (TriggerEvent.OwnerBeforeDeath or TriggerEvent.OwnerDeath or TriggerEvent.OwnerCantBeKill, (int)OwnerDeathPara.Killer) => (data.GetObject(2), NoNumber),
        (TriggerEvent.OwnerCollisionEnemy, (int)OwnerCollisionEnemyPara.CollisionObj) => (data.GetObject(2), NoNumber),
        (TriggerEvent.Skill, >= 2 and < 100) => (ObjectID.Null, 0),
        _ => (ObjectID.Null, NoNumber),
    };

    /// <summary>Two numbers and how they must stand to each other.</summary>
    public abstract class compareElement
    {
        /// <summary>What the left side takes from its parameter.</summary>
        public AttrUtility.AttrEnum checkT1;
        /// <summary>
        /// Used only when checkT1 is Input.
        /// </summary>
        public int checkT1Input;

        /// <summary>Percent of the left value.</summary>
        public int MulT1;
        /// <summary>
        /// Reads from left to right: LessThan asks whether the left side is the smaller. A number
        /// outside the enum makes the comparison fail.
        /// </summary>
        public AttrUtility.ValueCompare valueCompare;
        public AttrUtility.AttrEnum checkT2;
        public int checkT2Input;
        /// <summary>
        /// Percent as well: 100 leaves the value as it is, and an unset 0 turns the right side into
        /// 0.
        /// </summary>
        public int MulT2;

        // The parameters of both sides, whichever event they belong to.
        internal abstract int Parameter1 { get; }
        /// <summary>
        /// Resolve switches on these plain numbers together with the event, because the same number
        /// can mean different things in the enums of two events.
        /// </summary>
        internal abstract int Parameter2 { get; }
    }

    /// <summary>
    /// T needs an underlying type as wide as int, since Unsafe.BitCast throws when the sizes
    /// differ. The constraint only demands an enum, so the compiler would let one built on byte
    /// through.
    /// </summary>
    public abstract class compareElement<T> : compareElement where T : struct, Enum
    {
        /// <summary>The parameter of the left side.</summary>
        public T compareT1;
        public T compareT2;

        internal override int Parameter1 => Unsafe.BitCast<T, int>(compareT1);
        internal override int Parameter2 => Unsafe.BitCast<T, int>(compareT2);
    }

    /// <summary>
    /// Old and new value both come as numbers, so SelfAsAttr reads them. A fall from 300 to 120
    /// meets NewValue LessThan OldValue with MulT1 100 and MulT2 50, as 120 is below 150.
    /// </summary>
    public sealed class compareElement_AttrChangePara : compareElement<AttrChangePara>;
    /// <summary>
    /// DamageSource resolves to an object, for attribute names, and DamageValue to a number, for
    /// SelfAsAttr.
    /// </summary>
    public sealed class compareElement_OwnerGetDamagePara : compareElement<OwnerGetDamagePara>;
    public sealed class compareElement_OwnerGetRecoverPara : compareElement<OwnerGetRecoverPara>;
    public sealed class compareElement_OwnerMovePara : compareElement<OwnerMovePara>;
    public sealed class compareElement_OwnerBeginMovePara : compareElement<OwnerBeginMovePara>;
    public sealed class compareElement_OwnerStopMovePara : compareElement<OwnerStopMovePara>;
    /// <summary>
    /// Resolve reads the killer of this event, of OwnerDeath and of OwnerCantBeKill through
    /// OwnerDeathPara.Killer, so the killer needs the same number in all three enums.
    /// </summary>
    public sealed class compareElement_OwnerBeforeDeathPara : compareElement<OwnerBeforeDeathPara>;
    public sealed class compareElement_OwnerDeathPara : compareElement<OwnerDeathPara>;
    public sealed class compareElement_OwnerCantBeKillPara : compareElement<OwnerCantBeKillPara>;
    public sealed class compareElement_OwnerRelivePara : compareElement<OwnerRelivePara>;
    public sealed class compareElement_OwnerBornPara : compareElement<OwnerBornPara>;
    public sealed class compareElement_OwnerCollisionEnemyPara : compareElement<OwnerCollisionEnemyPara>;
    public sealed class compareElement_OwnerBackShieldDestroyPara : compareElement<OwnerBackShieldDestroyPara>;
    public sealed class compareElement_OwnerShieldDestroyPara : compareElement<OwnerShieldDestroyPara>;
    public sealed class compareElement_OwnerOccupyFloorPara : compareElement<OwnerOccupyFloorPara>;
    public sealed class compareElement_OwnerModelBeginPara : compareElement<OwnerModelBeginPara>;
    public sealed class compareElement_OwnerModelRecoverPara : compareElement<OwnerModelRecoverPara>;
    public sealed class compareElement_OwnerOutFightPara : compareElement<OwnerOutFightPara>;
    public sealed class compareElement_OwnerInFightPara : compareElement<OwnerInFightPara>;
    public sealed class compareElement_OwnerPickupItem : compareElement<OwnerPickupItemPara>;
    /// <summary>
    /// Resolve tests the numbers of Source, Target and SceneObj first and for any event. The other
    /// parameter enums therefore cannot give these three numbers another meaning.
    /// </summary>
    public sealed class compareElement_BuffPara : compareElement<BuffPara>;
    public sealed class compareElement_SkillUsePara : compareElement<SkillUsePara>;
    /// <summary>
    /// For BulletHit only source, target and scene resolve; any other parameter gives the Null
    /// object and -999.
    /// </summary>
    public sealed class compareElement_BulletPara : compareElement<BulletPara>;
}
