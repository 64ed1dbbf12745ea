/*
 * Pops an instance at the shooter's position for each shot, hands the target to its RayLine and
 * plays it once.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Each shot is an instance from the pool, which goes home by itself.</summary>
public sealed class RayBulletRuntime(string particlesPool, int state) : BulletRuntime
{
    public void Fire(Node source, Vector3 targetPos)
    {
        if (ObjectPoolDatabase.Pop(particlesPool, source.Position) is not { } instance) return;
        if (instance.Get<ParticleSystem>() is not { } particles)
        {
            instance.Active = false;
            return;
        }
        instance.Get<PlayStateBehaviour>()?.state = state;
        particles.Local = particles.Loop = particles.PlayOnStart = false;
        // Works because Loop is off: the particles end, and that deactivates the instance.
        particles.StopAction = ParticleStopAction.Deactivate;
        instance.Get<RayLine>()?.targetPos = targetPos;
        particles.Play();
    }

    /// <summary>
    /// Fire keeps no reference, so nothing can be ended here.
    /// </summary>
    public override void Dispose() { }
}
