namespace Skarn.Sim;

/// <summary>What to ask of <see cref="ISimEngine.QueryInfo"/>.</summary>
public enum SimEngineInfoType
{
    allFrameMd5 = 0,
    currentFrameAllInfo = 1,
    currentFrameMd5 = 2,
    currentFrameAllObjectMd5 = 3,
    currentFrameObjectMd5s = 4,
    currentFrameObjInfo = 5,
    currentFrameAllHeartbeatMd5 = 6,
    currentFrameObjectHeartbeatMd5s = 7,
    currentFrameObjHeartbeat = 8,
    count = 9,
}
