/*
 * Keeps the handlers for the battle's events and calls them on behalf of the mirror. RegCallback
 * picks the event by its EventType and casts the loose delegate to that event's form; the Trigger
 * methods then call whoever is registered. The calls go through Guard, so an exception from a
 * handler ends up in the client's log and the code that applies messages carries on. In which
 * state an event may be raised is decided by the callers, not here.
 */
namespace Skarn.Client;

public sealed partial class SimClient
{
    /// <summary>The handlers of each event. One that fails is logged and ends that call.</summary>
    sealed class EventContainer(SimClient client)
    {
        /// <summary>
        /// An event without handlers is null, which the triggers allow for. Handlers are called in
        /// the order they were added, and one added twice is called twice.
        /// </summary>
        public event EventHandle? OnBegin;
        public event EventHandle? OnPause;
        public event EventHandle? OnResume;
        public event EventHandle? OnEnd;
        public event EventHandle? OnStartBattle;
        public event EventStepBattle? OnStepBattle;
        public event EventStopBattle? OnStopBattle;
        public event EventCustom? OnCustom;
        public event EventClientObject? OnAddObject;
        public event EventClientObject? OnRemoveObject;
        public event EventClientObject? OnClientObjectStop;
        public event EventClientObject? OnClientObjectStopRotate;
        public event EventClientObject? OnClientObjectStopMove;
        public event EventClientObject? OnClientObjectStopFly;
        public event EventClientObject? OnClientObjectBeginRotate;
        public event EventClientObject? OnClientObjectBeginMove;
        public event EventClientObject? OnClientObjectBeginRush;
        public event EventClientObject? OnClientObjectBeginFly;

        /// <summary>
        /// The cast throws for a delegate of another type, even one with the same parameters: an
        /// Action of object is refused for OnBegin. That happens outside Guard, so whoever
        /// registers gets the exception. A value without a case is passed over in silence, so a new
        /// EventType needs a line here as well as its event and trigger.
        /// </summary>
        public void RegCallback(EventType eventType, Delegate handler)
        {
            switch (eventType)
            {
                case EventType.OnBegin: OnBegin += (EventHandle)handler; break;
                case EventType.OnPause: OnPause += (EventHandle)handler; break;
                case EventType.OnResume: OnResume += (EventHandle)handler; break;
                case EventType.OnEnd: OnEnd += (EventHandle)handler; break;
                case EventType.OnStartBattle: OnStartBattle += (EventHandle)handler; break;
                case EventType.OnStepBattle: OnStepBattle += (EventStepBattle)handler; break;
                case EventType.OnStopBattle: OnStopBattle += (EventStopBattle)handler; break;
                case EventType.OnCustom: OnCustom += (EventCustom)handler; break;
                case EventType.OnAddObject: OnAddObject += (EventClientObject)handler; break;
                case EventType.OnRemoveObject: OnRemoveObject += (EventClientObject)handler; break;
                case EventType.OnClientObjectStop: OnClientObjectStop += (EventClientObject)handler; break;
                case EventType.OnClientObjectStopRotate: OnClientObjectStopRotate += (EventClientObject)handler; break;
                case EventType.OnClientObjectStopMove: OnClientObjectStopMove += (EventClientObject)handler; break;
                case EventType.OnClientObjectStopFly: OnClientObjectStopFly += (EventClientObject)handler; break;
                case EventType.OnClientObjectBeginRotate: OnClientObjectBeginRotate += (EventClientObject)handler; break;
                case EventType.OnClientObjectBeginMove: OnClientObjectBeginMove += (EventClientObject)handler; break;
                case EventType.OnClientObjectBeginRush: OnClientObjectBeginRush += (EventClientObject)handler; break;
                case EventType.OnClientObjectBeginFly: OnClientObjectBeginFly += (EventClientObject)handler; break;
            }
        }

        /// <summary>
        /// Trigger gets the handlers as they are at this moment: one that is added during the call
        /// has its first turn at the next event.
        /// </summary>
        public void TriggerBegin() => Trigger(OnBegin);
        public void TriggerPause() => Trigger(OnPause);
        public void TriggerResume() => Trigger(OnResume);
        public void TriggerEnd() => Trigger(OnEnd);
        public void TriggerStartBattle() => Trigger(OnStartBattle);
        /// <summary>
        /// The arguments are built only when somebody listens, as the null check skips them
        /// otherwise.
        /// </summary>
        public void TriggerStepBattle(int step, string result) => Guard(() => OnStepBattle?.Invoke(null, new(step, result)));
        public void TriggerStopBattle(string result) => Guard(() => OnStopBattle?.Invoke(null, new(result)));
        public void TriggerCustom(int id, VarList paras) => Guard(() => OnCustom?.Invoke(null, new(id, paras)));
        public void TriggerAddObject(ClientObject obj) => Trigger(OnAddObject, obj);
        public void TriggerRemoveObject(ClientObject obj) => Trigger(OnRemoveObject, obj);
        public void TriggerClientObjectStop(ClientObject obj) => Trigger(OnClientObjectStop, obj);
        public void TriggerClientObjectStopRotate(ClientObject obj) => Trigger(OnClientObjectStopRotate, obj);
        public void TriggerClientObjectStopMove(ClientObject obj) => Trigger(OnClientObjectStopMove, obj);
        public void TriggerClientObjectStopFly(ClientObject obj) => Trigger(OnClientObjectStopFly, obj);
        public void TriggerClientObjectBeginRotate(ClientObject obj) => Trigger(OnClientObjectBeginRotate, obj);
        public void TriggerClientObjectBeginMove(ClientObject obj) => Trigger(OnClientObjectBeginMove, obj);
        public void TriggerClientObjectBeginRush(ClientObject obj) => Trigger(OnClientObjectBeginRush, obj);
        public void TriggerClientObjectBeginFly(ClientObject obj) => Trigger(OnClientObjectBeginFly, obj);

        void Trigger(EventHandle? handlers) => Guard(() => handlers?.Invoke(null));

        void Trigger(EventClientObject? handlers, ClientObject obj) => Guard(() => handlers?.Invoke(null, new(obj)));

        /// <summary>
        /// The catch is around the whole chain, not around each handler. With A, B and C registered
        /// and B throwing, A has done its work, B is logged and C is not called; the next event
        /// starts with A again.
        /// </summary>
        void Guard(Action call)
        {
            try
            {
                call();
            }
            catch (Exception e)
            {
                // Not thrown on, because the caller still has work to do after the event, such as
                // releasing the list in RecvCustom or destroying the object in RecvRemoveObject.
                client.mLogger.Exception(e);
            }
        }
    }
}
