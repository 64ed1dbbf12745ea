namespace Skarn.Sim;

public sealed partial class FightManager
{
    public bool CanHealTarget(ObjectID target, ObjectID source, RelationType relationType) => CanDamageTarget(target, source, relationType);

    public void HealTarget(ObjectID target, ObjectID source, int outputHeal, bool needBalloon) => throw new NotImplementedException();
}
