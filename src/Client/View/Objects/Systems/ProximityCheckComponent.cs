using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// On the root of a player's model. Friends of the local player look around with it: each player within their reach counts as
/// seen by one more. Enemies have it to be found.
/// </summary>
public sealed class ProximityCheckComponent : Component
{
    static readonly List<ProximityCheckComponent> s_all = [];

    /// <summary>Who is within reach now.</summary>
    readonly List<ProximityCheckComponent> m_enterComponents = [];
    bool m_canCheck, m_canSee = true;
    float m_radius;

    static ProximityCheckComponent() => Application.Ended += s_all.Clear;

    public bool isLocalPlayer => ProximityCheckManager.IsLocalPlayer(Node);

    public void CreateProximityChecker(bool canSee)
    {
        (m_canCheck, m_canSee) = (true, canSee);
        RefreshViewRange();
    }

    public void CreateProximityTrigger() => m_canCheck = false;

    public void RefreshViewRange() => m_radius = ProximityCheckManager.current?.roleViewRange ?? 0;

    public void Remove()
    {
        foreach (var other in m_enterComponents.ToArray()) Leave(other);
        m_canCheck = false;
    }

    protected override void OnEnabled() => s_all.Add(this);

    protected override void OnDisabled()
    {
        s_all.Remove(this);
        // Whoever goes out of sight is seen by nobody and sees nobody.
        Remove();
        foreach (var other in s_all) other.Leave(this);
    }

    protected override void OnFixedStep()
    {
        if (!m_canCheck) return;
        foreach (var other in s_all)
        {
            if (other == this) continue;
            var isNear = Vector3.Distance(other.Node.Position, Node.Position) <= m_radius;
            if (isNear && !m_enterComponents.Contains(other)) Enter(other);
            else if (!isNear) Leave(other);
        }
    }

    void Enter(ProximityCheckComponent other)
    {
        m_enterComponents.Add(other);
        if (m_canSee) ProximityCheckManager.current?.AddProximityCount(other.Node);
    }

    void Leave(ProximityCheckComponent other)
    {
        if (m_enterComponents.Remove(other) && m_canSee) ProximityCheckManager.current?.RemoveProximityCount(other.Node);
    }

    /// <summary>The dead see nobody, but for the local player.</summary>
    public void Die()
    {
        if (!m_canCheck || !m_canSee || isLocalPlayer) return;
        m_canSee = false;
        foreach (var other in m_enterComponents) ProximityCheckManager.current?.RemoveProximityCount(other.Node);
    }

    public void Relive()
    {
        if (!m_canCheck || m_canSee) return;
        m_canSee = true;
        foreach (var other in m_enterComponents) ProximityCheckManager.current?.AddProximityCount(other.Node);
    }
}
