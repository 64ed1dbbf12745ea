namespace Skarn.Client;

/// <summary>Sets a number of the animator every few seconds for as long as the state lasts.</summary>
public sealed class TimerSetIntergerSmb : StateBehaviour
{
    public string m_param = "";
    public int m_value;
    public float m_waitTime;

    float m_elapsedTime;

    protected override void OnStateEntered(Animator animator, StateInfo state) => m_elapsedTime = 0;

    protected override void OnStateFrame(Animator animator, StateInfo state)
    {
        if (animator.InTransition(state.Layer)) return;
        m_elapsedTime += Time.Delta;
        if (m_elapsedTime <= m_waitTime) return;
        m_elapsedTime = 0;
        animator.SetInt(m_param, m_value);
    }
}
