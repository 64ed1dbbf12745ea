/*
 * Begins the skill with the id skillId on a click; until BindPlayer has run, clicks do nothing.
 */
namespace Skarn.Client;

public sealed class BindSkillBeginOnClick : Component, IBindPlayerData, IPointerClick
{
    PlayerInputHandler? m_InputHandler;

    public string skillId = "";

    public void BindPlayer(PlayerController player) => m_InputHandler = player.inputHandler;
    public void OnPointerClick(PointerEvent pointer) => m_InputHandler?.BeginSkill(skillId);
}
