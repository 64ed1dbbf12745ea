using System.Numerics;

namespace Skarn.Client;

/// <summary>The hero aims where the stick beside it is pulled.</summary>
public sealed class BindRockerToPlayerAimInput : Component, IBindPlayerData
{
    Rocker m_Rocker = null!;
    PlayerInputHandler? m_InputHandler;
    Vector3 m_LastDirection;

    protected override void OnCreated() => m_Rocker = Get<Rocker>()!;

    public void BindPlayer(PlayerController player) => m_InputHandler = player.inputHandler;

    protected override void OnFrame()
    {
        if (!m_InputHandler) return;
        var direction = m_InputHandler.GetInputCameraDirection(m_Rocker.value);
        // There is one for each skill: those that rest must not take the aim of the one that is pulled.
        if (direction != Vector3.Zero || m_LastDirection != Vector3.Zero) m_InputHandler.Aim(direction);
        m_LastDirection = direction;
    }
}
