using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// The rules of one battle mode. Times are milliseconds. The asset is kept for the whole run and never changes, but for
/// <see cref="allFloorCount"/>: what one battle wrote here, the next would compute differently from its peers.
/// </summary>
public sealed partial class MatchFightConfig : DataAsset
{
    const string NameEnd = "_fightConfig";

    static readonly Dictionary<string, MatchFightConfig?> s_configs = [];

    static MatchFightConfig() => Application.Ended += s_configs.Clear;

    /// <summary>For the scenes on which the mode is played.</summary>
    public SceneRegionConfig?[] sceneRegions = [];
    public BigBossConfig? bigBossConfig;
    public FloorMatchRuleConfig? floorMatchRuleConfig;
    public int propItemScore1 = 100;
    public int propItemScore2 = 500;
    public int propItemScore3 = 1000;

    // How prop balls come, see SimSugarConfig.
    public int propItemBeginRefreshTime;
    public int propItemBeginCount;
    public int propItemRefreshTime;
    public int propItemRefreshCount;
    public int propItemRefreshMaxCount;
    public int propItemRefreshLimit;
    public string propItemRefreshLimitConfigName = "";
    public RefresSugarItem[] refreshSugarItems = [];

    // Percent. Give the first and the last the same value.
    public int robScoreRatio;
    public int dropScoreRatio;
    public int robFloorRatio;
    public int reliveTime = 5000;
    public ReliveType reliveType = ReliveType.turn;
    public int multikillTime = 10000;
    public int godCount = 5;

    /// <summary>Before the battle proper begins.</summary>
    public int waitStartTime = 5000;

    /// <summary>How far a player sees.</summary>
    public int roleViewRange;
    public ChaneGameObject[] DieDropEvents = [];

    /// <summary>Left out: one level of 0.</summary>
    public int[]? killRatioLevel;

    /// <summary>For a player who takes floors.</summary>
    public string occupyFloorAddBuffer = "";

    /// <summary>Read by nobody.</summary>
    public int jumpingFallSpeed = 1600;

    // For the head-up display.
    public int startScoreRank = 100;
    public int startKillCountRank = 1;
    public int mvpStartTime = 10000;

    /// <summary>Players with fewer battles see tips over items.</summary>
    public int itemTipScene = 100;

    /// <summary>Seconds before the end from which on the floors are the final battle.</summary>
    public int finalTime = 100;

    /// <summary>Written at battle begin, for the view: the floors of the scene.</summary>
    public int allFloorCount;
    public CreateNpcByPlayerDead[] m_createNpcByPlayerDead = [];
    public List<SimNoticeConfig> noticeItemList = [];

    /// <summary>What a killed player may drop, in percent.</summary>
    public sealed class ChaneGameObject
    {
        public int ratio;
        public netItemConfig? prefab;
    }

    /// <summary>A kind of prop ball, by its item's name, and its percent.</summary>
    public sealed class RefresSugarItem
    {
        public string configName = "";
        public int ratio;
    }

    /// <summary>What appears with the count-th death of a player.</summary>
    public record struct CreateNpcByPlayerDead(int count, string configName, int x, int z, int angle);

    public static MatchFightConfig? GetConfig(string battleType) => s_configs.GetValueOrDefault(battleType);

    public static Steps LoadConfig(string battleType) =>
        GetConfig(battleType) != null ? ContentTables.Nothing() : BattleContent.Load<MatchFightConfig>("fights", battleType + NameEnd, "Get MatchFightConfig {0} Assetbundle Failed!", found =>
        {
            s_configs[battleType] = found;
            Logger.Debug("Load MatchFightConfig " + battleType);
        });

    public static Steps LoadSimSceneFight(string battleType, string sceneName)
    {
        yield return CoroutineHandler.StartStaticCoroutine(LoadConfig(battleType));
        if (HasLava(battleType)) yield return CoroutineHandler.StartStaticCoroutine(SceneLavaData.Load(sceneName));
        Logger.Debug("MatchFightConfig LoadSimSceneFight Finish");
    }

    static bool HasLava(string battleType) => battleType == nameof(BattleType.VantriEscape);

    public SceneRegionConfig? GetSceneRegionConfig(string sceneName) => Array.Find(sceneRegions, region => region?.Name == sceneName + "_SceneRegionConfig");
}

/// <summary>The big boss of a mode. Times are milliseconds of battle time.</summary>
public sealed class BigBossConfig
{
    public int startTime;
    public int endTime;

    /// <summary>The least that a candidate needs.</summary>
    public int startScore;
    public string bigBossBuffKey = "";
    public int bigBossCountDown;

    // For the view.
    public string bossPlayableKey = "";

    /// <summary>Seconds from which on the count-down shows.</summary>
    public float noticeTime;
}

/// <summary>How a camp wins by its floors. Times are milliseconds.</summary>
public sealed class FloorMatchRuleConfig
{
    public int startTime;

    /// <summary>Percent of the floors that a camp must hold, for <see cref="floorWinTime"/>.</summary>
    public int floorRatio = 80;
    public int floorWinTime = 30000;
}
