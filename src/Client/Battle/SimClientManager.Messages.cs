using Skarn.Sim;

namespace Skarn.Client;

// What the rules tell the view of single moments. The lists are valid only during the call.
public sealed partial class SimClientManager
{
    static readonly (SimCustomID Id, Action<VarList> Handler)[] MessageHandlers =
    [
        (SimCustomID.sendSingleMessage, OnReceiveSingleMessage),
        (SimCustomID.useSkill, OnUseSkill),
        (SimCustomID.playEffect, OnPlayEffect),
        (SimCustomID.beDamage, OnBeDamage),
        (SimCustomID.battleStart, OnBattleStart),
        (SimCustomID.bulletHit, OnBulletHit),
        (SimCustomID.bulletHit2, OnBulletHit2),
        (SimCustomID.bulletMiss, OnBulletMiss),
        (SimCustomID.bulletRay, OnBulletRay),
        (SimCustomID.bulletBoomerang, OnBulletBoomerang),
        (SimCustomID.bulletBoomerangBack, OnBulletBoomerangBack),
        (SimCustomID.bulletAutoHit, OnBulletAutoHit),
        (SimCustomID.jumpMove, OnJumpMove),
        (SimCustomID.battleRandomBuffer, TurntableManager.ShowTurntable),
        (SimCustomID.unlockSendMove, OnUnlockSendMove),
    ];

    /// <summary>In keys of effects that are particles, not timelines.</summary>
    const string ParticleEffectMark = "s:";

    static ClientObject? FindBySimId(VarList args, int index) => SimClient.Instance?.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(index));

    /// <summary>Of many things that are told this way, only the local player's picking up is shown.</summary>
    static void OnReceiveSingleMessage(VarList args)
    {
        if (args.GetString(1) != "String" || FindBySimId(args, 0) is not { } player || !IsLocalPlayer(player)) return;
        switch (args.GetString(2))
        {
            case "startReadProgress" when FindBySimId(args, 4) is { } item:
                PickItemManager.current?.ShowProgress(VisualManager.GetGameObject(item.visualID), args.GetInt32(3) * 0.001f);
                break;
            case "breakReadProgress" when FindBySimId(args, 3) is { } item:
                PickItemManager.current?.CloseProgress(VisualManager.GetGameObject(item.visualID));
                break;
        }
    }

    static void OnPlayEffect(VarList args)
    {
        var key = args.GetString(1);
        if (FindBySimId(args, 0) is not { } obj) return;
        if (!key.Contains(ParticleEffectMark)) PlayablePlayMessage.Play(obj.visualID, key);
        else if (key.Split(':') is [_, var name] && VisualManager.GetGameObject(obj.visualID) is { } model) SimpleEffectManager.current?.CreateSceneEffect(name, model.Position, model.Rotation);
    }

    static void OnUseSkill(VarList args)
    {
        if (FindBySimId(args, 2) is not { } obj) return;
        var skill = args.GetInt32(0);
        UseSkillMessage.Use(obj.visualID, skill);
        TransformManager.current?.ShowStrike(obj.visualID, (SkillConfigDict.current?.GetSkill(skill)?.useSkillLockRotateTime ?? 0) / 1000f);
    }

    static void OnBeDamage(VarList args)
    {
        if (FindBySimId(args, 0) is { } obj) TakeDamageMessage.Trigger(obj.visualID, args.GetInt32(2));
    }

    static void OnBattleStart(VarList args) => MatchTime.waitTime = args.GetInt32(0);

    /// <summary>The simulation has it at its landing place from now on, and says so nowhere else: whoever aims must know.</summary>
    static void OnJumpMove(VarList args)
    {
        if (FindBySimId(args, 0) is not { } obj) return;
        var landing = args.GetPoint3(1);
        var view = TransformManager.current;
        view?.JumpMoveTo(obj.visualID, UtilFunc.ToVector3(landing), args.GetInt32(3) / 1000f);
        obj.StopAt(landing, (int)(view?.QueryAngle(obj.visualID, obj.angle) ?? obj.angle), clientImmediately: false);
        if (IsLocalPlayer(obj)) SimMoveSender.Instance.RecvStopAt(landing);
    }

    static void OnUnlockSendMove(VarList args) => SimMoveSender.Instance.forbidSendMove = false;
}
