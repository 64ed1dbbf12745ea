using Skarn.Sim;

namespace Skarn.Client;

public sealed class RankSeasonInfo
{
    public Item[] items = [];

    public sealed class Item
    {
        public int season;
        /// <summary>A date such as 2027-03-01, perhaps with a time.</summary>
        public string beginTime = "", endTime = "";
        /// <summary>A key.</summary>
        [TextKey] public string title = "";
    }
}

/// <summary>The ranks from 0 on, each with a higher score than the last.</summary>
public sealed class RankLevelInfo
{
    public Item[] items = [];

    public sealed class Item
    {
        public int level;
        /// <summary>The least that it needs.</summary>
        public int score;
        public AwardItem award = new();
        [TextKey] public string showText = "";
        public Sprite? icon;
        public QueueInfo queueInfo;

        public sealed class AwardItem
        {
            public string itemId = "";
            public int amount;

            public override string ToString() => itemId == "" || amount == 0 ? "" : $"{itemId}:{amount}";
        }

        /// <summary>For servers that look for equal opponents.</summary>
        public struct QueueInfo
        {
            public int incAiInterval, addOtherQueueInterval;
            public int[] otherRankLevels;
        }
    }
}

/// <summary>What players can take once in a season when they have reached a score.</summary>
public sealed class RankSectionScoreRewardInfo
{
    public Item[] items = [];

    public enum Style { A, B, C }

    public sealed class Item
    {
        /// <summary>Its place in the table, by which it is asked for.</summary>
        public int section;
        public int score;
        public string itemId = "";
        public int itemAmount;
        public Style style;
        /// <summary>The rank that begins here; below 0 for none.</summary>
        public int rankLevel = -1;
        public int rankSubLevel;
        public float iconScale = 1;
    }
}

/// <summary>Whom servers may let fight together after how long a wait. Clients only carry it.</summary>
public sealed class RankQueueRuleInfo
{
    public BattleRuleItem[] battleRuleItems = [];

    public sealed class BattleRuleItem
    {
        public BattleType battleType;
        public LevelInfo[] levelInfos = [];
    }

    public sealed class LevelInfo
    {
        public int level, maxMatchTime;
        public Item[] items = [];

        public sealed class Item
        {
            public int minTime, maxTime, minPlayers;
            public int[] canMatchLevels = new int[5];
        }
    }
}
