/*
 * Makes a copy of the pair view for each group of the result and lets it fill itself by its index.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>All pairs, the best first.</summary>
public sealed class VantriDoubleBattleResultDetailWindow : BattleResultDetailWindow
{
    public VantriDoubleBattleResultDetailView view = null!;
    public Rect content = null!;

    protected override void Fill(BattleResult result)
    {
        var titles = BattleResultTitle.GenTitle(result);
        // The template is switched off and only its copies are shown.
        view.Node.Active = false;
        // Without groups the comparison with null is false, and no pair is made.
        for (var i = 0; i < result.groups?.Count; i++)
        {
            var pair = view.Node.Clone(content.Node);
            pair.Active = true;
            pair.Get<VantriDoubleBattleResultDetailView>()!.RefreshPair(result, titles, i);
        }
    }
}
