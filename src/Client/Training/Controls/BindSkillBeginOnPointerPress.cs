namespace Skarn.Client;

/// <summary>For a skill that lasts as long as it is held.</summary>
public sealed class BindSkillBeginOnPointerPress : Component, IBindPlayerData, IPointerDown, IPointerUp
{
    PlayerInputHandler? m_InputHandler;

    public string skillId = "";

    public void BindPlayer(PlayerController player) => m_InputHandler = player.inputHandler;
    public void OnPointerDown(PointerEvent pointer) => m_InputHandler?.BeginSkill(skillId);
    public void OnPointerUp(PointerEvent pointer) => m_InputHandler?.EndSkill(skillId);
}
