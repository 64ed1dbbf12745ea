namespace Skarn.Sim;

/// <summary>The pools of shapes, one set for each thread. A shape comes back with the values of its last use.</summary>
public static class SimCollideFactory
{
    sealed class ThreadSimCollideFactory
    {
        public readonly Stack<ISimCollide>[] sSimCollideList = [new(), new(), new(), new()];    // by SimCollideType
    }

    static readonly ThreadData<ThreadSimCollideFactory> threadFactorys = new();

    public static ISimCollide get(SimCollideType simCollideType)
    {
        if (threadFactorys.get().sSimCollideList[(int)simCollideType].TryPop(out var collide)) return collide;
        return simCollideType switch
        {
            SimCollideType.sphere => new SimSphereCollide(),
            SimCollideType.cylinder => new SimCylinderCollide(),
            SimCollideType.capsule => new SimCapsuleCollide(),
            _ => new SimPointCollide(),
        };
    }

    /// <summary>Once for each shape, and nobody may keep it.</summary>
    public static void release(ISimCollide collide) => threadFactorys.get().sSimCollideList[(int)collide.type].Push(collide);
}
