namespace Skarn.Client;

/// <summary>The tasks of its scene that have begun.</summary>
public sealed class ObjectiveManager : Component
{
    static ObjectiveManager? m_Current;
    readonly List<Objective> m_Objectives = [];

    static ObjectiveManager() => Application.Ended += static () => m_Current = null;

    public static ObjectiveManager? current => m_Current ? m_Current : null;

    /// <summary>Where the player is to go now.</summary>
    public Node? place => m_Objectives.Find(static objective => objective && objective.Running && !objective.isCompleted && objective.Get<ObjectiveReachPoint>() is not null)?.Node;

    protected override void OnCreated() => m_Current = this;

    public void RegisterObjective(Objective objective) => m_Objectives.Add(objective);
}
