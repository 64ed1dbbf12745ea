/*
 * Names the kinds by which NetTeamInfo and ChangeNameManager register their handlers with
 * NetManager; each value is written out, so moving a line changes nothing, while renumbering one
 * would change the kind.
 */
namespace Skarn.Client;

/// <summary>Kinds of the server's custom messages.</summary>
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
