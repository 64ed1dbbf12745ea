namespace Skarn.Client;

/// <summary>Done when somebody comes into the trigger beside it.</summary>
public sealed class ObjectiveReachPoint : Component, ITriggerEnter
{
    Objective m_Objective = null!;

    /// <summary>Goes when the place is reached; its own node when nothing is said.</summary>
    public Node? destroyRoot;

    protected override void OnStarted()
    {
        m_Objective = Get<Objective>()!;
        if (!destroyRoot) destroyRoot = Node;
    }

    public void OnTriggerEnter(Collider other)
    {
        if (other.Get<PlayerController>() is null || m_Objective.isCompleted) return;
        m_Objective.Complete();
        destroyRoot!.Destroy();
    }
}
