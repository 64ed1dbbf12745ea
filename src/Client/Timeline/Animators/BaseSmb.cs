namespace Skarn.Client;

/// <summary>Runs when a state is entered or left, or at a certain point of each of its rounds.</summary>
public abstract class BaseSmb : SceneObjectSmb
{
    public enum RunType { Enter, Exit, Time }

    public RunType m_runType;

    /// <summary>From 0 to 1 within a round.</summary>
    public float m_runTime;

    /// <summary>The round in which it has run; none since the state was entered.</summary>
    int? m_lastStateTime;

    protected abstract void Run(Animator animator);

    protected override void OnStateEntered(Animator animator, StateInfo state)
    {
        m_lastStateTime = null;
        if (m_runType == RunType.Enter) Run(animator);
    }

    protected override void OnStateLeft(Animator animator, StateInfo state)
    {
        if (m_runType == RunType.Exit) Run(animator);
    }

    protected override void OnStateFrame(Animator animator, StateInfo state)
    {
        if (m_runType != RunType.Time || animator.InTransition(state.Layer)) return;
        var round = (int)MathF.Floor(state.NormalizedTime);
        if (round == m_lastStateTime || state.NormalizedTime - round < m_runTime) return;
        m_lastStateTime = round;
        Run(animator);
    }
}
