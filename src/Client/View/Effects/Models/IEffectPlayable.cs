using System.Numerics;

namespace Skarn.Client;

/// <summary>Shows effects by the keys of their templates.</summary>
public interface IEffectPlayable
{
    /// <summary>Gives the effect's id, or -1. The callback gets the id and the effect when it is there.</summary>
    int CreateEffect(string pool, PointType point, Vector3 offset, bool linkAsChild, Action<int, Node>? onFinish);
    void DestroyEffect(int id, float destroyTime);
}
