namespace Skarn.Net;

/// <summary><see cref="RoomAttr.battleState"/>.</summary>
public enum BattleState : byte
{
    unknow = 0,
    selectHero = 1,
    selectSkin = 2,
    loading = 3,
    waitStart = 4,
    running = 5,
    waitStop = 6,
    close = 7,
}

/// <summary><see cref="PlayerAttr.queueState"/>.</summary>
public enum QueueState : byte
{
    none = 0,
    matching = 1,
    confirm = 2,
    count = 3,
}

/// <summary>Where a player is, as others see it.</summary>
public enum PlayerState
{
    offline = 0,
    online = 1,
    inteam = 2,
    inqueue = 3,
    inbattle = 4,
}
