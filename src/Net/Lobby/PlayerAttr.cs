namespace Skarn.Net;

/// <summary>Names of the player's attributes that clients read. Those of his currencies are in <see cref="CapitalName"/>.</summary>
public static class PlayerAttr
{
    // Who he is, and how far he has come.
    public const string name = "name";
    public const string signature = "signature";
    public const string iconIndex = "iconIndex";
    public const string displayTitle = "displayTitle";
    public const string level = "level";
    public const string exp = "exp";
    public const string upgradeExp = "upgradeExp";
    public const string remainTalentPoint = "remainTalentPoint";
    public const string accType = "accType";                            // above 0 for game masters
    public const string antiIndulgence = "antiIndulgence";
    public const string jewelPlanNo = "jewelPlanNo";
    public const string jewelType3FreeCount = "jewelType3FreeCount";    // used free draws

    // Battles, and the way into them.
    public const string queueState = "queueState";                      // QueueState
    public const string queueStartTime = "queueStartTime";
    public const string queueConfirmLeftTime = "queueConfirmLeftTime";
    public const string teamUid = "teamUid";
    public const string teamCaptain = "teamCaptain";
    public const string teamBattleType = "teamBattleType";
    public const string bePraisedTimes = "bePraisedTimes";
    public const string battleKills = "battleKills";                    // achievements name it
    public const string battleMvpTimes = "battleMvpTimes";              // achievements name it

    // The ladder and the adventure.
    public const string rankSeason = "rankSeason";
    public const string rankLevel = "rankLevel";
    public const string rankScore = "rankScore";
    public const string rankMaxScore = "rankMaxScore";
    public const string rankMaxLevelTimes = "rankMaxLevelTimes";        // seasons at the top
    public const string adventureSeason = "adventureSeason";
    public const string adventureVip = "adventureVip";                  // has the golden row
    public const string adventureValue = "adventureValue";

    // What he gets for coming back.
    public const string daySignCount = "daySignCount";
    public const string isDaySigned = "isDaySigned";
    public const string dayAwardCount = "dayAwardCount";
    public const string isDayAward = "isDayAward";
    public const string totalOnlineTime = "totalOnlineTime";            // seconds, without this visit
    public const string clientEntryTime = "clientEntryTime";

    // Others.
    public const string MaxPlayersFriendGroup = "MaxPlayersFriendGroup";
    public const string MaxPlayersStrangerGroup = "MaxPlayersStrangerGroup";
    public const string MaxPlayersBlackListGroup = "MaxPlayersBlackListGroup";
    public const string dontBeRequestGift = "dontBeRequestGift";
    public const string isFeedBack = "isFeedBack";                      // has sent one
}
