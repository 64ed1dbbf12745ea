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
    public void Init(DicKey<ObjectID, string, VarData> key, ObjectID eventParaOwner, ObjectID source, ObjectID target, Action<VarList>? funcFinnal, Action<VarList>? funFail = null) =>
        throw new NotImplementedException();

    public static void Shut(DicKey<ObjectID, string, VarData> key) => throw new NotImplementedException();
}
