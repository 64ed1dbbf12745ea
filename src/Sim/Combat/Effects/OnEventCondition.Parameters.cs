/*
 * Gives a number to each value that a comparison on an event can name. Source is 0, Target is 1
 * and SceneObj is 100 throughout. The numbers are not always positions in the list that
 * Subscription builds: OldValue is 10, while the old value stands at index 2 there.
 */
namespace Skarn.Sim;

// For each event: the parameters that a comparison can name.
public sealed partial class OnEventCondition
{
    public enum AttrChangePara { Source = 0, Target = 1, OldValue = 10, NewValue = 11, SceneObj = 100 }
    /// <summary>
    /// DamageSource is who dealt the hit; Source is whatever object was given to Init, so the two
    /// can differ.
    /// </summary>
    public enum OwnerGetDamagePara { Source = 0, Target = 1, DamageSource = 10, DamageValue = 11, SceneObj = 100 }
    public enum OwnerGetRecoverPara { Source = 0, Target = 1, RecoverSource = 10, RecoverValue = 11, SceneObj = 100 }
    public enum OwnerMovePara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerBeginMovePara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerStopMovePara { Source = 0, Target = 1, SceneObj = 100 }
    /// <summary>
    /// Killer is the attacker passed to Kill, which for something summoned is its creator as long
    /// as that exists. Its number 2 does match its index in the list.
    /// </summary>
    public enum OwnerBeforeDeathPara { Source = 0, Target = 1, Killer = 2, SceneObj = 100 }
    public enum OwnerDeathPara { Source = 0, Target = 1, Killer = 2, SceneObj = 100 }
    public enum OwnerCantBeKillPara { Source = 0, Target = 1, Killer = 2, SceneObj = 100 }
    public enum OwnerRelivePara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerBornPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerCollisionEnemyPara { Source = 0, Target = 1, CollisionObj = 10, SceneObj = 100 }
    public enum OwnerBackShieldDestroyPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerShieldDestroyPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerOccupyFloorPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerModelBeginPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerModelRecoverPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerOutFightPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerInFightPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum OwnerPickupItemPara { Source = 0, target = 1, SceneObj = 100 }
    public enum BuffPara { Source = 0, Target = 1, SceneObj = 100 }
    public enum SkillUsePara { Source = 0, Target = 1, SceneObj = 100 }
    public enum BulletPara { Source = 0, Target = 1, SceneObj = 100 }
}
