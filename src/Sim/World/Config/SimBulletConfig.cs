namespace Skarn.Sim;

/// <summary>One kind of bullet. Distances are scene units, times milliseconds.</summary>
public sealed class SimBulletConfig
{
    public string bulletVisualId = "";
    public BulletType bulletType;
    public int rangeEffectType;

    /// <summary>Whom it may hit.</summary>
    public RelationType bulletRelationType;
    public int bulletRadius;
    public bool canPenetrateTerrain;
    public bool canPenetrateEnemy;
    public bool cantHideByGrass;

    /// <summary>It explodes at the end of its flight.</summary>
    public bool destroyBoom;
    public BulletDamageRangeType bulletDamageRangeType;
    public int damageRadius;
    public int damageLength;
    public int damageWidth;
    public int damageHeight;
    public int damageAngle;

    /// <summary>Most objects that one explosion hits; below 1 without limit. With 1 it hits only what it ran into.</summary>
    public int maxEffectCount;

    /// <summary>Units per second.</summary>
    public int speed = 5;
    public int life = 1;
    public int boomerangFlyTime = 1000;
    public int boomerangStayTime = 500;
    public int rayRange;

    /// <summary>From its creation to its activation.</summary>
    public int delayActiveTime;
    public int randomOffsetX;
    public int randomOffsetZ;
    public int offsetX;
    public int offsetY;
    public int offsetZ;
    public int offectAngle;

    /// <summary>Added to the chance of a critical hit, in percent.</summary>
    public int bulletVaMulAdd;

    /// <summary>Added to the bonus of a critical hit, in percent.</summary>
    public int bulletVaDamageMulAdd;

    /// <summary>The shooter can move to where it is.</summary>
    public bool canRecordPos;

    /// <summary>Its damage gives the shooter no sp.</summary>
    public bool cantAddSp;
    public EffectDefineBullet[] effectDefineBullet = [];
}
