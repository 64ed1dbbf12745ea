using Skarn.Sim;

namespace Skarn.Client;

/// <summary>A pair with its place and what both have scored.</summary>
[FindsControls]
public sealed class VantriDoubleBattleResultDetailView : BattleResultDetailView
{
    public Label? rankText, groupScoreText;
    public Image? rankImage;
    public Node? myGroupSign;

    /// <summary>The pair of that place, from 0 on.</summary>
    public void RefreshPair(BattleResult result, Dictionary<string, List<TitleType>> titles, int index)
    {
        var group = result.GetGroupByIndex(index)!;
        rankText?.text = $"<sprite name=rank{index + 1}>";
        groupScoreText?.text = group.score.ToString();
        rankImage?.color = ColorDatabase.current.GetColor("BattleCamp", group.group);
        myGroupSign?.Active = result.GetPlayerItem()?.group == group.group;
        Refresh(result, titles, group.group);
    }
}
