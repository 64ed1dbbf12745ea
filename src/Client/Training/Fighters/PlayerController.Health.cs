/*
 * Holds the health, experience and skill strength of a fighter. Heal and TakeDamage both go
 * through ChangeHealth, which reports what really changed, and listeners are told that amount. At
 * 0 health TakeDamage calls Die, which m_IsDead keeps from running again. AddExp collects
 * experience and lets HandleUpgrade turn it into a level.
 */
using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

// Health, experience, and what is seen of them.
public sealed partial class PlayerController
{
    const int m_ExpToUpgrade = 75;

    bool m_IsDead;
    int m_Exp;

    public float maxHealth = 100;

    /// <summary>Strength for skills that it gets when it beats somebody.</summary>
    public float spRewardOnKill = 30;

    // Texts that float up, and effects. A template without a label shows no number. Offsets are in its own space.
    public Template? damageVFXPrefab;
    public Vector3 damageVFXOffset = new(0, 200, 0);
    public float damageVFXLifeTime = 2;
    public Template? deathVFXPrefab;
    public float deathVFXLifeTime = 2;
    public Template? addExpVFXPrefab;
    public Vector3 addExpVFXOffset = new(0, 200, 0);
    public float addExpVFXLifeTime = 3;
    public Template? upgradeVFXPrefab;
    public float upgradeVFXLifeTime = 3;

    /// <summary>With what was lost and who has taken it.</summary>
    public event Action<float, Node?>? onDamaged;
    public event Action<float>? onHealed;
    public event Action? onDie;

    [JsonIgnore] public float currentHealth { get; set; }
    [JsonIgnore] public bool invincible { get; set; }
    public float sp { get; private set; }
    public int level { get; private set; } = 1;
    /// <summary>
    /// The cast comes before the division: 30 of 75 gives 0.4, where whole numbers would give 0.
    /// </summary>
    public float expRatio => Math.Clamp((float)m_Exp / m_ExpToUpgrade, 0, 1);

    public float hpRatio() => currentHealth / maxHealth;

    public void SetSp(float value) => sp = value;
    public void AddSp(float value) => sp += value;
    public void RemoveSp(float value) => sp -= value;
    public void OnKillOther() => AddSp(spRewardOnKill);

    public void Heal(float amount)
    {
        // At 95 of 100, healing 20 gains 5; at full health nobody is told.
        var gain = ChangeHealth(amount);
        if (gain > 0) Listeners.Call(onHealed, listener => listener(gain));
    }

    public void TakeDamage(float damage, Node? source)
    {
        if (invincible) return;
        // ChangeHealth returns a negative change for a loss, so the sign is turned. With 30 health
        // left, 50 damage loses 30.
        var lost = -ChangeHealth(-damage);
        if (lost > 0)
        {
            anim?.SetTrigger("BeHit");
            Listeners.Call(onDamaged, listener => listener(lost, source));
        }
        ShowText(damageVFXPrefab, damageVFXOffset, damageVFXLifeTime, "-{0}", (int)lost);
        // Health is read again here, after the onDamaged listeners, so one that heals can still
        // prevent the death.
        if (!m_IsDead && currentHealth <= 0) Die(source);
    }

    float ChangeHealth(float by)
    {
        var old = currentHealth;
        // Math.Clamp throws if maxHealth is below 0.
        currentHealth = Math.Clamp(old + by, 0, maxHealth);
        return currentHealth - old;
    }

    void Die(Node? source)
    {
        // First: listeners may hurt it again.
        m_IsDead = true;
        Listeners.Call(onDie, static listener => listener());
        // Uses a position rather than Node, which EnemyController has by now asked to be destroyed
        // in its onDie listener.
        deathVFXPrefab?.Clone(Node.Position, Quaternion.Identity).Destroy(deathVFXLifeTime);
        // The reward needs a PlayerController on the source node itself; without a source nobody
        // gets it.
        source?.Get<PlayerController>()?.OnKillOther();
    }

    public void AddExp(int exp)
    {
        m_Exp += exp;
        ShowText(addExpVFXPrefab, addExpVFXOffset, addExpVFXLifeTime, "经验值 +{0}", exp);
        HandleUpgrade();
    }

    /// <summary>One level at most; what is over is lost.</summary>
    public void HandleUpgrade()
    {
        if (m_Exp < m_ExpToUpgrade) return;
        level++;
        m_Exp = 0;
        upgradeVFXPrefab?.Clone(Node).Destroy(upgradeVFXLifeTime);
    }

    void ShowText(Template? template, Vector3 offset, float lifeTime, string text, int value)
    {
        if (template == null) return;
        // Only the place depends on the fighter. The rotation is the template's own, so the text
        // does not turn with him.
        var shown = template.Clone(Node.ToWorld(offset), template.Root.Rotation);
        shown.GetBelow<Label>()?.text = TextManager.GetText(text, value);
        shown.Destroy(lifeTime);
    }
}
