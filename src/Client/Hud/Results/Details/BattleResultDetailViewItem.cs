/*
 * Fills one row of the details from a player's result, titles and rank, and runs the button in it.
 * BattleResultDetailView clones the row and calls RefreshContent; the window then calls
 * RefreshOperatorButton at each change between adding friends and reporting. What a click does
 * depends on BattleResultPlayerOperation.curType at that moment.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What one player has done, and the titles for it.</summary>
[FindsControls]
public sealed class BattleResultDetailViewItem : Component
{
    public Label? rankText, nameText, killText, dieText, assistText, scoreText;
    public Image? headIcon, back;

    /// <summary>Behind the local player's row.</summary>
    public Sprite? selfBackSprite;

    /// <summary>Without titles the name stands alone.</summary>
    public Node? titles, mvpIcon;
    public Image? achievementImage;

    public Button? operationButton;
    public Image? operationImage;
    /// <summary>One for each <see cref="BattleResultPlayerOperation.Type"/>.</summary>
    public Sprite[] operationSprites = [];

    string uid = "";

    /// <summary>
    /// To be called once for each copy, as every call adds another click handler.
    /// </summary>
    public void RefreshContent(BattleResult.Item item, List<TitleType> titleList, int rank)
    {
        uid = item.uid!;
        operationButton?.onClick += () => BattleResultPlayerOperation.Do(uid, item.name ?? "", done =>
        {
            // The answer can come after the row is gone, hence the check of this. A report that
            // fails to arrive answers a second time, and the refresh then frees the button again.
            if (done && this) RefreshOperatorButton(BattleResultPlayerOperation.curType);
        });
        rankText?.text = $"<sprite name=rank{rank}>";
        headIcon?.sprite = RoleIconDatabase.GetHeadIcon(item.hero, 1);
        nameText?.text = TextManager.WithoutTags(item.name ?? "");
        killText?.text = item.kill.ToString();
        dieText?.text = item.death.ToString();
        assistText?.text = item.assist.ToString();
        scoreText?.text = item.GetDecidingScore().ToString();
        // Other rows keep the background of the template.
        if (item.uid == BattleResultExtension.playerUid) back?.sprite = selfBackSprite;
        RefreshTitle(titleList);
    }

    /// <summary>Nobody reports himself.</summary>
    public void RefreshOperatorButton(BattleResultPlayerOperation.Type type)
    {
        operationButton?.Node.Active = uid != BattleResultExtension.playerUid;
        operationButton?.interactable = type == BattleResultPlayerOperation.Type.Report ? BattleResultPlayerOperation.CanReport(uid) : BattleResultPlayerOperation.CanAddFriend(uid);
        // The type is the index, so AddFriend needs a sprite at 0 and Report one at 1.
        operationImage?.sprite = operationSprites[(int)type];
    }

    void RefreshTitle(List<TitleType> titleList)
    {
        titles?.Active = titleList.Count > 0;
        mvpIcon?.Active = titleList.Contains(TitleType.Mvp);
        if (!achievementImage) return;
        // The image is only a template: it stays off, and its copies stand beside it. Mvp has its
        // own icon, so a list of Mvp and killMax makes one copy. The title's number picks the
        // sprite, which ties the order of TitleType to the sprites.
        achievementImage.Node.Active = false;
        foreach (var title in titleList)
        {
            if (title == TitleType.Mvp) continue;
            var sign = achievementImage.Node.Clone(achievementImage.Node.Parent);
            sign.Get<Image>()!.sprite = SpriteDatabase.current.GetSprite("TitleSprite", (int)title);
            sign.Active = true;
        }
    }
}
