/*
 * Answers the flaunt window's keys from BattleEndManager.result, which is read anew at each
 * question, and leads on to BattleResultWindow.
 */
using Skarn.Sim;

namespace Skarn.Client;

public sealed class BattleResultFlauntWindowData(Window window) : FlauntWindowData
{
    static BattleResult? Result => BattleEndManager.result;

    protected override BattleResult.Item? Player => Result?.GetPlayerItem();

    static bool IsCamp => GameManager.Instance.matchType == BattleType.VantriCamp;

    /// <summary>
    /// Win, defeat and draw can be true only in a camp battle. Without a result they are false,
    /// since null == true is false.
    /// </summary>
    public override bool GetBool(string key) => key switch
    {
        "IsWin" => IsCamp && Result?.GetIsWin() == true,
        "IsDefeat" => IsCamp && Result?.GetIsDefeat() == true,
        "IsDraw" => IsCamp && Result?.GetIsDraw() == true,
        "IsCamp" => IsCamp,
        "IsMvp" => Player != null && Result?.GetMvpItem()?.uid == Player.uid,
        _ => base.GetBool(key),
    };

    public override BindAction? GetAction(string key) => key == "NextAction" ? _ => ShowNext() : base.GetAction(key);

    void ShowNext()
    {
        WindowDatabase.ShowWindow<BattleResultWindow>();
        window.Close();
    }
}
