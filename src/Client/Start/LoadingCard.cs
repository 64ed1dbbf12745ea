/*
 * Shows one CampLoadInfo and lets its bar run smoothly after numbers that arrive in jumps. Bind
 * paints everything and starts from 0, Refresh sets a new target from the value now shown, and
 * OnFrame moves towards it. When the bar arrives at 100, the card sets FinishLoading on the
 * record; for the player's own record, LoadingWindow has tied finishLoading to the end of loading.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>A player of the coming battle, and how far his scene is.</summary>
public sealed class LoadingCard : LinkDataCard<CampLoadInfo>
{
    // The number shown reaches its target within a second.
    float m_curProgress, m_minProgress, m_maxProgress, m_time;
    int m_shown;

    public Label? playerName, roleName, processText;
    public Image? roleImage, playerImage, backGroundImage, nameTextBackGroundImage;
    public Slider? bar;

    // Of the name and of what lies behind it.
    public Color[] selfColor = [], otherColor = [];

    // Blue and red: of the card, and of the hero while there is no picture.
    public Color[] campColor = [], campCardColor = [];

    protected override void Bind()
    {
        var info = data!;
        playerName?.text = TextManager.WithoutTags(info.playerName);
        var colors = info.isSelf ? selfColor : otherColor;
        Paint(playerName, colors, 0);
        Paint(nameTextBackGroundImage, colors, 1);
        Paint(backGroundImage, campColor, (int)info.campType);
        if (info.campType == CampType.Red) Node.MoveToLast();
        else if (info.campType == CampType.Blue) Node.MoveToFirst();
        ShowPictures(info);
        (m_curProgress, m_minProgress, m_maxProgress, m_time) = (0, 0, info.progress, 0);
        ShowProgress();
    }

    protected override void UnBind() { }

    static void Paint(Graphic? graphic, Color[] colors, int index)
    {
        // As uint, -1 becomes 4294967295, so one comparison covers both ends. Without a colour at
        // that index the graphic keeps its own.
        if ((uint)index < (uint)colors.Length) graphic?.color = colors[index];
    }

    /// <summary>They may still be on their way.</summary>
    void ShowPictures(CampLoadInfo info)
    {
        if (RoleNameDatabase.GetRoleSkinName(info.heroIndex, info.skinIndex) is { Length: > 0 } name) roleName?.text = name;
        var body = RoleIconDatabase.GetBodyIcon(info.heroIndex, info.skinIndex);
        roleImage?.sprite = body;
        Paint(roleImage, body == null ? campCardColor : [Color.White], body == null ? (int)info.campType : 0);
        playerImage?.sprite = PlayerIconDatabase.GetIcon(info.playerIconIndex);
    }

    protected override void Refresh()
    {
        ShowPictures(data!);
        // An unchanged target must not restart the second. A new one does: with 40 shown and 80 as
        // target, half a second later it shows 60.
        if (data!.progress == m_maxProgress) return;
        (m_minProgress, m_maxProgress, m_time) = (m_curProgress, data.progress, 0);
    }

    protected override void OnFrame()
    {
        // A target below the shown value ends here too, so the bar does not run backwards.
        if (data is not { } info || m_curProgress >= m_maxProgress) return;
        m_time += Time.Delta;
        // Another player who is at 100 in a continued battle jumps to the full bar at once.
        var isLongThere = info is { continueGame: true, isSelf: false, progress: 100 };
        m_curProgress = isLongThere ? 100 : float.Lerp(m_minProgress, m_maxProgress, Math.Min(m_time, 1));
        if ((int)m_curProgress != m_shown) ShowProgress();
        if (m_curProgress >= 100) info.FinishLoading = true;
    }

    void ShowProgress()
    {
        m_shown = (int)m_curProgress;
        processText?.text = $"{m_shown}%";
        bar?.value = m_curProgress / 100;
    }
}
