namespace Skarn.Client;

/// <summary>Marks the hero that the player moves.</summary>
public sealed class TrainPlayer : Component
{
    static TrainPlayer? m_Current;

    static TrainPlayer() => Application.Ended += static () => m_Current = null;

    /// <summary>None when there is none, or no longer.</summary>
    public static TrainPlayer? current => m_Current ? m_Current : null;

    protected override void OnCreated() => m_Current = this;
}
