using Skarn.Sim;

namespace Skarn.Client;

// What the rules tell the view of single moments. The lists are valid only during the call.
public sealed partial class SimClientManager
{
    static readonly (SimCustomID Id, Action<VarList> Handler)[] MessageHandlers =
    [
        // Not built yet: how far the local player has come with picking something up.
        // Not built yet: players see how others use skills.
        (SimCustomID.playEffect, OnPlayEffect),
        (SimCustomID.beDamage, OnBeDamage),
        (SimCustomID.battleStart, OnBattleStart),
        // Not built yet: bullets that hit, miss, return and shine.
        (SimCustomID.jumpMove, OnJumpMove),
        // Not built yet: the wheel that draws a buffer for all.
        (SimCustomID.unlockSendMove, OnUnlockSendMove),
    ];

    static ClientObject? FindBySimId(VarList args, int index) => SimClient.Instance?.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(index));

    static void OnPlayEffect(VarList args)
    {
        var key = args.GetString(1);
        // Not built yet: particle effects, whose keys begin with "s:".
        if (!key.Contains("s:") && FindBySimId(args, 0) is { } obj) PlayablePlayMessage.Play(obj.visualID, key);
    }

    static void OnBeDamage(VarList args)
    {
        if (FindBySimId(args, 0) is { } obj) TakeDamageMessage.Trigger(obj.visualID, args.GetInt32(2));
    }

    static void OnBattleStart(VarList args) => MatchTime.waitTime = args.GetInt32(0);

    static void OnJumpMove(VarList args)
    {
        if (FindBySimId(args, 0) is { } obj) TransformManager.current?.JumpMoveTo(obj.visualID, UtilFunc.ToVector3(args.GetPoint3(1)), args.GetInt32(3) / 1000f);
    }

    static void OnUnlockSendMove(VarList args) => SimMoveSender.Instance.forbidSendMove = false;
}
