namespace Skarn.Client;

/// <summary>While it is held, the hero looks where he aims.</summary>
public sealed class BindStartAimOnPointerDown : Component, IBindPlayerData, IPointerDown, IPointerUp
{
    PlayerInputHandler? m_InputHandler;

    public void BindPlayer(PlayerController player) => m_InputHandler = player.inputHandler;
    public void OnPointerDown(PointerEvent pointer) => m_InputHandler?.StartAim(true);
    public void OnPointerUp(PointerEvent pointer) => m_InputHandler?.StartAim(false);
}
