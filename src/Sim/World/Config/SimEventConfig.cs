namespace Skarn.Sim;

/// <summary>Rules that act at their time or on an event. Times are milliseconds of battle time.</summary>
public static class SimEventConfig
{
    /// <summary>Items or NPCs that appear at a time.</summary>
    public sealed class CreateData
    {
        public int time;
        public string itemConfigName = "";
        public CreateType createType;

        /// <summary>How many of the places are drawn; at least one is.</summary>
        public int randomAmount;
        public ItemManager.SpawnTransform[] transforms = [];
        public int camp = -1;
        public bool hasPreNotice;
        public int preNoticeTime;
        public List<NoticeData> preNotices = [];
        public List<NoticeData> notices = [];

        /// <summary>Passed on to the view as it is.</summary>
        public record struct NoticeData(string type, string key, [property: TextKey] string content);
    }

    /// <summary>The big boss of a battle mode.</summary>
    public sealed class BigBossData
    {
        /// <summary>The mode's name with "_fightConfig" behind it.</summary>
        public string battleType = "";
        public int bigBossBeginTime;
        public int bigBossEndTime;

        /// <summary>The least that a candidate needs.</summary>
        public int score;
        public string bigBossBuffer = "";
        public int bigBossCountDown;
    }

    /// <summary>How a camp wins by its floors.</summary>
    public sealed class FloorMatchRuleData
    {
        /// <summary>The mode's name with "_fightConfig" behind it.</summary>
        public string battleType = "";
        public int startTime;

        /// <summary>Percent of the floors that starts a camp's count-down.</summary>
        public int floorRatio;
        public int floorWinTime;
    }

    /// <summary>What a killed player of the camp mode may drop.</summary>
    public sealed class ChaneGameObject
    {
        /// <summary>Percent.</summary>
        public int ratio;
        public string prefabName = "";
    }
}
