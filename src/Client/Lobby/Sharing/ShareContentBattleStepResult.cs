/*
 * Fills the card with kills and rank from a StepResult; if the first value is something else, or
 * has no playerInfo, the card is left as it was.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>How far the player has come in the escape mode.</summary>
public sealed class ShareContentBattleStepResult : ShareContentForm
{
    public override ShareContentType shareContentType => ShareContentType.BattleStepResult;

    public override void Show(int heroIndex, int skinIndex, object[] paras)
    {
        if (paras[0] is not StepResult { playerInfo: { } own }) return;
        base.Show(heroIndex, skinIndex, paras);
        battleInfoText?.text = TextManager.GetText("ShareBattleResultBattleStepInfo", own.kill, own.rank);
    }
}
