/*
 * Counts removed enemies whose id equals killId and completes the Objective beside it once
 * killsToCompleteObjective is reached. The EnemyManager is looked up once, at the start; without
 * one nothing is counted.
 */
namespace Skarn.Client;

/// <summary>Done when so many foes of one kind are beaten.</summary>
public sealed class ObjectiveKillEnemies : Component
{
    EnemyManager? m_EnemyManager;
    Objective m_Objective = null!;
    int m_KillTotal;

    /// <summary>What <see cref="EnemyController.id"/> says.</summary>
    public string killId = "";
    public int killsToCompleteObjective = 5;

    protected override void OnStarted()
    {
        m_Objective = Get<Objective>()!;
        m_EnemyManager = EnemyManager.current;
        m_EnemyManager?.onRemoveEnemy += OnRemoveEnemy;
    }

    protected override void OnDestroyed() => m_EnemyManager?.onRemoveEnemy -= OnRemoveEnemy;

    void OnRemoveEnemy(EnemyController enemy, int remaining)
    {
        // The subscription lasts until destruction, so removals that come outside the task must be
        // dropped here.
        if (!Running || m_Objective.isCompleted || enemy.id != killId) return;
        m_KillTotal++;
        if (m_KillTotal >= killsToCompleteObjective) m_Objective.Complete();
    }
}
