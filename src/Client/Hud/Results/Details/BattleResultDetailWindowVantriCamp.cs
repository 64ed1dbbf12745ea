using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Both camps with their floors, and which of them has won.</summary>
public sealed class BattleResultDetailWindowVantriCamp : BattleResultDetailWindow
{
    /// <summary>Of the blue and of the red camp.</summary>
    public BattleResultDetailView[] views = [];
    public Label[] groupScoreText = [];
    public EventList campWinEvent = new(), campFailEvent = new(), campFlatEvent = new();

    protected override void Fill(BattleResult result)
    {
        var titles = BattleResultTitle.GenTitle(result);
        for (var camp = 0; camp < views.Length; camp++)
        {
            views[camp].Refresh(result, titles, camp);
            groupScoreText[camp].text = (result.GetGroupByGroup(camp)?.score ?? 0).ToString();
        }
        if (result.GetIsDraw()) campFlatEvent.Raise();
        else if (result.GetIsWin()) campWinEvent.Raise();
        else if (result.GetIsDefeat()) campFailEvent.Raise();
    }
}
