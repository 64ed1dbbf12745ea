/*
 * Copies the pair template into each place that has a group at its index, then fills the cards
 * within the copy with the group's members.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The best pairs.</summary>
public sealed class VantriDoubleResultWindow : VantriBattleResultWindow
{
    public BattleResultDoubleRoleItem? roleDoubleItem;

    public override void RefreshRoleCard(BattleResult? result)
    {
        if (result == null || !roleDoubleItem) return;
        // Index 0 is shown as rank 1. A place without a group stays empty.
        for (var i = 0; i < matchFather.Length; i++)
            if (result.GetGroupByIndex(i) is { } group && matchFather[i] is { } place) ShowPair(result, group.group, Copy(roleDoubleItem, place)).SetGroupRank = i + 1;
    }

    BattleResultDoubleRoleItem ShowPair(BattleResult result, int group, BattleResultDoubleRoleItem pair)
    {
        var color = ColorDatabase.current.GetColor("BattleCamp", group);
        pair.backGroundImage?.color = color;
        var members = result.items!.FindAll(item => item.group == group);
        // Stops at the shorter of the two, so a member without a card is left out and a card
        // without a member stays as the template has it.
        foreach (var (item, card) in members.Zip(pair.roleItems))
        {
            RefreshItem(result, item, card);
            card.setBackGroundColor = color;
            // These cards come with the pair and not from AddCard, so the mode's event has to be
            // raised here.
            BattleType(card);
        }
        (members.Exists(static item => item.uid == BattleResultExtension.playerUid) ? pair.isSelf : pair.isNotSelf).Raise();
        return pair;
    }

    protected override void BattleType(BattleResultRoleItem card) => card.VantriDoubleBattle.Raise();
}
