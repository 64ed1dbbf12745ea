namespace Skarn.Sim;

/// <summary>The timers.</summary>
sealed partial class SimEngine
{
    public override ObjectID AddHeartBeat(ObjectID objId, HeartBeatCallback callback, int sepTime, VarList paras) => throw new NotImplementedException();

    public override ObjectID AddHeartCount(ObjectID objId, HeartBeatCallback callback, int sepTime, int maxTimes, VarList paras) => throw new NotImplementedException();

    public override bool RemoveHeartBeat(ObjectID objId, HeartBeatCallback callback) => throw new NotImplementedException();

    public override bool RemoveHeartBeat(ObjectID hbId) => throw new NotImplementedException();

    public override bool ExistsHeartBeat(ObjectID objId, HeartBeatCallback callback) => throw new NotImplementedException();

    public override ObjectID GetHeartBeatId(ObjectID objId, HeartBeatCallback callback) => throw new NotImplementedException();

    public override void ResetHeartBeat(ObjectID hbId, int sepTime, int maxTimes) => throw new NotImplementedException();

    void ClearHeartBeat(ObjectID objId) => throw new NotImplementedException();

    void UpdateHeartBeats() => throw new NotImplementedException();
}
