/*
 * Feeds the flaunt window from the player's row in stepResult and sends its two buttons to
 * ResultExit; other keys go to the base.
 */
using Skarn.Sim;

namespace Skarn.Client;

public sealed class BattleResultFlauntStepWindowData(Window window) : FlauntWindowData
{
    protected override BattleResult.Item? Player => SimClientManager.stepResult?.playerInfo;

    public override BindAction? GetAction(string key) => key switch
    {
        "AgainAction" => _ => ResultExit.Again(window),
        "ReturnAction" => _ => ResultExit.Return(window),
        _ => base.GetAction(key),
    };
}
