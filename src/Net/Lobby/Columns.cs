namespace Skarn.Net;

/// <summary>The room's "battle_rec", a row for each player, and "battle_ai_rec", a row for each computer player.</summary>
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

/// <summary>The player's "player_hero_rec".</summary>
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

/// <summary>The player's "battle_history_rec", the last battle at its end.</summary>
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
