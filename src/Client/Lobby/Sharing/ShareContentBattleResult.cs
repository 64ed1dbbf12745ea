using Skarn.Sim;

namespace Skarn.Client;

/// <summary>How a whole battle went for the player, and the titles that he has earned in it.</summary>
public sealed class ShareContentBattleResult : ShareContentForm
{
    readonly List<Image> titleImages = [];

    public Node? mvpImage;
    /// <summary>Around the titles.</summary>
    public Node? titles;
    /// <summary>Copied for each title.</summary>
    public Image? achievementImage;

    public override ShareContentType shareContentType => ShareContentType.BattleResult;

    public override void Show(int heroIndex, int skinIndex, object[] paras)
    {
        if (paras[0] is not BattleResult result || result.GetPlayerItem() is not { } own) return;
        base.Show(heroIndex, skinIndex, paras);
        ShowTitles(BattleResultTitle.GenTitle(result).GetValueOrDefault(own.uid!, []));
        mvpImage?.Active = result.GetMvpItem()?.uid == own.uid;
        battleInfoText?.text = TextManager.GetText("ShareBattleResultBattleInfo", own.kill, own.death, own.score);
    }

    void ShowTitles(List<TitleType> earned)
    {
        foreach (var image in titleImages) image.Node.Destroy();
        titleImages.Clear();
        // The best player has his own mark.
        var shown = earned.FindAll(static title => title != TitleType.Mvp);
        titles?.Active = shown.Count > 0;
        if (!achievementImage) return;
        foreach (var title in shown)
        {
            var image = achievementImage.Node.Clone(achievementImage.Node.Parent).Get<Image>()!;
            image.sprite = SpriteDatabase.current.GetSprite("TitleSprite", (int)title);
            image.Node.Active = true;
            titleImages.Add(image);
        }
    }
}
