/*
 * Reads, writes and watches named attributes of an object given by its id. Each operation looks up
 * the object first; without one it ends silently with Null, false or no effect. An attribute that
 * is missing is logged through FindAttr, except by ExistsAttr.
 */
namespace Skarn.Sim;

/// <summary>Attributes: a change goes into the object, to the mirror and to the attribute's handlers, in this order.</summary>
sealed partial class SimEngine
{
    public override VarData QueryAttr(ObjectID objId, string attrName)
    {
        if (mSimObjectFactory.GetSimObject(objId) is not { } simObj || FindAttr(simObj, attrName, "QueryAttr") is not { } attr) return VarData.Null;
        // Floating values are not handed out: the caller gets Null and the log a line, so Null
        // does not prove that the attribute is missing.
        if (!IsFloating(attr.value.nType)) return attr.value;
        mLogger.Error("Error Attr: " + attrName);
        return VarData.Null;
    }

    public override bool SetAttr(ObjectID objId, string attrName, VarData value)
    {
        if (mSimObjectFactory.GetSimObject(objId) is not { } simObj || FindAttr(simObj, attrName, "SetAttr") is not { } attr) return false;
        var oldValue = attr.value;
        // An equal value counts as success but ends here, without sync or handlers. A handler that
        // writes the same value again therefore starts no endless round.
        if (value == oldValue) return true;
        attr.value = value;
        simObj.ContentChanged();
        if (simObj is ISimVisible visObj) ClientSyncAttr(visObj, attr);
        // Handlers run last and already read the new value from the object; the old one reaches
        // them only here.
        attr.Invoke(new(objId, attrName, oldValue, value));
        return true;
    }

    public override bool ExistsAttr(ObjectID objId, string attrName) => mSimObjectFactory.GetSimObject(objId)?.attributes.ContainsKey(attrName) ?? false;

    public override void AddAttrCallback(ObjectID objId, string attrName, Action<AttrCallbackPara> handler)
    {
        if (mSimObjectFactory.GetSimObject(objId) is { } simObj) FindAttr(simObj, attrName, "AddAttrCallback")?.AddCallback(handler);
    }

    public override void RemoveAttrCallback(ObjectID objId, string attrName, Action<AttrCallbackPara> handler)
    {
        if (mSimObjectFactory.GetSimObject(objId) is { } simObj) FindAttr(simObj, attrName, "RemoveAttrCallback")?.RemoveCallback(handler);
    }

    /// <summary>The attribute; without one, a line in the log names the operation.</summary>
    ObjectAttr? FindAttr(ISimObject simObj, string attrName, string operation)
    {
        if (simObj.attributes.TryGetValue(attrName, out var attr)) return attr;
        mLogger.Error($"{operation} failed! {simObj.logicType}, {attrName}");
        return null;
    }
}
