using Skarn.Sim;

namespace Skarn.Client;

/// <summary>A row for each player, or for those of one group.</summary>
[FindsControls]
public class BattleResultDetailView : Component
{
    public const int Everybody = -1;

    public BattleResultDetailViewItem row = null!;

    readonly List<BattleResultDetailViewItem> items = [];

    /// <summary>Filled one after another, with as many rows in each.</summary>
    public Rect[] columns = [];
    public int rowsInColumn = 5;

    /// <summary>Ranks begin anew in each view.</summary>
    public void Refresh(BattleResult result, Dictionary<string, List<TitleType>> titles, int group)
    {
        row.Node.Active = false;
        var rank = 0;
        foreach (var item in result.items ?? [])
        {
            if (group != Everybody && item.group != group) continue;
            var made = row.Node.Clone(columns[Math.Min(rank / rowsInColumn, columns.Length - 1)].Node);
            made.Active = true;
            var shown = made.Get<BattleResultDetailViewItem>()!;
            shown.RefreshContent(item, titles[item.uid!], ++rank);
            items.Add(shown);
        }
    }

    public void RefreshOperatorButtons() => items.ForEach(static item => item.RefreshOperatorButton(BattleResultPlayerOperation.curType));
}
