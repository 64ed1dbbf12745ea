namespace Skarn.Server;

/// <summary>How many questions each questionnaire has, and from which level on players are asked.</summary>
sealed record Questionnaire(int Id, int OpenLeve, object[] QuestionDatas)
{
    sealed record Table(bool IsOpen, Questionnaire[] QuestionnaireDatas);

    static readonly Table File = Content.ReadFile<Table>("questionnaire/questionnaires");

    public static readonly Dictionary<int, Questionnaire> All = (File.IsOpen ? File.QuestionnaireDatas : []).ToDictionary(static questionnaire => questionnaire.Id);
}
