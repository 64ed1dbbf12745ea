namespace Skarn.Sim;

/// <summary>The battle client's mirror, which learns of every change that a player may see.</summary>
public interface ISimClient
{
    /// <summary>
    /// One message, on the engine's thread. The buffer is used again as soon as the call returns: copy the bytes, and call nothing of the engine.
    /// </summary>
    bool Input(SimMessageType messageType, byte[]? data, int start, int length);

    bool Init();
    bool Shut();
}
