/*
 * Fills one player's card. RefreshContent writes hero, name, kills and score from a row of the
 * result, and the write-only properties take what the caller looks up or works out.
 * VantriBattleResultWindow.RefreshItem does both, but leaves rank and background colour to its
 * callers. The uid stored here also decides whom the praise button praises.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>A player's card in the results.</summary>
[FindsControls]
public sealed partial class BattleResultRoleItem : BaseEffectIconUI
{
    /// <summary>Of the colour's light behind the hero.</summary>
    const float LightAlpha = 0.28f;

    public Label? displayTitleText, nameText, battleRankText, killText, scoreText;
    /// <summary>The account's portrait and rank.</summary>
    public Image? playerIcon, RankImage;
    public Image? backGroundImage, lightImage, floorImage;
    public Node? mvpImage;

    /// <summary>Around the title: who has none has no place for it.</summary>
    public Node? displayTitle;

    /// <summary>Into which the rank is put; none shows the number alone.</summary>
    public string rankFormatStr = "";
    /// <summary>
    /// RefreshContent raises one of the first two. The others come from the board's BattleType, so
    /// the card in BattleResultWindow itself gets none of them.
    /// </summary>
    public EventList isSelf = new(), isNotSelf = new(), VantriBattle = new(), CampBattle = new(), VantriDoubleBattle = new();

    public bool isMvp { set => mvpImage?.Active = value; }

    public string setDisplayTitle
    {
        set
        {
            displayTitleText?.text = value;
            displayTitle?.Active = value != "";
        }
    }

    public Sprite? setPlayerIcon { set => playerIcon?.sprite = value; }

    /// <summary>
    /// Null switches the image off, and a later sprite switches it on again.
    /// </summary>
    public Sprite? setRankImage
    {
        set
        {
            RankImage?.sprite = value;
            RankImage?.Enabled = value != null;
        }
    }

    /// <summary>
    /// The format is the key of a text into which the number is put. Without one, 3 is shown as a
    /// bare 3.
    /// </summary>
    public int setBattleRank { set => battleRankText?.text = rankFormatStr == "" ? value.ToString() : TextManager.GetText(rankFormatStr, value); }

    public Color setBackGroundColor
    {
        set
        {
            backGroundImage?.color = value;
            floorImage?.color = value;
            // The light takes over the colour but not its alpha, which is LightAlpha whatever was
            // given.
            lightImage?.color = value with { A = LightAlpha };
        }
    }

    public void RefreshContent(BattleResult.Item item)
    {
        SetIcon(RoleIconDatabase.GetBodyIcon(item.hero, item.skin), RoleIconDatabase.GetBodyEffectMaterial(item.hero, item.skin));
        // Must come before RefreshPraise, which reads uid for the count and the button.
        uid = item.uid ?? "";
        RefreshPraise();
        nameText?.text = TextManager.WithoutTags(item.name ?? "");
        killText?.text = item.kill.ToString();
        scoreText?.text = item.GetDecidingScore().ToString();
        (item.uid == BattleResultExtension.playerUid ? isSelf : isNotSelf).Raise();
    }
}
