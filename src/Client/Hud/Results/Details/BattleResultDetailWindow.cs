using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What everybody has done in the battle. Each mode arranges the players in its own way.</summary>
public abstract class BattleResultDetailWindow : Window
{
    public Button? returnButton, againButton;
    public Label? againText;

    // Not built yet: players ask others to be friends, and report them.

    protected override void OnInit()
    {
        returnButton?.onClick += () =>
        {
            WindowDatabase.ShowWindow<BattleResultWindow>();
            Close();
        };
        againButton?.onClick += () => ResultExit.Again(this);
    }

    protected override void OnShow()
    {
        ResultExit.Name(againText);
        Fill(BattleEndManager.result!);
    }

    /// <summary>Once: the window goes when it is closed.</summary>
    protected abstract void Fill(BattleResult result);
}
