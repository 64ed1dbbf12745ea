using Skarn.Net;

namespace Skarn.Client;

/// <summary>A card of the last battle for players to show around: who he is, his hero, and how it went.</summary>
public sealed class ShareWindow : Window
{
    ShareContentForm[] m_ShareContentForms = [];

    public Image? playerIcon;
    public Label? playerName, playerLevel;
    /// <summary>Shows the middle of what the stage's camera sees.</summary>
    public RawImage? stage;
    /// <summary>The entrance by which the hero comes onto his stage.</summary>
    public int stageIndex { get; set; } = 1;

    protected override void OnInit()
    {
        m_ShareContentForms = [.. Node.GetAllBelow<ShareContentForm>(includeInactive: true)];
        foreach (var form in m_ShareContentForms) form.Node.Active = false;
    }

    protected override void OnClose() => RoleShowManager.ClearShareRole();

    /// <summary>Closes itself when there is nothing to show.</summary>
    public void ShowShare()
    {
        if (NetManager.Instance.netMainPlayer is not { } player || !ShowContentForm())
        {
            Close();
            return;
        }
        playerIcon?.AttrToIcon(player.QueryAttr(PlayerAttr.iconIndex));
        playerName?.text = TextManager.WithoutTags((string)player.QueryAttr(PlayerAttr.name));
        playerLevel?.AttrToText(player.QueryAttr(PlayerAttr.level), "PlayerLevel");
        FitStage();
    }

    bool ShowContentForm()
    {
        if (SimClientManager.stepResult is { playerInfo: { } last } step) ShowContent(ShareContentType.BattleStepResult, last.hero, last.skin, step);
        else if (BattleEndManager.result is { } result && result.GetPlayerItem() is { } own) ShowContent(ShareContentType.BattleResult, own.hero, own.skin, result);
        else return false;
        return true;
    }

    void ShowContent(ShareContentType type, int hero, int skin, object result)
    {
        if (Array.Find(m_ShareContentForms, form => form.shareContentType == type) is { } form)
        {
            form.Show(hero, skin, [result]);
            form.Node.Active = true;
        }
        RoleShowManager.CreateShareRole(hero, skin, stageIndex);
    }

    /// <summary>The camera's picture is as wide as the screen, the card's is not.</summary>
    void FitStage()
    {
        if (stage?.texture is not { } texture) return;
        var size = stage.Node.GetOrAdd<Rect>().size;
        var width = size.X / size.Y * texture.Height / texture.Width;
        stage.uvRect = new((1 - width) / 2, 0, width, 1);
    }
}
