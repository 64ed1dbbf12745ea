namespace Skarn.Client;

/// <summary>Lets keys pull the stick beside it.</summary>
public sealed class SimulateRocker : Component
{
    Rocker m_Rocker = null!;

    protected override void OnStarted() => m_Rocker = Get<Rocker>()!;
    protected override void OnFrame() => m_Rocker.SetValue(new(Input.Horizontal, Input.Vertical));
}
