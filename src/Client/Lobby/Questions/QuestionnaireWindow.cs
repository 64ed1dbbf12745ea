/*
 * Shows one question at a time, checks the choice and sends it. CheckAndSender tests how many
 * answers are on, and Send joins them and locks the button. The window does not move on by itself:
 * the manager's record events lead to ShowQuestion, which rebuilds the answers and unlocks the
 * button, or to Close. After a reconnect GoOn either keeps the question on screen or refreshes.
 */
using System.Text;

namespace Skarn.Client;

/// <summary>Asks the player one question after another. The server says when the next one comes.</summary>
public sealed class QuestionnaireWindow : Window
{
    /// <summary>
    /// Keeps the order of insertion, so answers are sent in the order in which the question lists
    /// them.
    /// </summary>
    readonly OrderedDictionary<string, QuestionRadioItem> radioItems = [];
    QuestionnaireManager? m_Manager;
    QuestionnaireData? currentQuestionnaire;
    QuestionData? currentQuestion;
    int SelectCount;

    public ToggleGroup content = null!;
    public Button sureBtn = null!;
    public Button? closeBtn;
    public Label btnText = null!, headline = null!;
    public QuestionRadioItem itemPrefab = null!;

    int QuestionCount => currentQuestionnaire?.questionDatas.Count ?? 0;

    protected override void OnInit()
    {
        closeBtn?.onClick += Close;
        sureBtn.onClick += CheckAndSender;
    }

    protected override void OnShow()
    {
        // Held until OnClose, so that the handlers are taken from the same manager that got them,
        // whatever current is by then.
        m_Manager = QuestionnaireManager.current;
        m_Manager?.onOverCurQuestionnair += Close;
        m_Manager?.onQuestionnairChangeEvent += ShowQuestion;
        m_Manager?.onPlayerChanged += GoOn;
        Refresh();
    }

    protected override void OnClose()
    {
        m_Manager?.onOverCurQuestionnair -= Close;
        m_Manager?.onQuestionnairChangeEvent -= ShowQuestion;
        m_Manager?.onPlayerChanged -= GoOn;
        m_Manager = null;
        Clear();
    }

    void Refresh()
    {
        m_Manager?.RefreshQuestionnaire();
        // curIndex is a place in the list from 0, while ShowQuestion looks for the question's own
        // index, hence the lookup in between. No manager, nothing waiting or no such question
        // closes the window.
        if (m_Manager is { isShow: true } manager && QuestionnaireDatabase.current.GetQuestionNaire(manager.curId)?.questionDatas.ElementAtOrDefault(manager.curIndex) is { } question)
            ShowQuestion(manager.curId, question.index);
        else
            Close();
    }

    /// <summary>Who was still choosing keeps what he has chosen.</summary>
    void GoOn()
    {
        // A locked button means that an answer was sent and no next question has come, so only a
        // refresh can unlock it. Otherwise the question stays if it is still the due one: curIndex
        // 2 matches index 3.
        if (sureBtn.interactable && m_Manager is { isShow: true } manager && manager.curId == currentQuestionnaire?.id && manager.curIndex + 1 == currentQuestion?.index) return;
        Refresh();
    }

    void Clear()
    {
        foreach (var item in radioItems.Values) item.Node.Destroy();
        radioItems.Clear();
        SelectCount = 0;
        (currentQuestionnaire, currentQuestion) = (null, null);
    }

    void ShowQuestion(int id, int index)
    {
        // Clears first, as the clones and the count belong to the question before.
        Clear();
        currentQuestionnaire = QuestionnaireDatabase.current.GetQuestionNaire(id);
        currentQuestion = currentQuestionnaire?.GetQuestion(index);
        if (currentQuestion == null)
        {
            Close();
            return;
        }
        // The last question, such as 3 of 3, gets the completing text instead of the one for going
        // on.
        btnText.text = TextManager.GetText(index < QuestionCount ? "questionnaire_next" : "questionnaire_complete");
        sureBtn.interactable = true;
        headline.text = $"{index}/{QuestionCount}.{TextManager.GetText(currentQuestion.title)}";
        foreach (var option in currentQuestion.items) AddItem(option);
    }

    void AddItem(QuestionChoiseItem option)
    {
        var item = itemPrefab.Node.Clone(content.Node).Get<QuestionRadioItem>()!;
        item.Node.Name = itemPrefab.Node.Name + option.answer;
        item.Node.Active = true;
        // Only radio questions share the toggle group; in a multiple one the limit is kept by
        // OnItemClick.
        item.RefreshItem(option.answer, TextManager.GetText(option.ItemText), option.isInput, currentQuestion!.type == QuestionData.ChoiseType.Radio ? content : null);
        item.toggleClickEvent += OnItemClick;
        // Answers must differ within a question. A repeated one would replace the earlier item
        // here, and Clear would no longer destroy that.
        radioItems[option.answer] = item;
    }

    void OnItemClick(bool isOn)
    {
        // Counted anew from the toggles rather than added up, so the number holds even when one
        // click in a group changes two of them.
        SelectCount = radioItems.Values.Count(static item => item.toggle.isOn);
        // With maxChoise 2 and two answers on, the rest are locked; letting one go brings the
        // count to 1 and unlocks them.
        if (currentQuestion is not { type: QuestionData.ChoiseType.Multiple } question) return;
        // Those that are on can always be let go.
        foreach (var item in radioItems.Values) item.toggle.interactable = item.toggle.isOn || SelectCount < question.maxChoise;
    }

    public void CheckAndSender()
    {
        if (currentQuestion is not { } question) return;
        var isMultiple = question.type == QuestionData.ChoiseType.Multiple;
        if (!isMultiple && SelectCount == 0) PopInfoWindow.ShowInfo(TextManager.GetText("QuestionNoSelect"));
        else if (isMultiple && SelectCount < question.minChoise) PopInfoWindow.ShowInfo(TextManager.GetText("QuestionMinWord", question.minChoise));
        else if (isMultiple && SelectCount > question.maxChoise) PopInfoWindow.ShowInfo(TextManager.GetText("QuestionMaxWord", question.maxChoise));
        else Send(question);
    }

    void Send(QuestionData question)
    {
        // Answers A and C, the latter with the typed words "x,y", become "A,C:x，y".
        var answers = new StringBuilder();
        foreach (var item in radioItems.Values)
        {
            if (!item.toggle.isOn) continue;
            if (answers.Length > 0) answers.Append(',');
            answers.Append(item.answer);
            // Both signs part answers: typed ones must not look like them.
            if (item.isInput && item.inputField.text != "") answers.Append(':').Append(item.inputField.text.Replace(',', '，').Replace(':', '：'));
        }
        // When sending fails the button stays usable, so the player can try again.
        if (!NetManager.Instance.SendQuestionnaire(currentQuestionnaire!.id, question.index, $"{answers}")) return;
        sureBtn.interactable = false;
        Logger.Debug($"发送调查问卷数据，问卷id：{currentQuestionnaire.id}题目index：{question.index}答案：{answers}");
    }
}
