/*
 * Passes a click on with the plan that the base holds, and leaves Selected to its owner.
 */
namespace Skarn.Client;

/// <summary>A plan to fight with.</summary>
public sealed class SelectJewelBar : JewelEquipBaseUI, IPointerClick
{
    public Node chosen = null!;

    public event Action<JewelEquip>? onClick;

    public bool Selected { set => chosen.Active = value; }

    public void OnPointerClick(PointerEvent pointer) => onClick?.Invoke(equip!);
}
