/*
 * Fills one row of the battle list: MatchInfoForm adds an item for each battle and then calls Show
 * on it, which skips the parts that the template leaves out.
 */
namespace Skarn.Client;

/// <summary>A battle that the player has fought.</summary>
public sealed class MatchInfoListViewItem : ListViewItem
{
    const int FirstSkin = 1;

    public Image? heroIcon;
    public Node? mvpImage;
    public Label? rankText, propText, kdiText, matchTimeText, matchNameText;

    public void Show(NetBattleInfo.BattleHistoryItem battle)
    {
        heroIcon?.sprite = RoleIconDatabase.GetHeadIcon(battle.hero, FirstSkin);
        mvpImage?.Active = battle.isMvp;
        rankText?.text = TextManager.GetText("matchInfoRank", battle.rank);
        propText?.text = $"{battle.score}";
        kdiText?.text = $"{battle.kill}/{battle.death}";
        matchTimeText?.text = $"{TimeUtility.ToLocalTime(battle.battleTime):yyyy-MM-dd}";
        // The battle type completes the text key, so each type needs an entry beginning with
        // "BattleName".
        matchNameText?.text = TextManager.GetText("BattleName" + battle.battleType);
    }
}
