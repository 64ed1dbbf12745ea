namespace Skarn.Net;

/// <summary>Takes the frames of a battle as they arrive, on the network thread.</summary>
public abstract class IFrameReceiver
{
    /// <summary>One whole message. Its bytes are overwritten by the next: copy what is kept.</summary>
    public abstract bool Input(byte[] data, int start, int length);
}
