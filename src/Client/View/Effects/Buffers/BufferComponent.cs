namespace Skarn.Client;

/// <summary>Tells timelines of a model which buffers it has.</summary>
public sealed class BufferComponent : Component, ICheckBufferState
{
    public bool CheckBufferAlive(string buffer) => BufferManager.current?.CheckBufferAlive(Node, buffer) == true;
}
