using Skarn.Sim;

namespace Skarn.Client;

// Who is told what. Handlers are forgotten with the mirror, at the end of the battle.
public sealed partial class SimClient
{
    readonly EventContainer mEventContainer;

    /// <summary>By <see cref="SimCustomID"/>.</summary>
    readonly CallBacks<VarList>?[] mCustomCallbacks = new CallBacks<VarList>?[Enum.GetValues<SimCustomID>().Length];

    public enum EventType
    {
        OnBegin = 0,
        OnPause = 1,
        OnResume = 2,
        OnEnd = 3,
        OnStartBattle = 4,
        OnStopBattle = 5,
        OnStepBattle = 6,
        OnCustom = 7,
        OnAddObject = 8,
        OnRemoveObject = 9,
        OnClientObjectStop = 10,
        OnClientObjectStopRotate = 11,
        OnClientObjectStopMove = 12,
        OnClientObjectStopFly = 13,
        OnClientObjectBeginRotate = 14,
        OnClientObjectBeginMove = 15,
        OnClientObjectBeginRush = 16,
        OnClientObjectBeginFly = 17,
    }

    // The sender is always none.
    public delegate void EventHandle(object? sender);
    public delegate void EventStepBattle(object? sender, EventStepBattleArgs e);
    public delegate void EventStopBattle(object? sender, EventStopBattleArgs e);
    public delegate void EventCustom(object? sender, EventCustomArgs e);
    public delegate void EventClientObject(object? sender, EventObjectArgs e);

    public readonly record struct EventStepBattleArgs(int step, string battleStepResult);
    public readonly record struct EventStopBattleArgs(string battleResult);

    /// <summary>The list is valid only during the call.</summary>
    public readonly record struct EventCustomArgs(int customId, VarList paras);
    public readonly record struct EventObjectArgs(ClientObject obj);

    /// <summary>Adds a handler, which must have the form that the event wants.</summary>
    public void RegEventCallback(EventType eventType, Delegate handler) => mEventContainer.RegCallback(eventType, handler);

    public void AddCustomCallback(int id, Action<VarList> handler) => (mCustomCallbacks[id] ??= new()).Add(handler);

    public void RemoveCustomCallback(int id, Action<VarList> handler) => mCustomCallbacks[id]?.Remove(handler);
}
