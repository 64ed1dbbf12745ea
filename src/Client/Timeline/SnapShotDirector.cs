namespace Skarn.Client;

/// <summary>Shows one moment of its node's timeline for as long as it is there.</summary>
public sealed class SnapShotDirector : Component
{
    Director? m_director;

    /// <summary>Seconds.</summary>
    public float time;

    protected override void OnStarted()
    {
        m_director = Node.Get<Director>();
        if (m_director) m_director.Manual = true;
    }

    protected override void OnFrame()
    {
        if (!m_director) return;
        m_director!.Time = time;
        m_director.Evaluate();
    }
}
