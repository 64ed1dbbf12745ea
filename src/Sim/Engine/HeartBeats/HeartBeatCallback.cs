namespace Skarn.Sim;

/// <summary>
/// Handler of a timer. Make it of a named method, never of a lambda: the method's name enters the digests.
/// The values are the timer's own: read them only.
/// </summary>
public delegate void HeartBeatCallback(ObjectID objId, int sepTime, VarList paras);
