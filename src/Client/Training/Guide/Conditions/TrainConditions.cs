using Skarn.Net;

namespace Skarn.Client;

// When guides begin, each as content names it.

public sealed class TrainConditionActiveTalentAsset : TrainConditionAsset
{
    public int talentId;
    /// <summary>False: only while the player does not have the talent.</summary>
    public bool isActive;

    public override bool Check() => Player is { } player && player.FindRecordRow(PlayerRec.player_talent_rec, (int)TalentRecColumn.id, talentId) >= 0 == isActive;
}

public sealed class TrainConditionRemainTalentPointAsset : TrainConditionAsset
{
    public override bool Check() => Player is { } player && (int)player.QueryAttr(PlayerAttr.remainTalentPoint) > 0;
}

public sealed class TrainConditionPlayerLevelAsset : TrainConditionAsset
{
    public enum Compare { Equal, LessEqual, GreatEqual, Less, Great }

    public int targetLevel = 1;
    public Compare compare;

    public override bool Check()
    {
        if (Player is not { } player) return false;
        var level = (int)player.QueryAttr(PlayerAttr.level);
        return compare switch
        {
            Compare.Equal => level == targetLevel,
            Compare.LessEqual => level <= targetLevel,
            Compare.GreatEqual => level >= targetLevel,
            Compare.Less => level < targetLevel,
            Compare.Great => level > targetLevel,
            _ => false,
        };
    }
}

/// <summary>Another guide is complete.</summary>
public sealed class TrainConditionTrainCompleteAsset : TrainConditionAsset
{
    public string key = "";

    public override bool Check() => TrainManager.current && TrainManager.IsCompleted(key);
}

/// <summary>The free prize of an adventure level can be taken.</summary>
public sealed class TrainConditionAdventureRewawrdAsset : TrainConditionAsset
{
    public int index;

    public override bool Check() => NetAdventure.Instance.getFreeRewardState(index) == NetAdventure.RewardStateCanGet;
}

/// <summary>A prize along the rank score can be taken.</summary>
public sealed class TrainConditionRankRewawrdAsset : TrainConditionAsset
{
    public int index;

    public override bool Check() => NetRankInfo.Instance.GetScoreSectionRewardState(index) == NetRankInfo.RewardStateCanGet;
}
