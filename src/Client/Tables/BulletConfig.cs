/*
 * Holds the values of one bullet and no logic. BulletConfigDict finds it by the asset's name,
 * which therefore has to be unique among bullets.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One kind of bullet; <see cref="SimBulletConfig"/> says what the values mean.</summary>
public sealed class BulletConfig : DataAsset
{
    /// <summary>For authors only.</summary>
    public string info = "";
    public string bulletVisualId = "";
    public BulletType bulletType;
    public int rangeEffectType;
    public RelationType bulletRelationType;
    public int bulletRadius;
    public bool canPenetrateTerrain;
    public bool canPenetrateEnemy;
    public bool cantHideByGrass;
    public bool canRecordPos;
    public bool cantAddSp;
    public bool destroyBoom;
    public BulletDamageRangeType bulletDamageRangeType;
    public int damageRadius;
    public int damageLength;
    public int damageWidth;
    public int damageHeight;
    public int damageAngle;
    public int maxEffectCount;
    /// <summary>
    /// Here and in the next three fields a new bullet starts with a value other than 0; the other
    /// numbers start at 0.
    /// </summary>
    public int speed = 5;
    public int life = 1;
    public int boomerangFlyTime = 1000;
    public int boomerangStayTime = 500;
    public int rayRange;
    public int delayActiveTime;
    public int randomOffsetX;
    public int randomOffsetZ;
    public int offsetX;
    public int offsetY;
    public int offsetZ;
    public int offectAngle;
    public int bulletVaMulAdd;
    public int bulletVaDamageMulAdd;
    /// <summary>
    /// Starts empty rather than null, so a bullet without effects can be looped over like one with
    /// them.
    /// </summary>
    public EffectDefineBullet[] effectDefineBullet = [];
}
