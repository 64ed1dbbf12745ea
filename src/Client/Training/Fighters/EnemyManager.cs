/*
 * Keeps the list of registered foes and announces each one that leaves. EnemyController registers
 * when it starts and unregisters when its fighter dies; the manager created last is the current
 * one.
 */
namespace Skarn.Client;

/// <summary>Counts the foes of its scene.</summary>
public sealed class EnemyManager : Component
{
    static EnemyManager? m_Current;

    static EnemyManager() => Application.Ended += static () => m_Current = null;

    public static EnemyManager? current => m_Current ? m_Current : null;

    /// <summary>With the foe and how many are left.</summary>
    public event Action<EnemyController, int>? onRemoveEnemy;

    public List<EnemyController> enemies { get; } = [];

    /// <summary>That there ever were.</summary>
    public int numberOfEnemiesTotal { get; private set; }
    public int numberOfEnemiesRemaining => enemies.Count;

    protected override void OnCreated() => m_Current = this;

    public void RegisterEnemy(EnemyController enemy)
    {
        enemies.Add(enemy);
        numberOfEnemiesTotal++;
    }

    public void UnregisterEnemy(EnemyController enemy)
    {
        // Listeners run while the foe is still in the list, hence the minus 1: with 3 listed they
        // are told 2.
        Listeners.Call(onRemoveEnemy, listener => listener(enemy, numberOfEnemiesRemaining - 1));
        enemies.Remove(enemy);
    }
}
