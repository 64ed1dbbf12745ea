/*
 * Holds the controls for one pair, which VantriDoubleResultWindow copies, colours and fills;
 * roleItems take the members in the result's order.
 */
namespace Skarn.Client;

/// <summary>The cards of a pair.</summary>
[FindsControls]
public sealed class BattleResultDoubleRoleItem : Component
{
    public BattleResultRoleItem[] roleItems = [];
    public Label? rankText;
    public Image? backGroundImage;
    public EventList isSelf = new(), isNotSelf = new();

    public int SetGroupRank { set => rankText?.text = TextManager.GetText("ResultRank", value); }
}
