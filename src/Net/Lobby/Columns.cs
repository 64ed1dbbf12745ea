namespace Skarn.Net;

/// <summary>Columns of <see cref="RoomRec.battle_rec"/> and <see cref="RoomRec.battle_ai_rec"/>.</summary>
public enum BattleRecColumn
{
    group,
    uid,
    name,
    icon,
    level,
    rankLevel,
    title,
    ready,
    hero,           // below 0 for none
    skin,
    progress,       // of loading, in percent
    finish,
    count,
}

/// <summary>Columns of <see cref="PlayerRec.player_hero_rec"/>.</summary>
public enum PlayerHeroRecColumn
{
    heroId,
    hasHero,
    skinBit,        // skin n is bit n - 1
    skinIndex,
    isOpen,
    level,
    exp,
    count,
}

/// <summary>Columns of <see cref="PlayerRec.battle_history_rec"/>, the last battle at its end.</summary>
public enum PlayerBattleHistoryRecColumn
{
    battleTime,
    battleUid,
    resultType,
    battleType,
    hero,
    skin,
    rank,
    isMvp,
    score,
    kill,
    death,
    count,
}

/// <summary>Columns of <see cref="RoomRec.battle_praise_rec"/>: the uids of who praises whom.</summary>
public enum PraiseRecColumn { source, target, count }

/// <summary>Columns of all records that say how much there is of each thing.</summary>
public enum AmountRecColumn { id, amount, count }

/// <summary>Columns of <see cref="PlayerRec.player_talent_rec"/>.</summary>
public enum TalentRecColumn { id, level, count }

/// <summary>Columns of <see cref="PlayerRec.player_rank_rec"/>, one row for each kind of battle.</summary>
public enum RankRec { matchType, rankLevel, rankScore, previousMaxRankScore }

/// <summary>Columns of <see cref="PlayerRec.player_rank_history"/>, one row for each season that is over.</summary>
public enum RankHistoryRecColumn { season, score, level, count }

/// <summary>Columns of <see cref="PlayerRec.questionnaire_rec"/>.</summary>
public enum QuestionnaireRecColumn { id, answered, isFinished, count }

/// <summary>Columns of <see cref="PlayerRec.task_rec"/>.</summary>
public enum RecTaskColumn { id, parentTask, acceptTime, taskType, refreshType, state, progress, maxProgress, timeLimit, beginTime, endTime, randomData, count }
