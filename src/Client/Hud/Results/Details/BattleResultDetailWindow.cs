using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What everybody has done in the battle. Each mode arranges the players in its own way.</summary>
public abstract class BattleResultDetailWindow : Window
{
    public Button? returnButton, againButton;
    public Label? againText;

    /// <summary>What the button of each row does.</summary>
    public Toggle? addFriendToggle, reportToggle;

    protected override void OnInit()
    {
        returnButton?.onClick += () =>
        {
            WindowDatabase.ShowWindow<BattleResultWindow>();
            Close();
        };
        addFriendToggle?.isOn = true;
        BattleResultPlayerOperation.curType = BattleResultPlayerOperation.Type.AddFriend;
        addFriendToggle?.onChanged += on => Choose(on, BattleResultPlayerOperation.Type.AddFriend);
        reportToggle?.onChanged += on => Choose(on, BattleResultPlayerOperation.Type.Report);
        againButton?.onClick += () => ResultExit.Again(this);
    }

    protected override void OnShow()
    {
        ResultExit.Name(againText);
        Fill(BattleEndManager.result!);
        RefresPlayerOperationButton();
    }

    void Choose(bool on, BattleResultPlayerOperation.Type type)
    {
        if (!on) return;
        BattleResultPlayerOperation.curType = type;
        RefresPlayerOperationButton();
    }

    void RefresPlayerOperationButton()
    {
        foreach (var view in Node.GetAllBelow<BattleResultDetailView>()) view.RefreshOperatorButtons();
    }

    /// <summary>Once: the window goes when it is closed.</summary>
    protected abstract void Fill(BattleResult result);
}
