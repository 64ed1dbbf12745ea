/*
 * Numbers the subjects of custom messages and the requests that get their own answer. Each
 * direction counts for itself, so a number means nothing without its enum: team is 25 from the
 * client but 3 from the server.
 */
namespace Skarn.Net;

/// <summary>What a <see cref="ClientMessage.custom"/> message is about.</summary>
public enum ClientCustom : byte
{
    account = 0,
    guide = 1,
    /// <summary>
    /// No member has the value 2, so from here on a value is no longer its position in the list.
    /// </summary>
    queryRenameInfo = 3,
    onlineStore = 4,
    achievement = 5,
    adervice = 6,
    bag = 7,
    chat = 8,
    hero = 9,
    icon = 10,
    letter = 11,
    dayAward = 12,
    getDayBigAward = 13,
    feedback = 14,
    GiftCode = 15,
    inviteAward = 16,
    Questionnaire = 17,
    daySign = 18,
    totalOnlineReward = 19,
    queue = 20,
    battle = 21,
    upgradePlayerTalent = 22,
    clearTalent = 23,
    sociality = 24,
    team = 25,
    title = 26,
    task = 27,
    playerInfo = 28,
    rpcResult = 29,
    GMInput = 30,
}

/// <summary>What a <see cref="ServerMessage.custom"/> message is about.</summary>
public enum ServerCustom : byte
{
    onQueryRenameInfo = 0,
    resVersionError = 1,
    sociality = 2,
    team = 3,
    achievement = 4,
    letter = 5,
    onlineStore = 6,
    antiIndulgence = 7,
    socialityInvite = 8,
    macthSuccess = 9,
    teamInvite = 10,
    ResponseInvite = 11,
    IgnoreInvite = 12,
    lastTeamBreak = 13,
    CapitalLimit = 14,
    ObtainItemNoyice = 15,
    GetDayBigAward = 16,
    battleStepResult = 17,
    battleReward = 18,
    rpc = 19,
    GM_Record = 20,
    GM_helpInfos = 21,
}

/// <summary>Requests that get an answer of their own.</summary>
public enum ClientRpc : short
{
    /// <summary>
    /// These are shorts, two bytes wide where the subjects above take one.
    /// </summary>
    idCard = 0,
    jewel = 1,
    queue = 2,
    adventure = 3,
    ranking = 4,
    onlineStore = 5,
    pubInfo = 6,
}
