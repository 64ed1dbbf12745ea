using System.Text;

namespace Skarn.Sim;

/// <summary>Digests and dumps of the whole state, to find the frame and the object in which two peers part.</summary>
sealed partial class SimEngine
{
    readonly StringBuilder mFrameMd5sStringBuilder = new();

    IEnumerable<ISimObject> AllObjects => mSimObjectFactory.simObjects.OfType<ISimObject>();

    public override List<ObjectID> GetObjects() => AllObjects.Select(simObj => simObj.objId).ToList();

    public override List<ObjectID>? GetObjectsByLogicType(string type) => mSimObjectFactory.GetLogicObjects(type);

    void GenFrameMd5() => mFrameMd5sStringBuilder.Append($"{mFrame}:{QueryInfo(SimEngineInfoType.currentFrameMd5, "")}\n");

    public override string QueryInfo(SimEngineInfoType type, string para) => type switch
    {
        SimEngineInfoType.allFrameMd5 => mFrameMd5sStringBuilder.ToString(),
        SimEngineInfoType.currentFrameAllInfo => DumpAll(),
        SimEngineInfoType.currentFrameMd5 => Md5(Lines(AllObjects) + Lines(mHeartBeatSlots)),
        SimEngineInfoType.currentFrameAllObjectMd5 => Md5(Lines(AllObjects)),
        SimEngineInfoType.currentFrameObjectMd5s => ObjectMd5s(),
        SimEngineInfoType.currentFrameObjInfo => mSimObjectFactory.GetSimObject(ObjectID.Parse(para))?.ToString() ?? "",
        SimEngineInfoType.currentFrameAllHeartbeatMd5 => Md5(Lines(mHeartBeatSlots)),
        SimEngineInfoType.currentFrameObjectHeartbeatMd5s => ObjectHeartBeatMd5s(),
        SimEngineInfoType.currentFrameObjHeartbeat => HeartBeatsOf(ObjectID.Parse(para)),
        _ => "",
    };

    static string Lines(IEnumerable<object> items)
    {
        var text = new StringBuilder();
        foreach (var item in items) text.Append($"{item}\n");
        return text.ToString();
    }

    static string Md5(string text) => Common.GetMD5String(text).ToLowerInvariant();

    string ObjectMd5s()
    {
        var md5s = new StringBuilder();
        foreach (var simObj in AllObjects)
        {
            var text = simObj.ToString();
            var md5 = Md5(text);
            mLogger.Debug(simObj.objId);
            mLogger.Debug(text);
            mLogger.Debug(md5);
            md5s.Append($"{simObj.objId}:{md5}\n");
        }
        return md5s.ToString();
    }

    string ObjectHeartBeatMd5s()
    {
        var md5s = new StringBuilder();
        foreach (var (key, heartBeats) in mObjectHeartBeats) md5s.Append($"{new ObjectID(key)}:{Md5(Lines(heartBeats))}\n");
        return md5s.ToString();
    }

    string HeartBeatsOf(ObjectID objId) => mObjectHeartBeats.TryGetValue((long)objId, out var heartBeats) ? Lines(heartBeats) : "";

    string DumpAll()
    {
        var dump = new StringBuilder()
            .Append($"FrameMd5:{QueryInfo(SimEngineInfoType.currentFrameMd5, "")}\n")
            .Append($"AllObjectMd5:{QueryInfo(SimEngineInfoType.currentFrameAllObjectMd5, "")}\n")
            .Append($"AllHeartbeatMd5:{QueryInfo(SimEngineInfoType.currentFrameAllHeartbeatMd5, "")}\n")
            .Append($"ObjectMd5s:\n{ObjectMd5s()}\n")
            .Append($"ObjectHeartbeatMd5s:\n{ObjectHeartBeatMd5s()}\n");
        foreach (var simObj in AllObjects) dump.Append($"Object:{simObj.objId}\nInfo:\n{simObj}\nHeartBeat:\n{HeartBeatsOf(simObj.objId)}\n");
        return dump.Append($"HeartBeatInfo:\n{Lines(mHeartBeatSlots)}").ToString();
    }
}
