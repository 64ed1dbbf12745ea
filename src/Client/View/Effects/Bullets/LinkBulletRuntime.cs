/*
 * Pops an instance at the shooter's fire point, loops its particles and keeps it under the id of
 * his node until Destroy or Dispose.
 */
namespace Skarn.Client;

/// <summary>Each shooter has one tie at most, which hangs at the place from which he fires.</summary>
public sealed class LinkBulletRuntime(string particlesPool, int state) : BulletRuntime
{
    /// <summary>By the ids of the shooters' nodes.</summary>
    readonly Dictionary<int, (PoolLoan Loan, ParticleSystem Particles)> m_runningParticles = [];

    public void Fire(Node source)
    {
        // The earlier tie must end first, or its entry would be overwritten and nothing could stop
        // its loop.
        Destroy(source);
        var point = source.Get<IBulletPoint>()?.GetFirePoint("") ?? source;
        if (ObjectPoolDatabase.Pop(particlesPool, point) is not { } instance) return;
        if (instance.Get<ParticleSystem>() is not { } particles)
        {
            instance.Active = false;
            return;
        }
        instance.Get<PlayStateBehaviour>()?.state = state;
        particles.Local = particles.Loop = true;
        // Destroy only stops the particles; the instance is deactivated by this once they have
        // ended.
        particles.StopAction = ParticleStopAction.Deactivate;
        particles.PlayOnStart = false;
        particles.Play();
        m_runningParticles[source.Id] = (new(instance), particles);
    }

    public void Destroy(Node go)
    {
        if (m_runningParticles.Remove(go.Id, out var link) && link.Loan.Holds) link.Particles.Stop();
    }

    public override void Dispose()
    {
        foreach (var (loan, _) in m_runningParticles.Values) loan.Return();
        m_runningParticles.Clear();
    }
}
