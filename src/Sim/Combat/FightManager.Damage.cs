namespace Skarn.Sim;

public sealed partial class FightManager
{
    /// <summary>So many percent of the source's attack, at least 1.</summary>
    public int CalOutputDamage(ObjectID source, int damageMul) => throw new NotImplementedException();

    /// <summary>Whether the target lives and stands in that relation to the source.</summary>
    public bool CanDamageTarget(ObjectID target, ObjectID source, RelationType relationType) => throw new NotImplementedException();

    /// <summary>One hit, carried by a bullet or not. With <paramref name="isCalBeDamage"/> the target's defences count.</summary>
    public void DamageTarget(ObjectID source, ObjectID target, int outputDamage, bool isCalBeDamage, bool cantKillTarget, ObjectID? bullet = null) =>
        throw new NotImplementedException();
}
