using static Skarn.Sim.OnEventCondition;

namespace Skarn.Sim;

// For each event: the comparisons that all have to hold, and their class.
public partial class ConditionDefine
{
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
    public compareElement_BuffPara[] attrCompares_BuffPara = [];
    public compareElement_SkillUsePara[] attrCompares_SkillUsePara = [];
    public compareElement_BulletPara[] attrCompares_BulletPara = [];

    /// <summary>Two numbers and how they must stand to each other.</summary>
    public abstract class compareElement
    {
        /// <summary>What the left side takes from its parameter.</summary>
        public AttrUtility.AttrEnum checkT1;
        public int checkT1Input;

        /// <summary>Percent of the left value.</summary>
        public int MulT1;
        public AttrUtility.ValueCompare valueCompare;
        public AttrUtility.AttrEnum checkT2;
        public int checkT2Input;
        public int MulT2;
    }

    public abstract class compareElement<T> : compareElement where T : struct, Enum
    {
        /// <summary>The parameter of the left side.</summary>
        public T compareT1;
        public T compareT2;
    }

    public sealed class compareElement_AttrChangePara : compareElement<AttrChangePara>;
    public sealed class compareElement_OwnerGetDamagePara : compareElement<OwnerGetDamagePara>;
    public sealed class compareElement_OwnerGetRecoverPara : compareElement<OwnerGetRecoverPara>;
    public sealed class compareElement_OwnerMovePara : compareElement<OwnerMovePara>;
    public sealed class compareElement_OwnerBeginMovePara : compareElement<OwnerBeginMovePara>;
    public sealed class compareElement_OwnerStopMovePara : compareElement<OwnerStopMovePara>;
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
    public sealed class compareElement_BuffPara : compareElement<BuffPara>;
    public sealed class compareElement_SkillUsePara : compareElement<SkillUsePara>;
    public sealed class compareElement_BulletPara : compareElement<BulletPara>;
}
