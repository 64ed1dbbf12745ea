/*
 * Stores answers to questionnaires: an unknown questionnaire or an empty or overlong answer
 * returns false, while a question out of turn or too low a level is passed over in silence.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    const int LongestAnswer = 1000;

    /// <summary>Questions are answered in their order, each once.</summary>
    static bool TakeAnswer(Account account, VarList args)
    {
        var (id, question, answer) = (args.GetInt32(0), args.GetInt32(1), args.GetString(2));
        if (!Questionnaire.All.TryGetValue(id, out var questionnaire) || answer.Length is 0 or > LongestAnswer) return false;
        var count = questionnaire.QuestionDatas.Length;
        // With two answers stored, only question 3 is taken.
        if (question == account.CountAnswers(id) + 1 && question <= count && account.GetInt(PlayerAttr.level) >= questionnaire.OpenLeve)
            account.AddAnswer(id, question, answer, isLast: question == count);
        return true;
    }
}
