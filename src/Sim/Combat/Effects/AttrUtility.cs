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

    public static bool AttrCompare(int vA, int vB, ValueCompare valueCompare) => valueCompare switch
    {
        ValueCompare.Equal => vA == vB,
        ValueCompare.UnEqual => vA != vB,
        ValueCompare.MoreThan => vA > vB,
        ValueCompare.LessThan => vA < vB,
        ValueCompare.MoreThanEqual => vA >= vB,
        ValueCompare.LessThanEqual => vA <= vB,
        _ => false,
    };

    /// <summary>What a side takes from its parameter, which is an object or, as <paramref name="self"/>, a number.</summary>
    public static int GetCompareValue(ObjectID Obj, AttrEnum attrName, int valueInput, int self) => attrName switch
    {
        AttrEnum.Input => valueInput,
        AttrEnum.SelfAsAttr => self,
        AttrEnum.ObjId => (int)(Obj.Ident * 100 + Obj.Serial),
        _ => VarDataToInt(Engine.QueryAttr(Obj, attrName.ToString())),
    };

    /// <summary>-1 for what is neither a whole number nor a flag.</summary>
    static int VarDataToInt(VarData v) => v.nType is VarType.Int16 or VarType.Int32 or VarType.Int64 or VarType.Boolean ? (int)v : -1;
}
