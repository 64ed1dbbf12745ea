using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Where view, HUD and input hear of the battle: it listens to each battle's mirror and tells on what that says. It lives for the whole run.
/// </summary>
public sealed partial class SimClientNetManager : Singleton<SimClientNetManager>
{
    const string NoMirror = "SimClient.Instance is null";
    const string NotInMirror = "client object not exists in sim client.";

    int mMainPlayerIndex;
    int mSimEngineTick;

    public event Action? OnSimClientBeginEvent;
    public event Action? OnSimClientEndEvent;
    public event Action? OnSimClientPauseEvent;

    /// <summary>The mirror runs again; all objects are announced anew after this.</summary>
    public event Action? OnSimClientResumeEvent;
    public event Action? OnSimStartBattleEvent;

    /// <summary>With the result as JSON. The mirror is empty by then.</summary>
    public event Action<string>? OnSimStopBattleEvent;

    /// <summary>With the step and its result as JSON.</summary>
    public event Action<int, string>? OnSimStepBattleEvent;
    public event Action<ClientObject>? OnMainPlayerCreate;
    public event Action<ClientObject>? OnMainPlayerRemove;
    public event Action<ClientObject>? OnSimClientObjCreate;

    /// <summary>The last moment to take handlers away from the object.</summary>
    public event Action<ClientObject>? OnSimClientObjRemove;
    public event Action<ClientObject>? OnSimClientObjStop;
    public event Action<ClientObject>? OnSimClientObjStopRotate;
    public event Action<ClientObject>? OnSimClientObjStopMove;
    public event Action<ClientObject>? OnSimClientObjStopFly;
    public event Action<ClientObject>? OnSimClientObjBeginRotate;
    public event Action<ClientObject>? OnSimClientObjBeginMove;
    public event Action<ClientObject>? OnSimClientObjBeginRush;
    public event Action<ClientObject>? OnSimClientObjBeginFly;

    /// <summary>The local player's index in the battle; 0 while it is not known.</summary>
    public int mainPlayerIndex { get => mMainPlayerIndex; set => mMainPlayerIndex = value; }

    /// <summary>The battle's time in milliseconds; after its end the last that was asked for.</summary>
    public int simTick => ISimEngine.Instance is { } engine ? mSimEngineTick = engine.tick : mSimEngineTick;

    public ClientObject? scene
    {
        get
        {
            if (GetClient() is not { } client) return null;
            return client.clientObjFactory.GetClientObjectIDsByLogicType(LogicType.scene) is [var first, ..] ? client.clientObjFactory.GetClientObject(first) : null;
        }
    }

    protected override void Init()
    {
        NetBattleManager.Instance.StartBattleEvent += OnStartBattle;
        NetBattleManager.Instance.StopBattleEvent += OnStopBattle;
    }

    /// <summary>A number for the view; -1 without a battle.</summary>
    public int GenVisualID() => GetClient()?.GenVisualID() ?? -1;

    static SimClient? GetClient()
    {
        if (SimClient.Instance == null) Logger.Error(NoMirror);
        return SimClient.Instance;
    }

    void OnStartBattle()
    {
        if (SimClient.Instance is not { } client) return;
        client.RegEventCallback(SimClient.EventType.OnBegin, new SimClient.EventHandle(_ => OnBegin()));
        client.RegEventCallback(SimClient.EventType.OnPause, new SimClient.EventHandle(_ => OnPause()));
        client.RegEventCallback(SimClient.EventType.OnResume, new SimClient.EventHandle(_ => OnResume()));
        client.RegEventCallback(SimClient.EventType.OnEnd, new SimClient.EventHandle(_ => OnEnd()));
        client.RegEventCallback(SimClient.EventType.OnStartBattle, new SimClient.EventHandle(_ => OnSimStartBattle()));
        client.RegEventCallback(SimClient.EventType.OnStepBattle, new SimClient.EventStepBattle((_, e) => OnStepBattle(e.step, e.battleStepResult)));
        client.RegEventCallback(SimClient.EventType.OnStopBattle, new SimClient.EventStopBattle((_, e) => OnSimStopBattle(e.battleResult)));
        Listen(SimClient.EventType.OnAddObject, OnAddObject);
        Listen(SimClient.EventType.OnRemoveObject, OnRemoveObject);
        Listen(SimClient.EventType.OnClientObjectStop, obj => OnSimClientObjStop?.Invoke(obj));
        Listen(SimClient.EventType.OnClientObjectStopRotate, obj => OnSimClientObjStopRotate?.Invoke(obj));
        Listen(SimClient.EventType.OnClientObjectStopMove, obj => OnSimClientObjStopMove?.Invoke(obj));
        Listen(SimClient.EventType.OnClientObjectStopFly, obj => OnSimClientObjStopFly?.Invoke(obj));
        Listen(SimClient.EventType.OnClientObjectBeginRotate, obj => OnSimClientObjBeginRotate?.Invoke(obj));
        Listen(SimClient.EventType.OnClientObjectBeginMove, obj => OnSimClientObjBeginMove?.Invoke(obj));
        Listen(SimClient.EventType.OnClientObjectBeginRush, obj => OnSimClientObjBeginRush?.Invoke(obj));
        Listen(SimClient.EventType.OnClientObjectBeginFly, obj => OnSimClientObjBeginFly?.Invoke(obj));

        void Listen(SimClient.EventType eventType, Action<ClientObject> handler) =>
            client.RegEventCallback(eventType, new SimClient.EventClientObject((_, e) => handler(e.obj)));
    }

    void OnStopBattle()
    {
        ClearCatchData();
        EndCatchUp();
        mMainPlayerIndex = 0;
        NetBattleManager.Instance.ClearFrame();
    }

    /// <summary>Forgets what the player did in a battle.</summary>
    public void ClearCatchData()
    {
        SimMoveSender.Instance.ClearSingletonMemberData();
        SimRotateSender.Instance.ClearSingletonMemberData();
        if (ComplexPublicData.HasInstance()) ComplexPublicData.Instance.ClearSingletonMemberData();
    }

    void OnBegin()
    {
        Logger.Debug("SimClientBegin!");
        mMainPlayerIndex = 0;
        OnSimClientBeginEvent?.Invoke();
    }

    void OnEnd()
    {
        Logger.Debug("simClientEnd");
        ISimEngine.Instance?.Stop();
        OnSimClientEndEvent?.Invoke();
    }

    void OnSimStartBattle()
    {
        Logger.Debug("simStartBattle");
        OnSimStartBattleEvent?.Invoke();
    }

    void OnStepBattle(int step, string result)
    {
        Logger.Debug("simStepBattle, step:" + step);
        // Here and not in the battle's scene, which is still on its way when who was out meanwhile comes back.
        NetManager.Instance.SendBattleStepResult(step, result);
        OnSimStepBattleEvent?.Invoke(step, result);
    }

    void OnSimStopBattle(string result)
    {
        Logger.Debug("simStopBattle");
        ISimEngine.Instance?.Stop();
        // Also when it ends while it catches up: the results must not stand behind the busy indicator.
        EndCatchUp();
        // Also by those who have left the battle's scene after their own end: the others' result waits for theirs.
        NetManager.Instance.SendBattleResult(result);
        OnSimStopBattleEvent?.Invoke(result);
    }

    void OnAddObject(ClientObject obj)
    {
        if (SimClient.Instance is not { } client) return;
        if (obj == client.mainPlayer)
        {
            mMainPlayerIndex = (int)obj.QueryAttr(Attr.index);
            OnMainPlayerCreate?.Invoke(obj);
        }
        OnSimClientObjCreate?.Invoke(obj);
    }

    void OnRemoveObject(ClientObject obj)
    {
        if (SimClient.Instance is not { } client) return;
        if (obj == client.mainPlayer) OnMainPlayerRemove?.Invoke(obj);
        OnSimClientObjRemove?.Invoke(obj);
    }

    // ---- handlers of what changes: only for objects that the mirror still holds

    public void AddAttrCallback(ClientObject clientObj, string attrName, Action<AttrCallbackPara> handler)
    {
        if (IsHeld(clientObj, Logger.Error)) clientObj.AddAttrCallback(attrName, handler);
    }

    public void RemoveAttrCallback(ClientObject clientObj, string attrName, Action<AttrCallbackPara> handler)
    {
        if (IsHeld(clientObj, Logger.Warning)) clientObj.RemoveAttrCallback(attrName, handler);
    }

    public void AddRecordCallback(ClientObject clientObj, string recName, Action<RecordOpPara> handler)
    {
        if (IsHeld(clientObj, Logger.Error)) clientObj.AddRecordCallback(recName, handler);
    }

    public void RemoveRecordCallback(ClientObject? clientObj, string recName, Action<RecordOpPara> handler)
    {
        if (clientObj == null) Logger.Warning("clientObj is null");
        else if (IsHeld(clientObj, Logger.Warning)) clientObj.RemoveRecordCallback(recName, handler);
    }

    static bool IsHeld(ClientObject clientObj, Action<object?> complain)
    {
        if (SimClient.Instance is not { } client) complain(NoMirror);
        else if (client.clientObjFactory.GetClientObject(clientObj.objId) == null) complain(NotInMirror);
        else return true;
        return false;
    }

    public void AddCustomCallback(SimCustomID customId, Action<VarList> handler) => SimClient.Instance?.AddCustomCallback((int)customId, handler);

    public void RemoveCustomCallback(SimCustomID customId, Action<VarList> handler) => SimClient.Instance?.RemoveCustomCallback((int)customId, handler);
}
