/*
 * Hands a command to the handlers that its target object holds for the command's id, all within
 * the call. The list for an id is made at its first registration and stays once it is emptied.
 */
namespace Skarn.Sim;

/// <summary>Commands between rule modules, delivered at once.</summary>
sealed partial class SimEngine
{
    public override bool CommandToObject(SimCommand.Para para)
    {
        var simObj = mSimObjectFactory.GetSimObject(para.objId);
        if (simObj == null) mLogger.Error($"CommandToObject, simObject not found, {para.objId},{para.cmdId}");
        else simObj.commandCallbacks[(int)para.cmdId]?.Invoke(para);
        // Done on both paths, found or not, so the sender does not release the parameters itself.
        para.Release();
        // True says that the object exists, not that a handler took the command.
        return simObj != null;
    }

    public override bool AddCommandCallback(ObjectID objId, SimCommandID commandId, Action<SimCommand.Para> handler)
    {
        if (mSimObjectFactory.GetSimObject(objId) is not { } simObj)
        {
            mLogger.Error($"AddCommandCallback failed, {objId}, {commandId}");
            return false;
        }
        (simObj.commandCallbacks[(int)commandId] ??= new()).Add(handler);
        return true;
    }

    public override bool RemoveCommandCallback(ObjectID objId, SimCommandID commandId, Action<SimCommand.Para> handler)
    {
        if (mSimObjectFactory.GetSimObject(objId) is not { } simObj)
        {
            mLogger.Error($"RemoveCommandCallback failed, {objId}, {commandId}");
            return false;
        }
        // False means that no handler was ever added for this id.
        if (simObj.commandCallbacks[(int)commandId] is not { } callbacks) return false;
        callbacks.Remove(handler);
        return true;
    }
}
