using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What a player has done in the battle.</summary>
public sealed class BattleResultRoleItem : BaseEffectIconUI
{
    // Not built yet: portraits, titles and ranks of the accounts, and praise.

    public Label? nameText, battleRankText, killText, deathText, propText, scoreText;
    public Image? mvpImage;

    /// <summary>Into which the rank is put; none shows the number alone.</summary>
    public string rankFormatStr = "";
    public EventList isSelf = new(), isNotSelf = new();

    public bool isMvp { set => mvpImage?.Node.Active = value; }
    public int setBattleRank { set => battleRankText?.text = rankFormatStr == "" ? value.ToString() : TextManager.GetText(rankFormatStr, value); }

    public void RefreshContent(BattleResult.Item item)
    {
        SetIcon(RoleIconDatabase.GetBodyIcon(item.hero, item.skin), RoleIconDatabase.GetBodyEffectMaterial(item.hero, item.skin));
        nameText?.text = TextManager.WithoutTags(item.name ?? "");
        killText?.text = item.kill.ToString();
        deathText?.text = item.death.ToString();
        propText?.text = item.prop.ToString();
        scoreText?.text = item.score.ToString();
        (item.uid == NetManager.Instance.AccUid ? isSelf : isNotSelf).Raise();
    }
}
