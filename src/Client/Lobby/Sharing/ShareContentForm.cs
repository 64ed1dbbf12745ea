namespace Skarn.Client;

public enum ShareContentType { BattleResult, BattleStepResult, Count }

/// <summary>What a card to share tells of one kind of result.</summary>
[FindsControls]
public abstract class ShareContentForm : Component
{
    public Image? heroIcon;
    public Label? battleInfoText;

    public abstract ShareContentType shareContentType { get; }

    /// <summary>The result comes first among the values.</summary>
    public virtual void Show(int heroIndex, int skinIndex, object[] paras) => heroIcon?.sprite = RoleIconDatabase.GetHeadIcon(heroIndex, skinIndex);
}
