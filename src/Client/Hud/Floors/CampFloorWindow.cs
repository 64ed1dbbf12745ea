using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// How much of the floor each camp holds, and when one of them is about to win. <see cref="FloorManager"/> tells it. Its template
/// says what happens when it becomes close.
/// </summary>
public sealed class CampFloorWindow : Window
{
    bool m_danger, m_riskRelief, m_final;

    /// <summary>Seconds, as shown last.</summary>
    int curTime = -1;

    public Image? leftTeamPercentImage, leftFinalTimeImage, rightFinalTimeImage, leftScaleImage, rightScaleImage;
    public Label? leftScoreText, rightScoreText, leftPercentText, rightPercentText, leftFinalText, rightFinalText, leftScaleText, rightScaleText, reminderText;
    public Color blueCampImageColor = new(0, 0, 1), redCampImageColor = new(1, 0, 0);

    /// <summary>Keys of what is said when a camp is about to win.</summary>
    public string blueWinString = "", redWinString = "";
    public EventList remindEvent = new(), dangerEvent = new(), riskReliefEvent = new(), finalBattleEvent = new();

    /// <summary>0 while it is unknown; nothing can be shown then.</summary>
    public int allFloorCount { get; set; }

    /// <summary>Whose last seconds are counted.</summary>
    public CampType willWinCamp { get; private set; } = CampType.None;

    static ClientObject? Scene => SimClient.Instance?.scene;

    protected override void OnShow() => RefreshShow();

    /// <summary>Each side sees at which share it wins, and at which it loses.</summary>
    void RefreshShow()
    {
        var camp = (CampType)(int)(SimClient.Instance?.mainPlayer?.QueryAttr(Attr.camp) ?? (int)CampType.None);
        if (camp is not (CampType.Blue or CampType.Red)) return;
        var color = ColorOf(camp);
        leftScaleImage?.color = color;
        rightScaleImage?.color = color;
        leftScaleText?.text = camp == CampType.Blue ? "20%" : "80%";
        rightScaleText?.text = camp == CampType.Blue ? "80%" : "20%";
    }

    Color ColorOf(CampType camp) => camp == CampType.Blue ? blueCampImageColor : redCampImageColor;

    public void RefreshFloorData()
    {
        if (Scene is not { } scene) return;
        if (allFloorCount != 0)
        {
            var blue = (int)scene.QueryAttr(Attr.floorOccupyCountCamp_0);
            if (blue == 0) blue = allFloorCount / 2;
            FloorChange(blue, blue * 100 / allFloorCount);
        }
        FinalShow(CampType.Blue, (bool)scene.QueryAttr(Attr.blueWillWin));
        FinalShow(CampType.Red, (bool)scene.QueryAttr(Attr.redWillWin));
    }

    public void FloorChange(int blueCampFloor, int percent)
    {
        if (allFloorCount == 0) return;
        leftScoreText?.text = blueCampFloor.ToString();
        rightScoreText?.text = (allFloorCount - blueCampFloor).ToString();
        if (percent is < 0 or > 100) return;
        leftTeamPercentImage?.fillAmount = percent / 100f;
        leftPercentText?.text = $"{percent}%";
        rightPercentText?.text = $"{100 - percent}%";
    }

    // ---- a camp is about to win

    public void FinalShow(CampType camp, bool willWin)
    {
        if (camp is not (CampType.Blue or CampType.Red) || (willWin && Scene is null)) return;
        // These stand on panels of their own, as does the reminder.
        (camp == CampType.Blue ? leftFinalTimeImage : rightFinalTimeImage)?.Node.Parent?.Active = willWin;
        if (willWin)
        {
            // The other side may have shown the same number.
            (willWinCamp, curTime) = (camp, -1);
            reminderText?.text = TextManager.GetColorText(TextManager.GetText(camp == CampType.Blue ? blueWinString : redWinString), ColorOf(camp));
        }
        else if (camp == willWinCamp)
        {
            willWinCamp = CampType.None;
        }
        reminderText?.Node.Parent?.Active = willWinCamp != CampType.None;
    }

    protected override void OnFrame()
    {
        if (willWinCamp == CampType.None || Scene is not { } scene) return;
        var milliseconds = (int)scene.QueryAttr(willWinCamp == CampType.Blue ? Attr.blueWinTime : Attr.redWinTime);
        var seconds = (int)MathF.Round(milliseconds * 0.001f);
        if (seconds == curTime) return;
        curTime = seconds;
        (willWinCamp == CampType.Blue ? leftFinalText : rightFinalText)?.text = seconds.ToString();
    }

    // ---- it becomes close. Repeats are ignored, and everything after the final battle has begun.

    public bool Remind
    {
        set
        {
            if (value) remindEvent.Raise();
        }
    }

    public bool Danger
    {
        set
        {
            if (!value || m_final || m_danger) return;
            dangerEvent.Raise();
            (m_danger, m_riskRelief) = (true, false);
        }
    }

    public bool RiskRelief
    {
        set
        {
            if (!value || m_final || m_riskRelief) return;
            riskReliefEvent.Raise();
            (m_danger, m_riskRelief) = (false, true);
        }
    }

    public bool FinalBattle
    {
        set
        {
            if (m_final) return;
            m_final = value;
            if (value) finalBattleEvent.Raise();
        }
    }
}
