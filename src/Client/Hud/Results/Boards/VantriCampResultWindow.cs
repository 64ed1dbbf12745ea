/*
 * Shows only the local player's camp, each card in the camp's colour. Without a row for the player
 * nothing is shown, as that row tells the camp.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The player's camp, the player first.</summary>
public sealed class VantriCampResultWindow : VantriBattleResultWindow
{
    public override void RefreshRoleCard(BattleResult? result)
    {
        if (result?.GetPlayerItem() is not { } self || !roleItem) return;
        var color = ColorDatabase.current.GetColor("CampColor3", self.group);
        // False sorts before true, which puts the player first; the sort is stable, so the others
        // keep their order. Zip below drops whoever has no place.
        var camp = result.items!.Where(item => item.group == self.group).OrderBy(item => item.uid != self.uid);
        foreach (var (item, place) in camp.Zip(matchFather))
            if (place) AddCard(result, item, place).setBackGroundColor = color;
    }

    protected override void BattleType(BattleResultRoleItem card) => card.CampBattle.Raise();
}
