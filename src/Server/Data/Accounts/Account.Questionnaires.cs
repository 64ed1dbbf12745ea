namespace Skarn.Server;

/// <summary>What the player has answered when he was asked about the game.</summary>
public sealed partial class Account
{
    const string Answers = "questionnaire_answer_rec";

    static Record[] QuestionnaireRecords =>
    [
        new(PlayerRec.questionnaire_rec, [Number, Number, Flag], Stored: true),
        new(Answers,                     [Number, Number, Text], Stored: true),
    ];

    public int CountAnswers(int questionnaire) =>
        FindRecordRow(PlayerRec.questionnaire_rec, 0, questionnaire) is >= 0 and var row ? GetInt(PlayerRec.questionnaire_rec, row, QuestionnaireRecColumn.answered) : 0;

    public void AddAnswer(int questionnaire, int question, string answer, bool isLast)
    {
        AddRow(Answers, questionnaire, question, answer);
        var row = FindRecordRow(PlayerRec.questionnaire_rec, 0, questionnaire);
        if (row < 0)
        {
            AddRow(PlayerRec.questionnaire_rec, questionnaire, question, isLast);
            return;
        }
        // Clients go on to the next question when one of these changes: first it must be clear whether there is one.
        if (isLast) UpdateRecordGrid(PlayerRec.questionnaire_rec, row, (int)QuestionnaireRecColumn.isFinished, true);
        UpdateRecordGrid(PlayerRec.questionnaire_rec, row, (int)QuestionnaireRecColumn.answered, question);
    }
}
