/*
 * Shows all players in a single view, ranked in the order of the result, with titles worked out
 * once from the whole result.
 */
using Skarn.Sim;

namespace Skarn.Client;

public sealed class BattleResultDetailWindowVantri : BattleResultDetailWindow
{
    public BattleResultDetailView view = null!;

    protected override void Fill(BattleResult result) => view.Refresh(result, BattleResultTitle.GenTitle(result), BattleResultDetailView.Everybody);
}
