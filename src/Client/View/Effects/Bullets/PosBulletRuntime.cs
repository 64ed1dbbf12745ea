/*
 * Pops one instance when built and emits a particle without velocity from it for each shot, until
 * Dispose returns the loan.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Each shot is one particle that stays at its place.</summary>
public sealed class PosBulletRuntime : BulletRuntime
{
    readonly PoolLoan m_loan;
    readonly ParticleSystem? m_ps;

    public PosBulletRuntime(int maxAmount, string particlesPool)
    {
        m_loan = new(ObjectPoolDatabase.Pop(particlesPool, ObjectPoolDatabase.defaultStartPosition));
        m_ps = m_loan.Instance?.Get<ParticleSystem>();
        // Without an instance or a particle system on it, Fire does nothing.
        if (m_ps != null) SingleParticles.Prepare(m_ps, maxAmount);
    }

    public void Fire(Vector3 position) => m_ps?.Emit(new ParticleStart(position, Vector3.Zero));

    public override void Dispose() => m_loan.Return();
}
