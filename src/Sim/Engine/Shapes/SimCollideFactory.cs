namespace Skarn.Sim;

/// <summary>The pools of shapes, one set for each thread. A shape comes back with the values of its last use.</summary>
public static class SimCollideFactory
{
    public static ISimCollide get(SimCollideType simCollideType) => throw new NotImplementedException();

    public static void release(ISimCollide collide) => throw new NotImplementedException();
}
