namespace Skarn.Sim;

/// <summary>Sp, and hp as a price.</summary>
public sealed partial class FightManager
{
    /// <summary>With <paramref name="checkLimit"/> nothing is added while the target's gain is barred.</summary>
    public static void AddSp(ObjectID target, ObjectID source, int addValue, bool checkLimit) => throw new NotImplementedException();

    /// <summary>False, and nothing taken, when the target has less.</summary>
    public static bool CostSp(ObjectID target, ObjectID source, int costValue) => throw new NotImplementedException();

    /// <summary>The same with hp; a negative cost is percent of the maximum.</summary>
    public static bool CostHp(ObjectID target, ObjectID source, int costValue) => throw new NotImplementedException();
}
