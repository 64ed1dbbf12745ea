namespace Skarn.Server;

/// <summary>What the player has answered when he was asked about the game.</summary>
public sealed partial class Account
{
    const string Questionnaires = "questionnaire_rec", Answers = "questionnaire_answer_rec";

    const int AnsweredQuestions = 1, IsFinished = 2;

    static Record[] QuestionnaireRecords =>
    [
        new(Questionnaires, [Number, Number, Flag], Stored: true),
        new(Answers,        [Number, Number, Text], Stored: true),
    ];

    public int CountAnswers(int questionnaire) =>
        FindRecordRow(Questionnaires, 0, questionnaire) is >= 0 and var row ? (int)QueryRecordGridValue(Questionnaires, row, AnsweredQuestions) : 0;

    public void AddAnswer(int questionnaire, int question, string answer, bool isLast)
    {
        AddRow(Answers, questionnaire, question, answer);
        var row = FindRecordRow(Questionnaires, 0, questionnaire);
        if (row < 0)
        {
            AddRow(Questionnaires, questionnaire, question, isLast);
            return;
        }
        // Clients go on to the next question when one of these changes: first it must be clear whether there is one.
        if (isLast) UpdateRecordGrid(Questionnaires, row, IsFinished, true);
        UpdateRecordGrid(Questionnaires, row, AnsweredQuestions, question);
    }
}
