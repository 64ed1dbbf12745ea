using Skarn.Net;

namespace Skarn.Client;

/// <summary>On the home: ways to what waits only for a while, such as today's surprise. They go when it is taken.</summary>
[FindsControls]
public sealed class TodayControl : Component
{
    readonly PlayerWatch m_Player;
    QuestionnaireManager? m_Questions;

    public Node surprise = null!, questions = null!;

    public TodayControl() => m_Player = new(_ => Refresh(), PlayerAttr.isDayAward, PlayerAttr.level);

    protected override void OnEnabled()
    {
        m_Questions = QuestionnaireManager.current;
        m_Questions?.onShowChangeEvent += ShowQuestions;
        m_Player.Begin();
    }

    protected override void OnDisabled()
    {
        m_Questions?.onShowChangeEvent -= ShowQuestions;
        m_Questions = null;
        m_Player.End();
    }

    void Refresh()
    {
        surprise.Active = DailySignManager.CanDailySign();
        if (m_Questions is { loading: false }) m_Questions.RefreshQuestionnaire();
        ShowQuestions(m_Questions?.isShow == true);
    }

    void ShowQuestions(bool isShow) => questions.Active = isShow;
}
