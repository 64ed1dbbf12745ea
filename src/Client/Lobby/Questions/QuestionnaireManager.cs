/*
 * Follows the player's questionnaire record and works out which question is due. OnUpdate notices
 * a new player object, moves the record callback to it and refreshes. RefreshQuestionnaire sets
 * curId, curIndex, openLeve and isShow, and OnRecord turns changed rows into events.
 * QuestionnaireWindow listens to these and asks for a refresh when it opens.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Finds out which question comes next for the player, if any.</summary>
public sealed class QuestionnaireManager : WorldSystem
{
    QxObject? m_Player;
    bool m_isShow;

    public static QuestionnaireManager? current => World.GetCurrentSystem<QuestionnaireManager>();

    public int curId { get; private set; }
    /// <summary>How many questions are answered, which is the place of the next one in the list.</summary>
    public int curIndex { get; private set; }
    public int openLeve { get; private set; }

    /// <summary>A question waits for the player.</summary>
    public bool isShow
    {
        get => m_isShow;
        private set
        {
            // Only a real change is announced. Going straight from one waiting questionnaire to
            // another keeps this true and raises nothing.
            if (m_isShow == value) return;
            m_isShow = value;
            onShowChangeEvent?.Invoke(value);
        }
    }

    public event Action<bool>? onShowChangeEvent;
    public event Action? onOverCurQuestionnair;
    /// <summary>With the questionnaire's id and the index of its next question.</summary>
    public event Action<int, int>? onQuestionnairChangeEvent;
    /// <summary>After a reconnect.</summary>
    public event Action? onPlayerChanged;

    /// <summary>
    /// Tests loaded, since the empty table behind QuestionnaireDatabase.current says nothing about
    /// what will be asked.
    /// </summary>
    public override bool ready => QuestionnaireDatabase.loaded;

    public override void OnCreate() => enabled = true;

    public override void OnReady()
    {
        if (!QuestionnaireDatabase.enabled) return;
        OnUpdate();
    }

    /// <summary>A reconnect brings a new object for the player; a battle, a higher level.</summary>
    public override void OnUpdate()
    {
        // Comparing with m_Player makes the rest run once per player object, though this is called
        // again and again.
        if (!QuestionnaireDatabase.enabled || NetManager.Instance.netMainPlayer is not { } player || player == m_Player) return;
        Follow(player);
        RefreshQuestionnaire();
        // An answer may have been lost with the line, or what the server said to it.
        onPlayerChanged?.Invoke();
    }

    void Follow(QxObject? player)
    {
        // The old object must lose the callback before m_Player is replaced, as the reference to
        // it is gone afterwards. Null only lets go.
        m_Player?.RemoveRecordCallback(PlayerRec.questionnaire_rec, OnRecord);
        m_Player = player;
        m_Player?.AddRecordCallback(PlayerRec.questionnaire_rec, OnRecord);
    }

    public override void OnDestroy()
    {
        CloseWindow();
        Follow(null);
    }

    public static void ShowWindow() => WindowDatabase.ShowWindow<QuestionnaireWindow>();
    public static void CloseWindow() => WindowDatabase.CloseWindow<QuestionnaireWindow>();

    public void RefreshQuestionnaire()
    {
        if (NetManager.Instance.netMainPlayer is not { } player)
        {
            isShow = false;
            return;
        }
        // Without the record nothing can be decided, so the former state stays.
        if (!player.ExistsRecord(PlayerRec.questionnaire_rec)) return;
        var level = (int)player.QueryAttr(PlayerAttr.level);
        // An unfinished questionnaire goes before any new one. While its row stands no other is
        // offered, even if the level is too low or the table does not know its id.
        if (player.FindRecordRow(PlayerRec.questionnaire_rec, (int)QuestionnaireRecColumn.isFinished, false) is >= 0 and var row)
        {
            curId = (int)player.QueryRecordGridValue(PlayerRec.questionnaire_rec, row, (int)QuestionnaireRecColumn.id);
            curIndex = (int)player.QueryRecordGridValue(PlayerRec.questionnaire_rec, row, (int)QuestionnaireRecColumn.answered);
            var begun = QuestionnaireDatabase.current.GetQuestionNaire(curId);
            openLeve = begun?.openLeve ?? openLeve;
            // With 3 questions, answered values 0 to 2 leave one to show; at 3 nothing is left to
            // ask. isShow is set last, so its listeners find the other values up to date.
            isShow = begun != null && level >= openLeve && curIndex < begun.questionDatas.Count;
            return;
        }
        // The first in table order wins: its level must be reached, it must have questions, and
        // the player must have no row for it, finished or not.
        var next = QuestionnaireDatabase.current.questionnaireDatas.Find(questionnaire =>
            questionnaire.openLeve <= level && questionnaire.questionDatas.Count > 0 && player.FindRecordRow(PlayerRec.questionnaire_rec, (int)QuestionnaireRecColumn.id, questionnaire.id) < 0);
        if (next != null) (curId, curIndex, openLeve) = (next.id, 0, next.openLeve);
        isShow = next != null;
    }

    void OnRecord(RecordOpPara para)
    {
        int? changed = para switch
        {
            RecordAddRowCallbackPara added => added.row,
            RecordUpdateGridCallbackPara updated => updated.row,
            _ => null,
        };
        // Other record operations, which carry no added or updated row, are ignored.
        if (changed is not { } row) return;
        if ((bool)m_Player!.QueryRecordGridValue(PlayerRec.questionnaire_rec, row, (int)QuestionnaireRecColumn.isFinished))
        {
            // Raised before the refresh, so listeners still find the curId of the last refresh and
            // not that of the next questionnaire.
            onOverCurQuestionnair?.Invoke();
            RefreshQuestionnaire();
        }
        else
        {
            // Questions count from 1 and answered from 0: with 2 answered, the event carries index
            // 3.
            onQuestionnairChangeEvent?.Invoke(
                (int)m_Player.QueryRecordGridValue(PlayerRec.questionnaire_rec, row, (int)QuestionnaireRecColumn.id),
                (int)m_Player.QueryRecordGridValue(PlayerRec.questionnaire_rec, row, (int)QuestionnaireRecColumn.answered) + 1);
        }
    }
}
