/*
 * Gives each kind of message a fixed number, running from 0 without gaps. Only the number says how
 * a message is to be read, so sender and reader have to agree on the values behind each one.
 */
namespace Skarn.Sim;

/// <summary>Messages of the rule modules to the view. Who sends one defines its values.</summary>
public enum SimCustomID
{
    useSkill = 0,
    sendBalloon = 1,
    sendUIBalloon = 2,
    customInfo = 3,
    sendKillInfo = 4,
    itemEffect = 5,
    playEffect = 6,
    flyEffect = 7,
    propItemFlyEffect = 8,
    posFlyToTargetEffect = 9,
    posFlyToUIEffect = 10,
    sendSingleMessage = 11,
    beDamage = 12,
    tileProgress = 13,
    battleStart = 14,
    bulletHit = 15,
    bulletHit2 = 16,
    bulletMiss = 17,
    bulletRay = 18,
    bulletAutoHit = 19,
    bulletBoomerang = 20,
    bulletBoomerangBack = 21,
    pickUpFlowText = 22,
    jumpMove = 23,
    battleRandomBuffer = 24,
    unlockSendMove = 25,
    useSkillEnd = 26,
    setNotice = 27,
}
