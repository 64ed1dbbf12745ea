using System.Text;

namespace Skarn.Sim;

/// <summary>Digests and dumps of the whole state, to find the frame in which two peers part.</summary>
sealed partial class SimEngine
{
    readonly StringBuilder mFrameMd5sStringBuilder = new();

    public override List<ObjectID> GetObjects() => throw new NotImplementedException();

    public override List<ObjectID>? GetObjectsByLogicType(string type) => mSimObjectFactory.GetLogicObjects(type);

    public override string QueryInfo(SimEngineInfoType type, string para) => throw new NotImplementedException();

    void GenFrameMd5() => throw new NotImplementedException();
}
