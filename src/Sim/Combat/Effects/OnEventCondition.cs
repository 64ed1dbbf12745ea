namespace Skarn.Sim;

/// <summary>An event and the conditions under which it counts. Shared by all who use it; never changes during a battle.</summary>
public sealed partial class OnEventCondition
{
    public TriggerEvent tryTriggerEvent;
    public ConditionDefine[] conditions = [];

    /// <summary>For <see cref="TriggerEvent.OwnerAttrChange"/>: the attribute to watch.</summary>
    public AttrUtility.AttrEnum OwnerAttrChangeGetAttrCheck_Attr;

    /// <summary>
    /// Listens to the event of an owner until <see cref="Shut"/> is called with the same key.
    /// The actions get the event's values, which are theirs only during the call.
    /// </summary>
    public void Init(DicKey<ObjectID, string, VarData> key, ObjectID eventParaOwner, ObjectID source, ObjectID target, Action<VarList>? funcFinnal, Action<VarList>? funFail = null)
    {
        if (new Subscription(this, source, target, funcFinnal, funFail).Start(eventParaOwner) is not { } stop) return;
        var stops = DictionaryUtility.dictionaryFunc3_eventConditionUnRegs;
        stops[key] = stops.GetValueOrDefault(key) + stop;
    }

    public static void Shut(DicKey<ObjectID, string, VarData> key)
    {
        if (DictionaryUtility.dictionaryFunc3_eventConditionUnRegs.Remove(key, out var stops)) stops();
    }

    /// <summary>The command by which the owner hears of the event; none for events that come another way.</summary>
    static SimCommandID? CommandOf(TriggerEvent triggerEvent) => triggerEvent switch
    {
        TriggerEvent.OwnerGetDamage => SimCommandID.beDamage,
        TriggerEvent.OwnerGetRecover => SimCommandID.beHeal,
        TriggerEvent.OwnerDeath => SimCommandID.beKilled,
        TriggerEvent.OwnerRelive => SimCommandID.relive,
        TriggerEvent.OwnerBorn => SimCommandID.born,
        TriggerEvent.OwnerCollisionEnemy => SimCommandID.collisionEnemy,
        TriggerEvent.OwnerBackShieldDestroy => SimCommandID.backShieldDestroy,
        TriggerEvent.OwnerModelChangeEnd => SimCommandID.modelChangeEnd,
        TriggerEvent.OwnerOutFight => SimCommandID.outFight,
        TriggerEvent.OwnerInFight => SimCommandID.inFight,
        TriggerEvent.OwnerBeforeDeath => SimCommandID.beforeBeKilled,
        TriggerEvent.OwnerUseSkill => SimCommandID.useSkill,
        TriggerEvent.OwnerKillPlayer => SimCommandID.killTarget,
        TriggerEvent.OwnerModelChangeBegin => SimCommandID.modelChangeBegin,
        TriggerEvent.OwnerBeginMove => SimCommandID.beginMove,
        TriggerEvent.OwnerStopMove => SimCommandID.moved,
        TriggerEvent.OwnerPickupItem => SimCommandID.pickupItem,
        TriggerEvent.OwnerCantBeKill => SimCommandID.cantBeKill,
        TriggerEvent.OwnerShieldDestroy => SimCommandID.shieldDestroy,
        TriggerEvent.OwnerOccupyFloor => SimCommandID.occupyFloor,
        _ => null,
    };

    /// <summary>One owner's interest in the event. Each is an object of its own: the engine keeps equal handlers only once.</summary>
    sealed class Subscription(OnEventCondition condition, ObjectID source, ObjectID target, Action<VarList>? funcFinnal, Action<VarList>? funFail)
    {
        /// <summary>Gives what ends it; none when there is nothing to listen to.</summary>
        public Action? Start(ObjectID owner)
        {
            if (condition.tryTriggerEvent == TriggerEvent.OwnerAttrChange)
            {
                var attrName = condition.OwnerAttrChangeGetAttrCheck_Attr.ToString();
                Engine.AddAttrCallback(owner, attrName, OnAttrChange);
                return () => Engine.RemoveAttrCallback(owner, attrName, OnAttrChange);
            }
            if (CommandOf(condition.tryTriggerEvent) is not { } command) return null;
            Engine.AddCommandCallback(owner, command, OnCommand);
            return () => Engine.RemoveCommandCallback(owner, command, OnCommand);
        }

        void OnAttrChange(AttrCallbackPara para) => Tell(VarList.Of(source, target, (int)para.oldValue, (int)para.newValue));

        void OnCommand(SimCommand.Para para) => Tell(para switch
        {
            SimCommand.beDamage it => VarList.Of(source, target, it.source, it.damage),
            SimCommand.beHeal it => VarList.Of(source, target, it.source, it.hp),
            SimCommand.beKilled it => VarList.Of(source, target, it.killer),
            SimCommand.beforeBeKilled it => VarList.Of(source, target, it.killer),
            SimCommand.cantBeKill it => VarList.Of(source, target, it.killer),
            SimCommand.collisionEnemy it => VarList.Of(source, target, it.target),
            SimCommand.pickupItem it => VarList.Of(source, target, it.item),
            SimCommand.useSkill it => VarList.Of(it.skillId, it.uiPos),
            SimCommand.killTarget it => VarList.Of(it.target),
            _ => VarList.Of(source, target),
        });

        void Tell(VarList data)
        {
            // A kill asks for no conditions: only players count.
            var passed = condition.tryTriggerEvent == TriggerEvent.OwnerKillPlayer
                ? Engine.GetLogicType(data.GetObject(0)) == LogicType.player
                : ConditionDefine.AllPass(condition.conditions, condition.tryTriggerEvent, data);
            (passed ? funcFinnal : funFail)?.Invoke(data);
            data.Release();
        }
    }
}
