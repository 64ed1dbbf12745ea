namespace Skarn.Sim;

/// <summary>Gives computer-controlled players and NPCs their heartbeat and hands their events to <see cref="AiStateMachine"/>.</summary>
public sealed class AiManager : ISimLogic
{
    /// <summary>How far away players learn of a new item.</summary>
    const int ItemNoticeRadius = 10000;

    public override bool Init()
    {
        foreach (var logicType in new[] { LogicType.player, LogicType.liveItem })
        {
            Engine.RegEventCallback(logicType, SimEventType.onCreate, OnCreate);
            Engine.RegEventCallback(logicType, SimEventType.onLocation, OnStop);
            Engine.RegEventCallback(logicType, SimEventType.onCollide, OnCollide);
            Engine.RegEventCallback(logicType, SimEventType.onMoved, OnMoved);
        }
        Engine.RegEventCallback(LogicType.reGenerateItem, SimEventType.onCreate, OnItemCreate);
        return true;
    }

    static bool IsAi(ObjectID objId) => Engine.GetBool(objId, Attr.ai);

    /// <summary>Holds the object until the battle proper begins. One that comes later is held as long.</summary>
    void OnCreate(object? sender, SimObjectEventArgs e)
    {
        var objId = e.objId;
        if (!IsAi(objId)) return;
        if (Engine.GetLogicType(objId) != LogicType.player) Engine.SetCollideTerrain(objId, false);
        Engine.AddToAttr(objId, Attr.cantMove, 1);
        Engine.AddToAttr(objId, Attr.cantUseSkill, 1);
        Engine.AddHeartOnce(objId, HBCantMove, Config.waitStartTime + 100);
        foreach (var command in new[] { SimCommandID.beKilled, SimCommandID.beDamage, SimCommandID.relive }) Engine.AddCommandCallback(objId, command, OnCommand);
    }

    void HBCantMove(ObjectID objId, int sepTime, VarList paras)
    {
        Engine.AddToAttr(objId, Attr.cantMove, -1);
        Engine.AddToAttr(objId, Attr.cantUseSkill, -1);
        EnterDefaultState(objId);

        // Different periods spread the decisions over the frames.
        Engine.AddHeartBeat(objId, AiHeartBeat, Engine.Range(1, 5) * 50 + 300, VarList.Empty);
    }

    static void EnterDefaultState(ObjectID objId) => AiStateMachine.Instance.ChangeState(objId, (AiState)Engine.GetInt(objId, Attr.aiDefaultState));

    void AiHeartBeat(ObjectID objId, int sepTime, VarList paras) => AiStateMachine.Instance.Trigger(objId, AiStateEvent.update, paras);

    void OnStop(object? sender, SimObjectEventArgs e)
    {
        if (IsAi(e.objId)) AiStateMachine.Instance.Trigger(e.objId, AiStateEvent.stop, null);
    }

    void OnCollide(object? sender, SimObjectCollideEventArgs e)
    {
        if (IsAi(e.objId)) Trigger(e.objId, AiStateEvent.collide, e.collideObject);
    }

    void OnMoved(object? sender, SimObjectMovedEventArgs e)
    {
        if (IsAi(e.objId) && e.moveResult == MoveResult.succceed) AiStateMachine.Instance.Trigger(e.objId, AiStateEvent.moved, null);
    }

    void OnItemCreate(object? sender, SimObjectEventArgs e)
    {
        foreach (var player in Engine.GetRangeObject(e.objId, ItemNoticeRadius, (int)SimObjectType.player) ?? [])
        {
            if (IsAi(player)) Trigger(player, AiStateEvent.apear, e.objId);
        }
    }

    void OnCommand(SimCommand.Para para)
    {
        switch (para)
        {
            case SimCommand.beKilled: AiStateMachine.Instance.ChangeState(para.objId, AiState.dead); break;
            case SimCommand.beDamage hit: Trigger(para.objId, AiStateEvent.beDamage, hit.source, hit.damage); break;
            case SimCommand.relive: EnterDefaultState(para.objId); break;
        }
    }

    static void Trigger(ObjectID objId, AiStateEvent state_event, params ReadOnlySpan<VarData> values)
    {
        var paras = VarList.Of(values);
        AiStateMachine.Instance.Trigger(objId, state_event, paras);
        paras.Release();
    }
}
