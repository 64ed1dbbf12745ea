using System.Numerics;

namespace Skarn.Client;

/// <summary>A foe of the training ground. It runs after the player's hero, and does no harm.</summary>
public sealed class EnemyController : Component
{
    Node? m_Target;
    Agent m_Agent = null!;
    PlayerController m_Player = null!;

    /// <summary>What tasks call its kind.</summary>
    public string id = "";

    /// <summary>Seconds that it lies there.</summary>
    public float deathDuration;

    protected override void OnStarted()
    {
        m_Player = Get<PlayerController>()!;
        m_Player.onDie += OnDie;
        EnemyManager.current?.RegisterEnemy(this);
        m_Agent = Node.GetOrAdd<Agent>();
        m_Target = TrainPlayer.current?.Node;
    }

    protected override void OnFixedStep()
    {
        if (!m_Target)
        {
            if (m_Agent.Stopped) return;
            m_Agent.Velocity = Vector3.Zero;
            m_Agent.Stopped = true;
            m_Player.anim?.SetFloat("Speed", 0);
            return;
        }
        m_Agent.Destination = m_Target.Position;
        if (!m_Agent.PathPending && m_Agent.RemainingDistance <= m_Agent.StoppingDistance) m_Agent.Velocity = Vector3.Zero;
        m_Player.anim?.SetFloat("Speed", m_Agent.Velocity.Length());
    }

    void OnDie()
    {
        EnemyManager.current?.UnregisterEnemy(this);
        if (deathDuration > 0) Node.Destroy(deathDuration);
        else Node.Destroy();
    }
}
