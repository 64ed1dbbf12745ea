/*
 * Writes objects and heartbeats as text and takes digests of it, for the whole state, for one part
 * or for a single object. QueryInfo chooses the form, and GenFrameMd5 records the whole state
 * under the current frame. Nearly all of it goes through one shared StateText that NewText
 * empties, so each result has to be turned into a string or digest before the next text is begun.
 */
using System.Text;

namespace Skarn.Sim;

/// <summary>Digests and dumps of the whole state, to find the frame and the object in which two peers part.</summary>
sealed partial class SimEngine
{
    readonly FrameDigests mFrameMd5sStringBuilder = new();
    readonly StateText mStateText = new();

    /// <summary>
    /// The factory's table can have empty places; OfType skips them and keeps the order.
    /// </summary>
    IEnumerable<ISimObject> AllObjects => mSimObjectFactory.simObjects.OfType<ISimObject>();

    /// <summary>
    /// A list of its own, so the caller may create or destroy objects while going through it.
    /// </summary>
    public override List<ObjectID> GetObjects() => AllObjects.Select(simObj => simObj.objId).ToList();

    public override List<ObjectID>? GetObjectsByLogicType(string type) => mSimObjectFactory.GetLogicObjects(type);

    void GenFrameMd5() => mFrameMd5sStringBuilder.Add(mFrame, WholeState().Bytes);

    /// <summary>
    /// Only the two kinds that ask about a single object read para. An unknown kind gives an empty
    /// string.
    /// </summary>
    public override string QueryInfo(SimEngineInfoType type, string para) => type switch
    {
        SimEngineInfoType.allFrameMd5 => mFrameMd5sStringBuilder.GetLog(),
        SimEngineInfoType.currentFrameAllInfo => DumpAll(),
        SimEngineInfoType.currentFrameMd5 => WholeState().Md5(),
        SimEngineInfoType.currentFrameAllObjectMd5 => AppendObjects(NewText()).Md5(),
        SimEngineInfoType.currentFrameObjectMd5s => ObjectMd5s(),
        SimEngineInfoType.currentFrameObjInfo => TextOf(mSimObjectFactory.GetSimObject(ObjectID.Parse(para))).ToString(),
        SimEngineInfoType.currentFrameAllHeartbeatMd5 => AppendHeartBeats(NewText()).Md5(),
        SimEngineInfoType.currentFrameObjectHeartbeatMd5s => ObjectHeartBeatMd5s(),
        SimEngineInfoType.currentFrameObjHeartbeat => HeartBeatsOf((long)ObjectID.Parse(para)).ToString(),
        _ => "",
    };

    /// <summary>The one text, emptied: take what you need of it before the next.</summary>
    StateText NewText()
    {
        mStateText.Clear();
        return mStateText;
    }

    StateText WholeState() => AppendHeartBeats(AppendObjects(NewText()));

    /// <summary>
    /// The order of the table goes into the digest: the same objects in another order give another
    /// digest. Empty places leave no trace, not even a line end.
    /// </summary>
    StateText AppendObjects(StateText text)
    {
        foreach (var simObj in mSimObjectFactory.simObjects)
        {
            if (simObj == null) continue;
            simObj.ToString(text);
            text.EndLine();
        }
        return text;
    }

    StateText AppendHeartBeats(StateText text)
    {
        foreach (var slot in mHeartBeatSlots)
        {
            slot.ToString(text);
            text.EndLine();
        }
        return text;
    }

    /// <summary>
    /// Without an object the text stays empty, which is what a query for an unknown id returns.
    /// </summary>
    StateText TextOf(ISimObject? simObj)
    {
        var text = NewText();
        simObj?.ToString(text);
        return text;
    }

    StateText HeartBeatsOf(long objectKey)
    {
        var text = NewText();
        if (!mObjectHeartBeats.TryGetValue(objectKey, out var heartBeats)) return text;
        foreach (var heartBeat in heartBeats)
        {
            heartBeat.ToString(text);
            text.EndLine();
        }
        return text;
    }

    /// <summary>
    /// Besides its result it writes id, text and digest of each object to the log, and so does
    /// DumpAll, which calls it.
    /// </summary>
    string ObjectMd5s()
    {
        var md5s = new StringBuilder();
        foreach (var simObj in AllObjects)
        {
            var text = TextOf(simObj);
            var md5 = text.Md5();
            mLogger.Debug(simObj.objId);
            mLogger.Debug(text.ToString());
            mLogger.Debug(md5);
            md5s.Append($"{simObj.objId}:{md5}\n");
        }
        return md5s.ToString();
    }

    string ObjectHeartBeatMd5s()
    {
        var md5s = new StringBuilder();
        foreach (var (key, _) in mObjectHeartBeats) md5s.Append($"{new ObjectID(key)}:{HeartBeatsOf(key).Md5()}\n");
        return md5s.ToString();
    }

    string DumpAll()
    {
        var dump = new StringBuilder()
            .Append($"FrameMd5:{QueryInfo(SimEngineInfoType.currentFrameMd5, "")}\n")
            .Append($"AllObjectMd5:{QueryInfo(SimEngineInfoType.currentFrameAllObjectMd5, "")}\n")
            .Append($"AllHeartbeatMd5:{QueryInfo(SimEngineInfoType.currentFrameAllHeartbeatMd5, "")}\n")
            .Append($"ObjectMd5s:\n{ObjectMd5s()}\n")
            .Append($"ObjectHeartbeatMd5s:\n{ObjectHeartBeatMd5s()}\n");
        // Both calls return the same shared text. This works because the interpolated string
        // writes the first into the dump before it evaluates the second. If both were fetched
        // beforehand, the heartbeats would appear twice and the object's own state not at all.
        foreach (var simObj in AllObjects)
            dump.Append($"Object:{simObj.objId}\nInfo:\n{TextOf(simObj)}\nHeartBeat:\n{HeartBeatsOf((long)simObj.objId)}\n");
        return dump.Append($"HeartBeatInfo:\n{AppendHeartBeats(NewText())}").ToString();
    }
}
