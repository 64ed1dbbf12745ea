/*
 * Restores hp up to the maximum and reports the amount really gained, for direct heals as well as
 * the life steal of SuckBlood.
 */
namespace Skarn.Sim;

public sealed partial class FightManager
{
    public bool CanHealTarget(ObjectID target, ObjectID source, RelationType relationType) => CanDamageTarget(target, source, relationType);

    public void HealTarget(ObjectID target, ObjectID source, int outputHeal, bool needBalloon)
    {
        if (!Engine.GetBool(target, Attr.alive)) return;
        var hp = Engine.GetInt(target, Attr.hp);
        // With hp 90 of 100, a heal of 30 gives 10. A negative heal counts as 0, so healing cannot
        // hurt.
        var healed = Math.Min(Math.Max(outputHeal, 0), Engine.GetInt(target, Attr.maxHp) - hp);
        // At full hp nobody is told, so OwnerGetRecover does not fire.
        if (healed < 1) return;

        Engine.SetAttr(target, Attr.hp, hp + healed);
        if (Engine.ExistsSimObject(source)) Engine.CommandToObject(SimCommand.healTarget.Create(source, target, healed));
        if (needBalloon && source != target) mBattleManage.SendBalloon(BalloonType.addhp, source, target, healed);
        Engine.CommandToObject(SimCommand.beHeal.Create(target, source, healed));
        if (needBalloon) mBattleManage.SendBalloon(BalloonType.addhp, target, target, healed);
    }
}
