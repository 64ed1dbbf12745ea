namespace Skarn.Client;

public sealed partial class NetBattleInfo
{
    /// <summary>Times are seconds, but for the frame's.</summary>
    public sealed class BattleRoomInfo
    {
        public string battleType = "";
        /// <summary>The scene.</summary>
        public string res = "";
        public int groups;
        public int groupPlayers;
        public int battleTime;
        /// <summary>Before it no battle ends.</summary>
        public int minTime;
        /// <summary>Milliseconds.</summary>
        public int frameTime;
        public bool canLeaveEarly;
        public int selectHeroTime;
        public int selectSkinTime;
        public int maxLoadingTime;
        public int randSeed;
    }

    public sealed class BattlePlayerItemInRoom
    {
        public int group;
        public string uid = "";
        public string name = "";
        public int icon;
        public int level;
        public bool ready;
        /// <summary>Below 0 for none.</summary>
        public int hero;
        public int skin;
        /// <summary>Of loading, in percent.</summary>
        public int progress;
        /// <summary>The player's client is there, and not behind.</summary>
        public bool finish;
    }

    /// <summary>A kind of battle, as the server offers it.</summary>
    public sealed class Item
    {
        public const int NotOpenYet = 99;

        public string battleType = "";
        /// <summary>The player's level, or <see cref="NotOpenYet"/>.</summary>
        public int needLevel;
        public int groups;
        public int groupPlayers;
        public string extraItemId = "";
        public int extraItemAmount;
        /// <summary>Seconds between two extra rewards.</summary>
        public int extraInterval;
    }

    public sealed class BattleHistoryItem
    {
        public DateTime battleTime;
        public string battleUid = "";
        public byte resultType;
        public string battleType = "";
        public int hero;
        public int skin;
        public int rank;
        public bool isMvp;
        public int score;
        public int kill;
        public int death;
    }
}
