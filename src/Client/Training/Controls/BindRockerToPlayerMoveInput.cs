/*
 * Passes the stick on as a ground direction on each frame, also while it rests, because a zero
 * direction is what stops the hero.
 */
namespace Skarn.Client;

/// <summary>The hero walks where the stick beside it is pulled.</summary>
public sealed class BindRockerToPlayerMoveInput : Component, IBindPlayerData
{
    Rocker m_Rocker = null!;
    PlayerInputHandler? m_InputHandler;

    protected override void OnCreated() => m_Rocker = Get<Rocker>()!;

    public void BindPlayer(PlayerController player) => m_InputHandler = player.inputHandler;

    protected override void OnFrame()
    {
        if (m_InputHandler) m_InputHandler.Move(m_InputHandler.GetInputCameraDirection(m_Rocker.value));
    }
}
