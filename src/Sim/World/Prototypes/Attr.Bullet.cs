namespace Skarn.Sim;

// Further attributes of bullets.
public static partial class Attr
{
    public const string bulletType = "bulletType";
    public const string bulletRelationType = "bulletRelationType";
    public const string bulletDamageRangeType = "bulletDamageRangeType";
    public const string rangeEffectType = "rangeEffectType";
    public const string damageRadius = "damageRadius";
    public const string damageLength = "damageLength";
    public const string damageWidth = "damageWidth";
    public const string damageHeight = "damageHeight";
    public const string damageAngle = "damageAngle";
    public const string flyDistance = "flyDistance";
    public const string delayActiveTime = "delayActiveTime";
    public const string config = "config";
    public const string maxEffectCount = "maxEffectCount";
    public const string source = "source";
    public const string visualId = "visualId";
    public const string sourceAngle = "sourceAngle";
    public const string offsetAngle = "offsetAngle";
    public const string offsetX = "offsetX";
    public const string offsetZ = "offsetZ";
    public const string randomOffsetX = "randomOffsetX";
    public const string randomOffsetZ = "randomOffsetZ";
    public const string hitObject = "hitObject";
    public const string hasHit = "hasHit";
    public const string hasHitTarget = "hasHitTarget";
    public const string canPenetrateEnemy = "canPenetrateEnemy";
    public const string canPenetrateTerrain = "canPenetrateTerrain";
    public const string cantHideByGrass = "cantHideByGrass";
    public const string rayRange = "rayRange";
    public const string canRecordPos = "canRecordPos";
    public const string activeTime = "activeTime";
    public const string chargeTime = "chargeTime";
    public const string cantAddSp = "cantAddSp";
    public const string boomerangStage = "boomerangStage";
    public const string boomerangFlyTime = "boomerangFlyTime";
    public const string boomerangStayTime = "boomerangStayTime";
    public const string destroyBoom = "destroyBoom";
    public const string bulletVaMulAdd = "bulletVaMulAdd";
    public const string bulletVaDamageMulAdd = "bulletVaDamageMulAdd";
}
