namespace Skarn.Client;

/// <summary>What the makers would like to know of players, in the order in which they ask. Loaded while somebody needs it.</summary>
public sealed class QuestionnaireDatabase : DataAsset
{
    const string BundleName = "questionnaire", AssetName = "questionnaires";

    static QuestionnaireDatabase? m_database;
    static int m_refCount;

    public bool isOpen;
    public List<QuestionnaireData> questionnaireDatas = [];

    static QuestionnaireDatabase() => Application.Ended += static () => (m_database, m_refCount, loaded) = (null, 0, false);

    /// <summary>Never none: an empty table stands in until one is loaded.</summary>
    public static QuestionnaireDatabase current => m_database ??= new();

    public static bool loaded { get; private set; }
    public static bool enabled => m_database is { isOpen: true };

    public static Steps LoadDatabase()
    {
        m_refCount++;
        return loaded ? ContentTables.Nothing() : ContentTables.Load<QuestionnaireDatabase>(BundleName, AssetName, static table =>
        {
            // Whoever wanted it may have gone.
            if (m_refCount == 0) return;
            (m_database, loaded) = (table, table != null);
            Logger.Debug("装载 QuestionaireDatabase");
        });
    }

    public static void Release()
    {
        if (m_refCount == 0 || --m_refCount > 0) return;
        (m_database, loaded) = (null, false);
        Logger.Debug("释放 QuestionaireDatabase");
    }

    public QuestionnaireData? GetQuestionNaire(int id) => questionnaireDatas.Find(questionnaire => questionnaire.id == id);
}

public sealed class QuestionnaireData
{
    public int id;
    /// <summary>The player's lowest level.</summary>
    public int openLeve;
    public List<QuestionData> questionDatas = [];

    public QuestionData? GetQuestion(int index) => questionDatas.Find(question => question.index == index);
}

public sealed class QuestionData
{
    public enum ChoiseType { Radio, Multiple }

    /// <summary>From 1 on, in their order.</summary>
    public int index;
    [TextKey] public string title = "";
    public ChoiseType type;
    /// <summary>How many answers can be on where several can.</summary>
    public int minChoise, maxChoise;
    public List<QuestionChoiseItem> items = [];
}

public sealed class QuestionChoiseItem
{
    /// <summary>What the server is told.</summary>
    public string answer = "";
    [TextKey] public string ItemText = "";
    /// <summary>The player can write something of his own.</summary>
    public bool isInput;
}
