/*
 * Draws one place of the team's list from the row's key alone. RefreshContent asks NetTeamInfo for
 * the data anew and sets the controls from them, so whoever changes the key or hears of a change
 * must call it again. The kick button reads the key when it is pressed, and so follows a row whose
 * key has changed.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>A place in the team. Its key is the uid of who has taken it, and empty for a free one.</summary>
public sealed class TeamMemberViewItem : ListViewItem
{
    static readonly Color Away = new(0.5f, 0.5f, 0.5f, 1);

    public Image iconImage = null!;
    public Label nameText = null!, levelText = null!;
    public Node teamLeaderImage = null!, readyImage = null!, inBattleTips = null!, offlineImage = null!;
    public Button kickButton = null!;
    public Label? rankText;
    public Image? rankImage;
    /// <summary>What only a taken place shows, and what only a free one does.</summary>
    public Node? taken, free;
    public Sprite? emptySprite;

    public string uid => (string)key!;

    public override void Init() => kickButton.onClick += () =>
    {
        if (uid != "") NetTeamInfo.Instance.KickMember(uid);
    };

    public void RefreshContent()
    {
        // No data means a free place: pictures and texts below are then emptied or hidden, so
        // nothing of the last member stays.
        var data = NetTeamInfo.GenShowData(uid);
        var isCaptain = data != null && uid == NetTeamInfo.Instance.GetTeamCaptain();
        taken?.Active = data != null;
        free?.Active = data == null;
        // Only the captain sees the button, and not on his own row.
        kickButton.Node.Active = data != null && !isCaptain && NetTeamInfo.Instance.IsTeamCaptain();
        teamLeaderImage.Active = isCaptain;
        readyImage.Active = data is { ready: true } && !isCaptain;
        inBattleTips.Active = data is { state: PlayerState.inbattle };
        offlineImage.Active = data is { state: PlayerState.offline };
        iconImage.sprite = data == null ? emptySprite : PlayerIconDatabase.GetIcon(data.icon);
        iconImage.color = data is { state: PlayerState.offline } ? Away : Color.White;
        nameText.text = data == null ? "" : TextManager.WithoutTags(data.comment != "" ? data.comment : data.name);
        rankText?.text = data == null ? "" : RankDatabase.current.GetRankText(data.rankLevel);
        rankImage?.Node.Active = data != null;
        // A free place keeps the old picture, which the line above has hidden.
        if (data != null) rankImage?.sprite = RankDatabase.current.GetRankIcon(data.rankLevel);
        levelText.text = data == null ? "" : "Lv." + data.level;
    }
}
