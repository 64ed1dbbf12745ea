namespace Skarn.Net;

/// <summary>The first byte of every message to the server.</summary>
public enum ClientMessage : byte
{
    idle = 0,
    firstShake = 2,
    login = 3,
    rpc = 9,
    chat = 10,
    dialogResult = 12,
    battle = 20,
    custom = 99,
}

/// <summary>The second byte of a <see cref="ClientMessage.battle"/> message.</summary>
public enum BattleMessage : byte
{
    selectHero = 0,
    selectSkin = 1,
    selectReady = 2,
    loadProgess = 3,
    loadFinish = 4,
    frameData = 10,
    frameResult = 11,
    frameStepResult = 12,
    requestFrame = 13,
    leaveBattle = 20,
    praise = 21,
}
