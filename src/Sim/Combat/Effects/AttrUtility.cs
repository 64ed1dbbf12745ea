namespace Skarn.Sim;

/// <summary>Numbers for the comparisons of conditions.</summary>
public static class AttrUtility
{
    public enum ValueCompare
    {
        Equal = 0,
        UnEqual = 1,
        MoreThan = 2,
        LessThan = 3,
        MoreThanEqual = 4,
        LessThanEqual = 5,
    }

    /// <summary>What a side takes from its parameter. From 10 on: the attribute of that name.</summary>
    public enum AttrEnum
    {
        /// <summary>A constant.</summary>
        Input = 0,

        /// <summary>The parameter's own number.</summary>
        SelfAsAttr = 1,
        ObjId = 2,
        hp = 10,
        maxHp = 11,
        speed = 12,
        attack = 13,
        damageMul = 14,
        beDamageMul = 15,
        posX = 16,
        posY = 17,
        posZ = 18,
        isMove = 19,
        alive = 100,
        battleType = 150,
    }
}
