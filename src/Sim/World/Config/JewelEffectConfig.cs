/*
 * Describes a jewel's effect as property changes, which ConfigManage stores and finds by key.
 */
namespace Skarn.Sim;

public sealed class JewelEffectConfig(PropertyItem[] props)
{
    /// <summary>
    /// The spread copies the array, so later changes to the caller's array do not reach this list.
    /// </summary>
    public readonly List<PropertyItem> m_props = [.. props];
}

public record struct PropertyItem(JewelPropertyType property, JewelPropertyAddType addType, int value);

public enum JewelPropertyType
{
    AttackMul = 0,
    VaMul = 1,
    VaDamageMul = 2,
    MaxHpMul = 3,
    MoveRecoverHpMul = 4,
    MoveRecoverHpRatioMul = 5,
    SpeedMul = 6,
    CoolDownReduce = 7,
    AddSpMul = 8,
    BeDamageMul = 9,
    SuckBloodMul = 10,
}

public enum JewelPropertyAddType
{
    Percent = 0,
    Absolute = 1,
}
