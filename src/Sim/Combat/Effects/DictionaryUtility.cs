namespace Skarn.Sim;

/// <summary>What takes off the handlers of each buffer and skill.</summary>
public static class DictionaryUtility
{
    /// <summary>Forgets everything without taking off a handler: for the next battle.</summary>
    public static void Clear() => throw new NotImplementedException();
}
