namespace Skarn.Sim;

/// <summary>What takes off the handlers of each buffer and skill.</summary>
public static class DictionaryUtility
{
    internal static readonly Dictionary<DicKey<ObjectID, string, VarData>, Action> dictionaryFunc3_eventConditionUnRegs = [];

    /// <summary>Forgets everything without taking off a handler: for the next battle.</summary>
    public static void Clear() => dictionaryFunc3_eventConditionUnRegs.Clear();
}
