namespace Skarn.Sim;

/// <summary>Sp, and hp as a price.</summary>
public sealed partial class FightManager
{
    /// <summary>With <paramref name="checkLimit"/> nothing is added while the target's gain is barred.</summary>
    public static void AddSp(ObjectID target, ObjectID source, int addValue, bool checkLimit)
    {
        if (addValue < 0 || checkLimit && Engine.GetInt(target, Attr.spChargeLimit) > 0) return;
        var sp = Engine.GetInt(target, Attr.sp);
        var maxSp = Engine.GetInt(target, Attr.maxSp);
        if (sp > maxSp) return;     // Overcharged: it stays so until it is spent.
        var percent = 100 + Engine.GetInt(target, Attr.spChargeMul) + Engine.GetInt(target, Attr.exAddSpMul);
        Engine.SetAttr(target, Attr.sp, Math.Min(sp + addValue * percent / 100, maxSp));
    }

    /// <summary>False, and nothing taken, when the target has less.</summary>
    public static bool CostSp(ObjectID target, ObjectID source, int costValue) => costValue >= 0 && Pay(target, Attr.sp, costValue);

    /// <summary>The same with hp; a negative cost is percent of the maximum.</summary>
    public static bool CostHp(ObjectID target, ObjectID source, int costValue) =>
        Pay(target, Attr.hp, costValue >= 0 ? costValue : Engine.GetInt(target, Attr.maxHp) * -costValue / 100);

    static bool Pay(ObjectID target, string attrName, int cost)
    {
        var left = Engine.GetInt(target, attrName) - cost;
        if (left < 0) return false;
        Engine.SetAttr(target, attrName, left);
        return true;
    }
}
